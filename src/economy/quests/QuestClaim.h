#pragma once

#include "ui/framework/ServerChange.h"

struct QuestItem;

/// Claims what quests have brought, and shows it once the server has given it.
namespace QuestClaim {

void One(ServerChange& change, const QuestItem& quest);
/// Of every quest that has something for the player.
void All(ServerChange& change);

} // namespace QuestClaim
