#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <vector>

/// What players see at once, since it belongs to no card's turn. One handler each. Cards come with their
/// unique ids and their place in the list that they enter or leave.
struct BattleEvents {
    Callback<int, int> onDrawCard;
    Callback<int, int> onDropCard;
    Callback<int, bool> onDisableCard;
    Callback<int, int> onPickCard;
    Callback<int> onTeamArtifactUsed;
    // Both tell that RustBattleState::GetAllCursedStatus has changed: the first while cards are picked, the
    // second before they are played.
    Callback<> onCurseUpdated;
    Callback<> onReplayCurseUpdated;
    Callback<const std::string& /*fighter*/, int> onUpdateArmor;
    Callback<int /*team*/, int> onSyncEnergy;
    Callback<const std::vector<std::string>& /*fighters*/> onSetUpdateSpeedOrder;
    Callback<int /*team*/> onPlayerReady; ///< Its flag was set, or taken back.
    Callback<int> onUpdateRound;          ///< From 1.
    Callback<> onBeginOverdueGameRush;
};
