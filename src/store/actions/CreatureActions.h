#pragma once

#include "engine/data/Json.h"
#include "store/StoreAction.h"

#include <string>
#include <vector>

// The player's creatures and their genes
namespace StoreActions {

/// Loads a page of the creatures that match `filter`, a JSON object.
ActionPtr GetMyVexos(Json filter, int offset, int limit);
/// Like GetMyVexos, but only adds missing creatures to the player's list and never replaces it.
ActionPtr FindMyVexos(Json filter, int offset, int limit);
/// Loads a page of the creatures that others have lent to the player.
ActionPtr GetDelegatedVexos(int offset, int limit);
/// Loads the experience of creatures.
ActionPtr GetVexoGxps(const std::vector<int>& ids);

ActionPtr GetVexosGenes(const std::vector<std::string>& ids);
/// Loads all details of one creature.
ActionPtr GetGraphQLVexo(const std::string& id);

} // namespace StoreActions
