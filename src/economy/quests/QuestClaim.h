#pragma once

#include "ui/framework/ServerChange.h"

struct QuestItem;

/// Claims the rewards of quests, and then shows them.
namespace QuestClaim {

void One(ServerChange& change, const QuestItem& quest);
/// Claims all claimable quests.
void All(ServerChange& change);

} // namespace QuestClaim
