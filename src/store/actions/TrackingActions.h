#pragma once

#include "store/StoreAction.h"

#include <string>

/// Creates the actions for the tracking service, which sometimes checks whether a person is playing.
namespace TrackingActions {

/// The daily check. `token` is the token from an earlier one. The server may respond with a captcha.
ActionPtr Checkin(const std::string& token);
/// `result` is the angle in degrees by which the player has turned the picture.
ActionPtr SubmitCheckinCaptcha(int result);

/// Asks whether the player has to solve a captcha before a battle.
ActionPtr CheckIngame(const std::string& token);
ActionPtr IngameCaptcha(const std::string& battleToken);

/// `data` is a JSON text.
ActionPtr TrackEvents(const std::string& type, const std::string& data);

} // namespace TrackingActions
