#pragma once

#include "store/StoreAction.h"

#include <string>

/// Makes the actions of the tracking service, which checks now and then that a person is playing.
namespace TrackingActions {

/// The daily check, with the token of an earlier one. The server may want a captcha solved.
ActionPtr Checkin(const std::string& token);
/// `result` is the angle in degrees by which the player turned the picture.
ActionPtr SubmitCheckinCaptcha(int result);

/// Asks whether a battle needs a captcha first.
ActionPtr CheckIngame(const std::string& token);
ActionPtr IngameCaptcha(const std::string& battleToken);

/// `data` is JSON as text.
ActionPtr TrackEvents(const std::string& type, const std::string& data);

} // namespace TrackingActions
