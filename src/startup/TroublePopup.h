#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ApiError;

/// Tells the player that the start has stopped, and what he can do.
namespace TroublePopup {

/// A message, and small below it what helps those who help him.
std::string WithDetail(const std::string& message, const std::string& detail);

// The answer is true for another try; the other choice is to leave, unless it has another caption.
/// What a server refuses is told in its own words.
void Show(const ApiError& error, Callback<bool> onAnswer, const std::string& otherChoice = "");
/// The servers answer, but make no sense, or the device is full. `detail` is for those who help him.
void Show(const std::string& detail, Callback<bool> onAnswer, const std::string& otherChoice = "");

} // namespace TroublePopup
