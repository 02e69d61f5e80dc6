#include "ui/framework/ServerChange.h"

#include "engine/core/Clock.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/motion/LoadingCircle.h"

static constexpr const char* loadingTag = "change";

ServerChange::~ServerChange() {
    if (isBusy) Release();
}

bool ServerChange::Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone, Options wanted) {
    if (isBusy) return false;
    isBusy = true;
    options = std::move(wanted);
    button = options.button;
    Block();
    Run(std::move(steps), std::move(onDone));
    return true;
}

Task<> ServerChange::Run(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone) {
    const std::string player = GameServerAPI::Store()->GetLoginData()->userId;
    if (options.prepare) {
        const Task<> preparing = options.prepare();
        co_await preparing;
    }
    ActionPtr last;
    for (const ActionPtr& step : steps) {
        const double end = Clock::RealTime() + options.secondsPerStep;
        const auto sending = GameServerAPI::DispatchReducedAsync(step, -1);
        last = co_await sending;
        if (last->error || last->isOfEarlierPlayer) break;
        if (Clock::RealTime() >= end) continue;
        const Wait pause = Until([end] { return Clock::RealTime() >= end; });
        co_await pause;
        if (GameServerAPI::Store()->GetLoginData()->userId == player) continue;
        last = nullptr;
        break;
    }
    Release();
    // What another player sees is none of his business.
    if (!last || last->isOfEarlierPlayer) co_return;
    last->error ? Tell(last) : onDone(last);
}

/// With the number of the creature or whatever else it is about.
static std::string Explain(const ApiError& refusal) {
    constexpr std::int64_t gameErrors = 400'000;
    const std::int64_t reason = refusal.errorCode - gameErrors;
    const Json about = Json::Parse(refusal.json.value_or(""))["_errorDetails"];
    const bool hasNumber = reason >= 0 && reason < 1000 && about.IsInteger();
    const std::string words = ErrorText(refusal);
    return hasNumber ? words + " [" + about.ToText() + "]" : words;
}

void ServerChange::Tell(const ActionPtr& failed) {
    const ApiError& error = *failed->error;
    const bool isQuestion =
        !failed->isPostRequest && failed->requestContentType == StoreAction::ContentType::Default;
    const bool isUnknown = !error.IsRefusal() && !isQuestion;
    if (error.IsRefusal() && options.onRefused) return options.onRefused(Explain(error));
    if (isUnknown && options.reread) GameServerAPI::Dispatch(options.reread());
    static constexpr LocText::Text lost{"locid.change.unknown",
                                        "The server's answer got lost. What you see now is what it knows."};
    static constexpr LocText::Text failedText{"locid.change.failed", "That didn't work. Please try again."};
    const std::string message = error.IsRefusal() ? Explain(error) : isUnknown ? lost() : failedText();
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), message,
                                            [told = options.onFailed, failed] { told(failed); });
}

void ServerChange::Block() {
    if (options.onBusyChanged) return options.onBusyChanged();
    if (!button) {
        // Who is called away into a battle leaves no screen to be blocked.
        if (UIManager::Instance()->GetObject()->IsActiveInTree())
            UIManager::Instance()->ShowLoading(loadingTag);
        return;
    }
    button->SetInteractable(false);
    circle = UIHelper::CreateCenterLoadingCircle(button->GetObject(), true);
    circle->GetTransform()->SetLocalScale({0.5f, 0.5f});
}

void ServerChange::Release() {
    isBusy = false;
    if (options.onBusyChanged) return options.onBusyChanged();
    if (circle) circle->GetObject()->DestroyNow();
    if (button) {
        // A finger that came down on it while it waited is a second tap.
        EventSystem::DropClicks(*button->GetObject());
        button->SetInteractable(true);
    }
    if (!options.button && UIManager::InstanceExists()) UIManager::Instance()->HideLoading(loadingTag);
}
