#pragma once

#include "engine/core/Object.h"
#include "models/battle/MMRequest.h"

#include <optional>

class BaseUIView;
struct BattleGameInfo;

/// The last step into a battle. Whoever has the battle's header from the battle server calls TryEnter each
/// frame, until the battle's first state has come and its stage is pushed; then the scene "Loading" follows.
namespace BattleEntry {

enum class Result {
    Waiting,
    MissedStart, ///< The frame wasn't the first one, and is gone. RequestBattleAgain brings another.
    Invalid,     ///< Nobody can play this: the frame is gone, and so will be the line.
    Entered      ///< The frame stays in the connector, for the battle's processor, as do the texts about it.
};

Result TryEnter(const BattleGameInfo& header, bool isPvE = false, std::optional<MMRequest> request = {});

/// Forgets the frames that have come, and asks for the header and the current round.
void RequestBattleAgain();

/// A screen that talks to a battle server by itself. While it is open, the matchmaking leaves that line
/// alone.
inline Ref<BaseUIView> connectionOwner;

} // namespace BattleEntry
