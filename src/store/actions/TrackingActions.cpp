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

/// Whoever hasn't earned one yet has null.
static Json Show(const std::string& token) {
    return {{"token", token.empty() ? Json(nullptr) : Json(token)}};
}

ActionPtr Checkin(const std::string& token) {
    return Check(TrackingActionType::Checkin, "/captcha/checkin", Show(token));
}

ActionPtr SubmitCheckinCaptcha(int result) {
    return Check(TrackingActionType::SubmitCheckinCaptcha, "/captcha/result", {{"result", result}});
}

ActionPtr CheckIngame(const std::string& token) {
    return Check(TrackingActionType::CheckIngame, "/captcha/check-ingame", Show(token));
}

ActionPtr IngameCaptcha(const std::string& battleToken) {
    return Check(TrackingActionType::IngameCaptcha, "/captcha/ingame", {{"battle_token", battleToken}});
}

ActionPtr TrackEvents(const std::string& type, const std::string& data) {
    return Ask(TrackingActionType::TrackEvents, "/track",
               {{"events", Json::List({Json{{"type", type}, {"data", data}}})}});
}

} // namespace TrackingActions
