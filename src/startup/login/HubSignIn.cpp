#include "startup/login/HubSignIn.h"

#include "config/AppFlags.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "engine/ui/Label.h"
#include "startup/kit/Keldrift.h"
#include "startup/kit/SignInAnswer.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIManager.h"

REFLECT(HubSignIn, Component) {
    FIELDS(onSignedIn, hubNote);
    METHODS(OnLoginViaZemboId);
}

void HubSignIn::OnEnabled() {
    hubNote->SetText("");
}

void HubSignIn::OnLoginViaZemboId() {
    // Only the latest question counts.
    waiting.Stop();
    waiting = StartRoutine(WaitForAnswer(Keldrift::Authorize()));
}

/// Such as {}, "" and null.
static bool IsNothing(const Json& answer) {
    return answer.IsNone() || (answer.IsText() && answer.Text().empty()) ||
           (answer.IsObject() && answer.Members().empty());
}

Routine HubSignIn::WaitForAnswer(std::string id) {
    hubNote->SetText("locid.login.hub.wait");
    std::string response;
    while (IsNothing(Json::Parse(response))) {
        const Task<std::string> answered = Keldrift::WaitForZemboIdResponse(id);
        response = co_await answered;
    }
    hubNote->SetText("");
    OnAuthCallback(response);
}

void HubSignIn::OnAuthCallback(const std::string& response) {
    const SignInAnswer answer = SignInAnswer::Parse(response);
    if (answer.errorCode == std::to_string(Keldrift::hubIsAway))
        return hubNote->SetText("locid.login.hub.away");
    if (!answer.errorCode.empty()) {
        UIManager::Instance()->ShowMessagePopup("", "ZemboId response:" + answer.errorCode);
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
