#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ApiError;

/// Tells the player that the start has stopped, and what he can do.
namespace TroublePopup {

enum class Kind {
    NoAnswer, ///< no server can be reached
    BadAnswer ///< the servers have a problem
};

Kind KindOf(const ApiError& error);

/// A message, and small below it what helps those who help him.
std::string WithDetail(const std::string& message, const std::string& detail);

/// `detail` is for those who help him. The answer is true for another try; the other choice is to leave,
/// unless it has another caption.
void Show(Kind kind, const std::string& detail, Callback<bool> onAnswer, const std::string& otherChoice = "");

} // namespace TroublePopup
