#include "store/actions/TrackingActions.h"

#include "config/EnvironmentConfig.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TrackingActionType.h"
#include "store/slices/TrackingStateReducer.h"

namespace TrackingActions {

static ServerAction Ask(TrackingActionType type, const char* path, const Json& body) {
    return ServerAction(type, EnvironmentConfig::DataTrackingPrefix + path).Post(body);
}

static ActionPtr Check(TrackingActionType type, const char* path, const Json& body) {
    return Ask(type, path, body).Then(StoreActions::Persist<TrackingStateReducer>());
}

ActionPtr Checkin(const std::string& token) {
    return Check(TrackingActionType::Checkin, "/captcha/checkin", {{"token", token}});
}

ActionPtr SubmitCheckinCaptcha(int result) {
    return Check(TrackingActionType::SubmitCheckinCaptcha, "/captcha/result", {{"result", result}});
}

ActionPtr CheckIngame(const std::string& token) {
    return Check(TrackingActionType::CheckIngame, "/captcha/check-ingame", {{"token", token}});
}

ActionPtr IngameCaptcha(const std::string& battleToken) {
    return Check(TrackingActionType::IngameCaptcha, "/captcha/ingame", {{"battle_token", battleToken}});
}

ActionPtr TrackEvents(const std::string& type, const std::string& data) {
    return Ask(TrackingActionType::TrackEvents, "/track",
               {{"events", Json::List({Json{{"type", type}, {"data", data}}})}});
}

} // namespace TrackingActions
