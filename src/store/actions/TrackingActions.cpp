/*
 * Posts JSON to the tracking service through two helpers. TrackingAction builds the bare request,
 * and CheckAction also chains the saving of the tracking slice, which the captcha functions need.
 * TrackEvents uses TrackingAction directly, so sending an event doesn't save the slice.
 */
#include "store/actions/TrackingActions.h"

#include "config/EnvironmentConfig.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TrackingActionType.h"
#include "store/slices/TrackingStateReducer.h"

namespace TrackingActions {

static ServerAction TrackingAction(TrackingActionType type, const char* path, const Json& body) {
    return ServerAction(type, EnvironmentConfig::DataTrackingPrefix + path).Post(body);
}

static ActionPtr CheckAction(TrackingActionType type, const char* path, const Json& body) {
    return TrackingAction(type, path, body).Then(StoreActions::Persist<TrackingStateReducer>());
}

/// The token is null if the player hasn't earned one yet.
static Json TokenBody(const std::string& token) {
    // The key stays in the body even without a token, as {"token": null}.
    return {{"token", token.empty() ? Json(nullptr) : Json(token)}};
}

ActionPtr Checkin(const std::string& token) {
    return CheckAction(TrackingActionType::Checkin, "/captcha/checkin", TokenBody(token));
}

ActionPtr SubmitCheckinCaptcha(int result) {
    return CheckAction(TrackingActionType::SubmitCheckinCaptcha, "/captcha/result", {{"result", result}});
}

ActionPtr CheckIngame(const std::string& token) {
    return CheckAction(TrackingActionType::CheckIngame, "/captcha/check-ingame", TokenBody(token));
}

ActionPtr IngameCaptcha(const std::string& battleToken) {
    return CheckAction(TrackingActionType::IngameCaptcha, "/captcha/ingame", {{"battle_token", battleToken}});
}

ActionPtr TrackEvents(const std::string& type, const std::string& data) {
    // The body has a list of events, so the single one is wrapped: {"events": [{"type": "x",
    // "data": "{}"}]}. The data remains a string in it.
    return TrackingAction(TrackingActionType::TrackEvents, "/track",
                          {{"events", Json::List({Json{{"type", type}, {"data", data}}})}});
}

} // namespace TrackingActions
