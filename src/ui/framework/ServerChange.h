#pragma once

#include "engine/core/Task.h"
#include "store/StoreAction.h"

#include <functional>
#include <vector>

class LoadingCircle;
class Selectable;

struct ServerChangeOptions {
    /// What shows the truth after a lost answer.
    std::function<ActionPtr()> reread = {};
    /// Waits in place of the whole screen, with a small circle in it. For small things in a list.
    Selectable* button = nullptr;
    /// Told when it begins and ends to wait, and shows that in place of the whole screen. For rows of a list,
    /// which may belong to something else by then; see FriendChanges.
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
/// A refusal is told in the server's own words. After a lost answer nobody knows whether the server has
/// acted: then that is said, and `reread` shows what is true.
class ServerChange : public Object {
public:
    using Options = ServerChangeOptions;

    ServerChange() = default;
    ~ServerChange() override;

    /// Sends the steps one after another, each once the slices know the one before; `onDone` is told of the
    /// last. False, and nothing happens, while another change is on its way.
    bool Send(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone = {}, Options options = {});
    bool IsBusy() const { return isBusy; }

private:
    Task<> Run(std::vector<ActionPtr> steps, Callback<const ActionPtr&> onDone);
    void Tell(const ActionPtr& failed);
    void Block();
    void Release();

    bool isBusy = false;
    Options options;
    Ref<Selectable> button;
    Ref<LoadingCircle> circle;
};
