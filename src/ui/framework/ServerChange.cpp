#include "ui/framework/ServerChange.h"

#include "engine/core/Clock.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActionType.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>
#include <optional>

static constexpr const char* loadingTag = "change";

/// A change whose answer got lost, or says too little.
struct ServerChange::Loss {
    ActionPtr action;
    Callback<const ActionPtr&> onDone;
    std::string player;
    Options options;
    /// The latest try to find out. One that takes longer than the player waits serves his next tap.
    std::optional<Task<bool>> reading = {};
};

static const std::string& MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

/// Whether it would be paid once more, or refused because it's done. A team can be saved again, and what else
/// changes something does no harm twice.
static bool CountsTwice(const std::vector<ActionPtr>& steps) {
    using Type = StoreAction::ContentType;
    return std::ranges::any_of(steps, [](const ActionPtr& step) {
        const Type type = step->requestContentType;
        return step->isPostRequest && type != Type::Delete && type != Type::Patch &&
               !step->Is(StoreActionType::UpdateTeam);
    });
}

/// Nobody knows whether the server has acted.
static bool IsLost(const StoreAction& action) {
    return action.error && !action.error->IsRefusal() && action.IsChange();
}

ServerChange::~ServerChange() {
    if (isWaiting) Release();
}

bool ServerChange::Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone, Options wanted) {
    if (isWaiting) return false;
    isWaiting = isBusy = true;
    options = std::move(wanted);
    button = options.button;
    Block();
    if (unsure && unsure->player == MyId() && options.reread && CountsTwice(steps)) {
        FindOut(unsure);
    } else {
        Run(std::move(steps), std::move(onDone));
    }
    return true;
}

static Task<bool> Reread(ServerChangeOptions how) {
    std::vector<Task<bool>> readings;
    if (how.rereadMore) readings.push_back(how.rereadMore());
    const ActionPtr wanted = how.reread();
    if (wanted->Is(StoreActionType::ListActions)) {
        // The list itself is done before its members are.
        for (const auto& [name, member] : wanted->parameters)
            readings.push_back(ServerChange::Ask(member.Get<ActionPtr>()));
    } else {
        readings.push_back(ServerChange::Ask(wanted));
    }
    bool isAnswered = true;
    for (const Task<bool>& reading : readings) isAnswered = co_await reading && isAnswered;
    co_return isAnswered;
}

/// As long as a player can be asked to, and only while he is the one who sees it.
static Task<> WaitFor(Task<bool> reading, std::string player) {
    constexpr double patience = 8;
    const double end = Clock::UnscaledTime() + patience;
    const Wait outcome = Until([reading, end, player] {
        return reading.IsDone() || Clock::UnscaledTime() >= end || MyId() != player;
    });
    co_await outcome;
}

Task<> ServerChange::Run(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone) {
    const std::string player = MyId();
    if (options.prepare) {
        const Task<> preparing = options.prepare();
        co_await preparing;
    }
    ActionPtr last;
    bool saysTooLittle = false;
    for (const ActionPtr& step : steps) {
        const double end = Clock::RealTime() + options.secondsPerStep;
        const auto sending = GameServerAPI::DispatchReducedAsync(step, -1);
        last = co_await sending;
        if (last->error || last->isOfEarlierPlayer) break;
        saysTooLittle |= last->saysTooLittle;
        if (Clock::RealTime() >= end) continue;
        const Wait pause = Until([end] { return Clock::RealTime() >= end; });
        co_await pause;
        if (MyId() == player) continue;
        last = nullptr;
        break;
    }
    // What another player sees is none of his business.
    const bool isMine = last && !last->isOfEarlierPlayer;
    if (isMine && options.reread && (saysTooLittle || IsLost(*last))) {
        const auto loss = std::make_shared<Loss>(last, std::move(onDone), player, options);
        const bool isRefused = last->error && !IsLost(*last); // a later step, so there is nothing to find out
        if (CountsTwice(steps) && !isRefused) unsure = loss;
        FindOut(loss);
        co_return;
    }
    Release();
    if (isMine) last->error ? TellFailure(last, options) : onDone(last);
}

/// With the number of the creature or whatever else it is about.
static std::string Explain(const ApiError& refusal) {
    constexpr std::int64_t gameErrors = 400'000;
    const std::int64_t reason = refusal.errorCode - gameErrors;
    const Json about = refusal.GetDetails();
    const bool hasNumber = reason >= 0 && reason < 1000 && about.IsInteger();
    const std::string words = ErrorText(refusal);
    return hasNumber ? words + " [" + about.ToText() + "]" : words;
}

static std::string ExplainFailure(const StoreAction& failed, bool isKnown) {
    static constexpr LocText::Text nothing{"locid.change.failed", "That didn't work. Please try again."},
        lost{"locid.change.unknown", "The server's answer got lost. What you see now is what it knows."},
        silent{"locid.change.silent",
               "The server doesn't answer, and may have done it. Try again to find out."};
    if (failed.error->IsRefusal()) return Explain(*failed.error);
    return !IsLost(failed) ? nothing() : isKnown ? lost() : silent();
}

void ServerChange::TellFailure(const ActionPtr& failed, const Options& how, bool isKnown) {
    const bool isRefused = failed->error->IsRefusal();
    if (isRefused && how.onRefused) return how.onRefused(Explain(*failed->error));
    const auto goOn = [failed, how, rereads = isRefused && how.rereadsRefused] {
        if (rereads) Reread(how);
        how.onFailed(failed);
    };
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), ExplainFailure(*failed, isKnown), {this, goOn});
}

Task<bool> ServerChange::Ask(const ActionPtr& question, const Callback<const ActionPtr&>& onAnswer) {
    const TaskSource<bool> outcome;
    const auto take = [outcome, onAnswer](const ActionPtr& answer) {
        // Who may not see it any more would ask for ever.
        outcome.Finish(!answer->error || !IsRetryable(*answer->error));
        onAnswer(answer);
    };
    GameServerAPI::Dispatch(question, take);
    return outcome.GetTask();
}

Task<> ServerChange::FindOut(std::shared_ptr<Loss> loss) {
    const ActionPtr& action = loss->action;
    isBusy = bool(options.onBusyChanged);
    if (!action->error) options.onBusyChanged(); // rows may have made room by now
    if (!loss->reading || (loss->reading->IsDone() && !loss->reading->GetResult()))
        loss->reading = Reread(loss->options);
    const Task<bool> reading = *loss->reading;
    const Task<> waiting = WaitFor(reading, loss->player);
    co_await waiting;
    const bool isKnown = reading.IsDone() && reading.GetResult();
    if (isKnown && unsure == loss) unsure = nullptr;
    // What nothing completes is as good as lost.
    if (!isKnown && !action->error) action->error = ApiError::Create(ApiErrorKind::RequestFailed, "Unknown");
    Release();
    if (MyId() != loss->player) co_return;
    action->error ? TellFailure(action, loss->options, isKnown) : loss->onDone(action);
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
    isWaiting = isBusy = false;
    if (options.onBusyChanged) return options.onBusyChanged();
    if (circle) circle->GetObject()->DestroyNow();
    if (button) {
        // A finger that came down on it while it waited is a second tap.
        EventSystem::DropClicks(*button->GetObject());
        button->SetInteractable(true);
    }
    if (!options.button && UIManager::InstanceExists()) UIManager::Instance()->HideLoading(loadingTag);
}
