#pragma once

#include "engine/core/Component.h"

#include <string>

class BannedComponent;
struct MMRequest;

/// The way into a battle, whatever the mode. The player may press at any moment: it says why not, or waits
/// some seconds for the matchmaking, has it checked that a person is playing, and then lets the mode begin.
///
///     <use layout="views/Components/FightButton" id="fightButton" event-prefix="pop:home-pve-"
///     on-ready="OnFight"/>
///
///     void HomePvELobby::OnFight() { fightButton->Request({.matchMode = …}); }
class FightButton : public Component {
public:
    /// Nothing stands in the way. The mode asks for its battle, or opens its own queue.
    Event<> onReady;
    /// The battle that was asked for won't begin. What the player sees may be out of date.
    Event<> onRequestFailed;

    /// For the layout's on-click.
    void Press();
    /// Asks for a battle. The screen waits until it begins, or until the matchmaking gives up.
    void Request(const MMRequest& request);
    /// Whether the mode has something to begin. A ban closes the button in any case; if it has a notice, that
    /// says why.
    void SetAvailable(bool value) { isAvailable = value; }

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void UpdateAvailability();
    void WaitForMatchmaking();
    void ContinuePress();
    void FollowRequest();
    void Refuse(const char* reason, const std::string& message) const;
    void CheckCaptcha();
    void OnChecked(bool mayBattle);

    /// What the statistics call a press that leads nowhere; the reason follows.
    std::string eventPrefix;
    bool needsCaptcha = true;
    /// The player's default team goes into the battle.
    bool needsTeam = true;
    /// While the player looks for an opponent, a press leads to that search. All others say that it goes on.
    bool opensSearch = false;

    Ref<BannedComponent> notice; ///< Above it, if it isn't elsewhere. The home has one for all its buttons.
    bool isAvailable = true;
    /// How many seconds a press still counts that came before the matchmaking was ready; -1 for none.
    float pendingQueueDelay = -1;
    bool isRequesting = false;
};
