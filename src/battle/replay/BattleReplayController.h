#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Plays the recording of a finished battle, for example from the history, a link or a battle's id.
namespace BattleReplayController {

/// Called once: with an error message in the player's language, or with an empty text if there is no error.
using Answered = Callback<const std::string&>;

/// Whether `text` can be a battle's id. Keeps links and players from passing in the address of a recording.
bool IsBattleId(const std::string& text);

/// `battleId` may also be the address of a recording.
void RequestReplay(const std::string& battleId, Answered answered = {});

/// Asks the player for confirmation first, and shows an error if the replay fails.
void OfferReplay(const std::string& battleId);

} // namespace BattleReplayController
