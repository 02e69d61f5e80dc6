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

/// A change whose response was lost or incomplete.
struct ServerChange::Unconfirmed {
    ActionPtr action;
    Callback<const ActionPtr&> onDone;
    std::string player;
    Options options;
    /// The latest attempt to read the outcome. It blocks the screen for some seconds at most. If it takes
    /// longer, the player's next tap waits for the same attempt instead of starting another one.
    std::optional<Task<bool>> reading = {};
};

static const std::string& MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

/// Whether sending the steps twice could charge the player twice, or fail because they are done already. Only
/// saving a team, DELETE and PATCH can be repeated.
static bool MustNotRepeat(const std::vector<ActionPtr>& steps) {
    using Type = StoreAction::ContentType;
    return std::ranges::any_of(steps, [](const ActionPtr& step) {
        const Type type = step->requestContentType;
        const bool canBeRepeated =
            type == Type::Delete || type == Type::Patch || step->Is(StoreActionType::UpdateTeam);
        return step->isPostRequest && !canBeRepeated;
    });
}

/// Whether the response to a change was lost, so that the server may or may not have acted.
static bool IsLost(const StoreAction& action) {
    return action.error && !action.error->IsRefusal() && action.IsChange();
}

ServerChange::~ServerChange() {
    if (isPending) Release();
}

bool ServerChange::Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone, Options wanted) {
    if (isPending) return false;
    isPending = true; // until Release
    isBusy = true;    // usually only until the response arrives
    options = std::move(wanted);
    button = options.button;
    Block();
    const bool isUnsure = unconfirmed && unconfirmed->player == MyId();
    if (isUnsure && options.reread && MustNotRepeat(steps)) {
        // The new steps aren't sent. Instead, the player learns what the previous attempt has done.
        ReadOutcome(unconfirmed);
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
        // A list of actions is done before its members are, so wait for each of them.
        for (const auto& [name, member] : wanted->parameters)
            readings.push_back(ServerChange::Ask(member.Get<ActionPtr>()));
    } else {
        readings.push_back(ServerChange::Ask(wanted));
    }
    bool areAllAnswered = true;
    for (const Task<bool>& reading : readings) {
        const bool isAnswered = co_await reading;
        if (!isAnswered) areAllAnswered = false;
    }
    co_return areAllAnswered;
}

/// Waits until the reading is done, but only as long as players can be expected to wait, and only while
/// `player` is signed in.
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
    bool hasPlayerChanged = false;
    bool needsReread = false;
    constexpr double noTimeout = -1;
    for (const ActionPtr& step : steps) {
        const double end = Clock::RealTime() + options.secondsPerStep;
        const auto sending = GameServerAPI::DispatchReducedAsync(step, noTimeout);
        last = co_await sending;
        hasPlayerChanged = last->isOfEarlierPlayer;
        if (last->error || hasPlayerChanged) break;
        needsReread |= last->needsReread;
        // A step that was faster than `secondsPerStep` is followed by a pause.
        if (Clock::RealTime() >= end) continue;
        const Wait pause = Until([end] { return Clock::RealTime() >= end; });
        co_await pause;
        hasPlayerChanged = MyId() != player;
        if (hasPlayerChanged) break;
    }
    // Only the player who sent the change may learn its outcome.
    if (!last || hasPlayerChanged) {
        Release();
        co_return;
    }
    if (options.reread && (needsReread || IsLost(*last))) {
        const auto change = std::make_shared<Unconfirmed>(last, std::move(onDone), player, options);
        // If the last step was refused, the steps before it are certainly done. The player may repeat them,
        // as changes of several steps only claim or arrange things, which costs nothing.
        const bool hasCertainlyFailed = last->error && !IsLost(*last);
        if (MustNotRepeat(steps) && !hasCertainlyFailed) unconfirmed = change;
        ReadOutcome(change);
        co_return;
    }
    Release();
    if (last->error) {
        ReportFailure(last, options);
    } else {
        onDone(last);
    }
}

/// Returns the text of a refusal, followed by the ID that it is about, if the server has sent one.
static std::string Explain(const ApiError& refusal) {
    const bool isGameError = refusal.errorCode >= 400'000 && refusal.errorCode < 401'000;
    const Json id = refusal.GetDetails();
    const std::string text = ErrorText(refusal);
    return isGameError && id.IsInteger() ? text + " [" + id.ToText() + "]" : text;
}

static std::string ExplainFailure(const StoreAction& failed, bool isOutcomeKnown) {
    static constexpr LocText::Text noEffect{"locid.change.failed", "That didn't work. Please try again."};
    static constexpr LocText::Text lostAnswer{
        "locid.change.unknown", "The server's answer got lost. What you see now is what it knows."};
    static constexpr LocText::Text noAnswer{
        "locid.change.silent", "The server doesn't answer, and may have done it. Try again to find out."};
    if (failed.error->IsRefusal()) return Explain(*failed.error);
    if (!IsLost(failed)) return noEffect();
    return isOutcomeKnown ? lostAnswer() : noAnswer();
}

void ServerChange::ReportFailure(const ActionPtr& failed, const Options& how, bool isOutcomeKnown) {
    const bool isRefused = failed->error->IsRefusal();
    if (isRefused && how.onRefused) return how.onRefused(Explain(*failed->error));
    const auto onClosed = [failed, how, rereads = isRefused && how.rereadsAfterRefusal] {
        if (rereads) Reread(how);
        how.onFailed(failed);
    };
    const std::string message = ExplainFailure(*failed, isOutcomeKnown);
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), message, {this, onClosed});
}

Task<bool> ServerChange::Ask(const ActionPtr& question, const Callback<const ActionPtr&>& onAnswer) {
    const TaskSource<bool> outcome;
    const auto take = [outcome, onAnswer](const ActionPtr& answer) {
        // A refusal counts as a response, so that a player without access to this data needn't retry forever.
        outcome.Finish(!answer->error || !IsRetryable(*answer->error));
        onAnswer(answer);
    };
    GameServerAPI::Dispatch(question, take);
    return outcome.GetTask();
}

/// Reads what `change` has done. That is the change that was just sent, or an earlier one whose outcome is
/// still unknown when the player tries again. The member `options` belongs to the latest try.
Task<> ServerChange::ReadOutcome(std::shared_ptr<Unconfirmed> change) {
    const ActionPtr& action = change->action;
    // Screens ignore the store while `isBusy` is true, but have to show what is read now. Rows of a list only
    // use it to show that they wait, so it stays true for them.
    const bool isForRows = bool(options.onBusyChanged);
    isBusy = isForRows;
    // An incomplete response has already changed the slices, so the rows may show different entries now. Let
    // them update which one has the loading circle.
    if (!action->error) options.onBusyChanged();
    // An earlier attempt that is still running continues. Only a failed one is repeated.
    const bool hasFailed = change->reading && change->reading->IsDone() && !change->reading->GetResult();
    if (!change->reading || hasFailed) change->reading = Reread(change->options);
    const Task<bool> reading = *change->reading;
    const Task<> waiting = WaitFor(reading, change->player);
    co_await waiting;
    const bool isKnown = reading.IsDone() && reading.GetResult();
    if (isKnown && unconfirmed == change) unconfirmed = nullptr;
    // An incomplete response that can't be completed is as good as lost.
    if (!isKnown && !action->error) action->error = ApiError::Create(ApiErrorKind::RequestFailed, "Unknown");
    Release();
    if (MyId() != change->player) co_return;
    if (action->error) {
        ReportFailure(action, change->options, isKnown);
    } else {
        change->onDone(action);
    }
}

void ServerChange::Block() {
    if (options.onBusyChanged) {
        options.onBusyChanged();
    } else if (button) {
        button->SetInteractable(false);
        circle = UIHelper::CreateCenterLoadingCircle(button->GetObject(), true);
        circle->GetTransform()->SetLocalScale({0.5f, 0.5f});
    } else if (UIManager::Instance()->GetObject()->IsActiveInTree()) {
        // When a battle has just called the player, the manager is inactive, and no screen is left to block.
        UIManager::Instance()->ShowLoading(loadingTag);
    }
}

void ServerChange::Release() {
    isPending = false;
    isBusy = false;
    if (options.onBusyChanged) return options.onBusyChanged();
    if (circle) circle->GetObject()->DestroyNow();
    if (button) {
        // A press that began on the disabled button was a second tap and mustn't click now.
        EventSystem::DropClicks(*button->GetObject());
        button->SetInteractable(true);
    }
    // `options.button` is a plain pointer, so it's still set if the button was destroyed meanwhile. The Ref
    // `button` is null then.
    const bool hasBlockedScreen = !options.button;
    if (hasBlockedScreen && UIManager::InstanceExists()) UIManager::Instance()->HideLoading(loadingTag);
}
