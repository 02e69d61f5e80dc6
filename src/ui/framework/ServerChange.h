#pragma once

#include "engine/core/Task.h"
#include "store/StoreAction.h"

#include <functional>
#include <memory>
#include <vector>

class LoadingCircle;
class Selectable;

struct ServerChangeOptions {
    /// Creates the request that reads what the change affects, in case the response is lost or incomplete.
    /// Several requests can be combined with ListActions.
    std::function<ActionPtr()> reread = {};
    /// The same for data that no single action reads, such as a list of many pages. Returns whether the
    /// server has responded; see ServerChange::Ask.
    std::function<Task<bool>()> rereadMore = {};
    /// Whether to reread after a refusal as well, since it may mean that the screen is out of date.
    bool rereadsAfterRefusal = false;
    /// Disables only this button and shows a small loading circle on it, instead of blocking the whole
    /// screen. For small elements, such as those in a list.
    Selectable* button = nullptr;
    /// If set, the screen isn't blocked. Instead, this is called when the change starts or stops waiting, and
    /// again when the rest of an incomplete response has to be read. For rows of a list, which may show
    /// something else by the time the response arrives; see FriendChanges.
    Callback<> onBusyChanged = {};
    /// Called with the failed step, after the player has closed the error message.
    Callback<const ActionPtr&> onFailed = {};
    /// A task that runs before the first step.
    std::function<Task<>()> prepare = {};
    /// Minimum duration of each step, so that many steps don't overload the server, and players can follow.
    double secondsPerStep = 0;
    /// Gets the text of a refusal, for screens that show it themselves. By default, a message shows it.
    Callback<const std::string&> onRefused = {};
};

/// Sends the changes that a player makes on a screen: buying, joining, saving, giving away. Each happens only
/// once, however often the player taps, and the player always learns the outcome.
///
///     ServerChange change;    // a member of the screen
///     change.Send({StoreActions::DeleteTeam(id)}, {this, &MyTeamsView::OnDeleted},
///                 {.reread = [] { return StoreActions::GetPlayerTeams(20); }});
///
/// There are four outcomes:
/// - The server refuses. A message shows its reason.
/// - The response says what has changed. `onDone` is called.
/// - The response is incomplete (StoreAction::needsReread). `onDone` is called after `reread` has read the
///   rest.
/// - The response is lost, and the server may or may not have acted. `reread` updates the screen first; then
///   a message tells the player that the screen is up to date.
///
/// If `reread` fails, an incomplete response is treated like a lost one. The player is told to try again, and
/// the next attempt first reads the outcome of this one, so that nothing is paid twice.
class ServerChange : public Object {
public:
    using Options = ServerChangeOptions;

    ServerChange() = default;
    ~ServerChange() override;

    /// Sends the steps one after another, each after the slices contain the result of the previous one.
    /// `onDone` gets the last step. Returns false and does nothing if another change is pending.
    bool Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone = {}, Options options = {});
    /// Whether the change is being sent. Screens may ignore changes of the store meanwhile, so this is
    /// false again before `reread` starts. With `onBusyChanged`, it stays true, because rows use it to show
    /// that they wait.
    bool IsBusy() const { return isBusy; }

    /// For `rereadMore`: sends the request and returns whether the server has responded, even with a refusal.
    static Task<bool> Ask(const ActionPtr& question, const Callback<const ActionPtr&>& onAnswer = {});

private:
    struct Unconfirmed;

    Task<> Run(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone);
    Task<> ReadOutcome(std::shared_ptr<Unconfirmed> change);
    void ReportFailure(const ActionPtr& failed, const Options& how, bool isOutcomeKnown = true);
    void Block();
    void Release();

    bool isPending = false; ///< Further changes are ignored.
    bool isBusy = false;
    Options options;
    Ref<Selectable> button;
    Ref<LoadingCircle> circle;
    /// The last change that must not be repeated before its outcome is known.
    std::shared_ptr<Unconfirmed> unconfirmed;
};
