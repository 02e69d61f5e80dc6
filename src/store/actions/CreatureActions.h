#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>
#include <vector>

// The player's creatures, and what makes them.
namespace StoreActions {

/// A page of the creatures that a search finds. `filter` is the search as a JSON object.
ActionPtr GetMyVexos(Json filter, int offset, int limit);
/// The same for a look at some of them: the player's list stays, and gets those that it lacks.
ActionPtr FindMyVexos(Json filter, int offset, int limit);
/// A page of those that others lent to the player.
ActionPtr GetDelegatedVexos(int offset, int limit);
/// The experience of creatures.
ActionPtr GetVexoGxps(const std::vector<int>& ids);

ActionPtr GetVexosGenes(const std::vector<std::string>& ids);
/// All about one creature.
ActionPtr GetGraphQLVexo(const std::string& id);

} // namespace StoreActions
