#pragma once

#include "engine/core/Task.h"
#include "store/StoreAction.h"

#include <functional>
#include <memory>
#include <vector>

class LoadingCircle;
class Selectable;

struct ServerChangeOptions {
    /// What shows the truth when the answer gets lost or says no more than that it's done: one question, or
    /// several as ListActions.
    std::function<ActionPtr()> reread = {};
    /// The same for what no action brings by itself, such as a list of many pages. Tells whether the server
    /// has answered; see ServerChange::Ask.
    std::function<Task<bool>()> rereadMore = {};
    /// Reads the same after a refusal, which may mean that the server knows better than the screen.
    bool rereadsRefused = false;
    /// Waits in place of the whole screen, with a small circle in it. For small things in a list.
    Selectable* button = nullptr;
    /// Told when it begins and ends to wait, and when it goes on waiting for what the answer leaves out.
    /// Shows that in place of the whole screen. For rows of a list, which may belong to something else by
    /// then; see FriendChanges.
    Callback<> onBusyChanged = {};
    /// After the player has read why it failed, with the step that did.
    Callback<const ActionPtr&> onFailed = {};
    /// Comes before the first step, which follows whatever becomes of it.
    std::function<Task<>()> prepare = {};
    /// Each step takes at least so many seconds: a server has time for many, and players can watch them.
    double secondsPerStep = 0;
    /// Takes the server's words for a refusal in place of a message, where they have a place on the screen.
    Callback<const std::string&> onRefused = {};
};

/// Whatever a screen changes on the server: bought, joined, saved, given away. It happens once, however often
/// the player taps, and he always knows what has become of it.
///
///     ServerChange change;    // a member of the screen
///     change.Send({StoreActions::DeleteTeam(id)}, {this, &MyTeamsView::OnDeleted},
///                 {.reread = [] { return StoreActions::GetPlayerTeams(20); }});
///
/// It has four outcomes. A refusal is told in its own words. An answer that says what has changed leads to
/// `onDone`; so does one that says too little (StoreAction::saysTooLittle), once `reread` has brought the
/// rest. After a lost answer nobody knows whether the server has acted: only when the screen shows what is
/// true, the player is told and can go on.
///
/// When the truth can't be read, an answer that says too little is as good as lost. The player is told so,
/// and it is remembered: his next try first finds out what has become of the last one, and sends nothing that
/// would be paid a second time.
class ServerChange : public Object {
public:
    using Options = ServerChangeOptions;

    ServerChange() = default;
    ~ServerChange() override;

    /// Sends the steps one after another, each once the slices know the one before; `onDone` is told of the
    /// last. False, and nothing happens, while another change is on its way.
    bool Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone = {}, Options options = {});
    /// Screens may leave the store's news for later meanwhile. So it ends before the truth is reread, but for
    /// rows, which show by it that they wait (onBusyChanged).
    bool IsBusy() const { return isBusy; }

    /// For `rereadMore`: whether the server has answered, be it with a refusal.
    static Task<bool> Ask(const ActionPtr& question, const Callback<const ActionPtr&>& onAnswer = {});

private:
    struct Unconfirmed;

    Task<> Run(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone);
    Task<> ReadOutcome(std::shared_ptr<Unconfirmed> change);
    void ReportFailure(const ActionPtr& failed, const Options& how, bool isOutcomeKnown = true);
    void Block();
    void Release();

    bool isPending = false; ///< Nothing else is sent.
    bool isBusy = false;
    Options options;
    Ref<Selectable> button;
    Ref<LoadingCircle> circle;
    /// What would cost twice, and may have been done.
    std::shared_ptr<Unconfirmed> unconfirmed;
};
