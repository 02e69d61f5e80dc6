#pragma once

#include "engine/core/Component.h"

#include <string>

class BannedComponent;
struct MMRequest;

/// The button that starts a battle, in every mode. When pressed, it tells the player why they can't battle,
/// or waits some seconds for the matchmaking, has the tracking service check that a person is playing, and
/// then raises onReady:
///
///     <use layout="views/Components/FightButton" id="fightButton" on-ready="OnFight"/>
///
///     void HomePvELobby::OnFight() { fightButton->Request({.matchMode = …}); }
class FightButton : public Component {
public:
    /// The player may battle. The mode's screen now requests the battle or opens its queue.
    Event<> onReady;
    /// The requested battle won't start. Screens should reload their data, which may be out of date.
    Event<> onRequestFailed;

    /// Called by the layout's on-click.
    void Press();
    /// Requests a battle, and blocks the screen until the battle starts or the matchmaking gives up.
    void Request(const MMRequest& request);
    /// Sets whether the mode has a battle to start. The button is disabled if not, and during a ban.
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

    /// Prefix of the statistics event for a refused press; the reason is appended.
    std::string eventPrefix;
    bool needsCaptcha = true;
    /// Whether the battle uses the player's default team. If so, a press is refused while there is none.
    bool needsTeam = true;
    /// Whether a press works during a search for an opponent, because this button opens that search. All
    /// other buttons refuse the press.
    bool opensSearch = false;

    Ref<BannedComponent> notice; ///< above the button; null if it's elsewhere, as on the home screen
    bool isAvailable = true;
    /// How many seconds an early press may still wait for the matchmaking; -1 if no press is waiting.
    float pendingQueueDelay = -1;
    bool isRequesting = false;
};
