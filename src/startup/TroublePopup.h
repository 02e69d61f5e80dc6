#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ApiError;

/// Popups for errors during startup, with the choice to retry.
namespace TroublePopup {

/// Adds technical details for support, in small print.
std::string WithDetail(const std::string& message, const std::string& detail);

// `onAnswer` gets true for "Retry" and false for the other choice, which is "Exit" unless
// `otherChoice` names another.
/// If the server refused a request, shows the server's own message.
void Show(const ApiError& error, Callback<bool> onAnswer, const std::string& otherChoice = "");
/// Says that the server has a problem, for responses that can't be used. `detail` is shown in small print. If
/// the device's disk is full, the popup says that instead.
void Show(const std::string& detail, Callback<bool> onAnswer, const std::string& otherChoice = "");

} // namespace TroublePopup
