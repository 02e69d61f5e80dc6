#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Plays a battle again that is over: the history, a link and a battle's number all lead here.
namespace BattleReplayController {

/// Told once, with what went wrong in the player's language, or with an empty text just before the scene
/// changes.
using Answered = Callback<const std::string&>;

/// Whether a text can be a battle's id. Links and players mustn't smuggle in the address of a recording.
bool IsBattleId(const std::string& text);

/// By its id, or by the address of its recording.
void RequestReplay(const std::string& battleId, Answered answered = {});

/// Asks the player first, and tells him what went wrong.
void OfferReplay(const std::string& battleId);

} // namespace BattleReplayController
