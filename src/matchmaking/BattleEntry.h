#pragma once

#include "engine/core/Object.h"
#include "models/battle/MMRequest.h"

#include <optional>

class BaseUIView;
struct BattleGameInfo;

/// The last step into a battle. Once the battle server has sent a BattleGameInfo, call TryEnter each frame
/// until the battle's first state has arrived. The scene "Loading" can then be loaded.
namespace BattleEntry {

enum class Result {
    Waiting,
    MissedStart, ///< the frame had no full state and was dropped; call RequestBattleAgain
    Invalid,     ///< the battle can't be played: the frame was dropped, and the connection closes soon
    Entered      ///< the frame and the JSON messages stay in the connector for the battle's processor
};

Result TryEnter(const BattleGameInfo& header, bool isPvE = false, std::optional<MMRequest> request = {});

/// Drops all frames received so far, and requests the BattleGameInfo and the current round.
void RequestBattleAgain();

/// The screen that has its own connection to a battle server, if any. While the screen is active, the
/// matchmaking doesn't close that connection.
inline Ref<BaseUIView> connectionOwner;

} // namespace BattleEntry
