/*
 * Asks the Zembo hub to confirm the player and puts the token it returns into the store. A tap
 * sends a request and keeps its id. OnResponse lets only the answer with that id through, and
 * OnAuthCallback either shows an error or dispatches the token and then raises onSignedIn.
 */
#include "startup/login/HubSignIn.h"

#include "config/AppFlags.h"
#include "economy/wallet/Keldrift.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Json.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "startup/TroublePopup.h"
#include "startup/login/SignInAnswer.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIManager.h"

REFLECT(HubSignIn, Component) {
    FIELDS(onSignedIn, hubNote);
    METHODS(OnLoginViaZemboId);
}

static constexpr LocText::Text refused{"locid.login.hub.refused",
                                       "Zembo didn't confirm the login. Try again, or log in by email."};

void HubSignIn::OnEnabled() {
    hubNote->SetText("");
}

void HubSignIn::OnDisabled() {
    // Without an id, OnResponse drops an answer that arrives after the component was disabled.
    responseId.clear();
}

void HubSignIn::OnLoginViaZemboId() {
    // Connected before the request goes out, so that its answer can't be missed. A second tap
    // replaces the id, and the answer to the first request no longer counts.
    Keldrift::ResponseReceived.Set(this, &HubSignIn::OnResponse);
    responseId = Keldrift::Authorize();
    hubNote->SetText("locid.login.hub.wait");
}

/// Whether the answer is empty, such as {}, "" or null.
static bool IsEmptyAnswer(const Json& answer) {
    return answer.IsNone() || (answer.IsText() && answer.Text().empty()) ||
           (answer.IsObject() && answer.Members().empty());
}

void HubSignIn::OnResponse(const std::string& id, const std::string& response) {
    const bool isExpected = !responseId.empty() && id == responseId;
    // An empty answer leaves the id in place, so a later one with content is still accepted.
    if (!isExpected || IsEmptyAnswer(Json::Parse(response))) return;
    // Cleared first, so that a repeated answer with the same id is ignored.
    responseId.clear();
    hubNote->SetText("");
    OnAuthCallback(response);
}

void HubSignIn::OnAuthCallback(const std::string& response) {
    const SignInAnswer answer = SignInAnswer::Parse(response);
    if (answer.errorCode == std::to_string(Keldrift::hubIsAway))
        return hubNote->SetText("locid.login.hub.away");
    if (!answer.errorCode.empty()) {
        UIManager::Instance()->ShowMessagePopup(
            "", TroublePopup::WithDetail(refused(), "ZemboId response:" + answer.errorCode));
        return;
    }
    AppFlags::IsZemboIdEnabled = true;
    UIManager::Instance()->ShowLoading();
    const auto onStored = [this] {
        UIManager::Instance()->HideLoading();
        onSignedIn();
    };
    GameServerAPI::Dispatch(StoreActions::OverrideZemboToken(answer.identity, answer.idToken),
                            ActionCallback(this, onStored));
}
