#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <vector>

/// Changes that are shown at once, because they don't belong to a card's turn. Each event has one handler.
/// Cards are passed as their unique id and their index in the list that they enter or leave.
struct BattleEvents {
    Callback<int, int> onDrawCard;
    Callback<int, int> onDropCard;
    Callback<int, bool> onDisableCard;
    Callback<int, int> onPickCard;
    Callback<int> onTeamArtifactUsed;
    // Both are called if RustBattleState::GetAllCursedStatus has changed: the first while cards are picked,
    // the second right before they are played.
    Callback<> onCurseUpdated;
    Callback<> onReplayCurseUpdated;
    Callback<const std::string& /*fighter*/, int> onUpdateArmor;
    Callback<int /*team*/, int> onSyncEnergy;
    Callback<const std::vector<std::string>& /*fighters*/> onSetUpdateSpeedOrder;
    Callback<int /*team*/> onPlayerReady; ///< The team is ready, or no longer ready
    Callback<int> onUpdateRound;          ///< Counts from 1
    Callback<> onBeginOverdueGameRush;
};
