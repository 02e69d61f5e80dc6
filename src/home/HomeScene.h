#pragma once

#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

class ActiveTeamCheck;

/// Loads what the home's screens show, starting with the player's teams.
class HomeScene : public Component, public IBootstrapLauncher {
public:
    /// Whether the player may take one of the free teams, because the account has no wallet and no team. The
    /// view ChooseYourClass leads to these teams.
    static bool OffersFreeTeam();

    /// Loads everything that battles or a new day may have changed. Screens update when the store changes.
    void FetchHomeData();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// Sends a request, and repeats it until it succeeds or the login has expired. `failures` is the number
    /// of failures so far.
    void FetchUntilAnswered(ActionPtr (*createRequest)(), int failures = 0);
    void FetchTeams();
    void OnTeamsFetched(const ActionPtr& action);
    void OnTeamsKnown();
    void FetchPlayerStats();
    void OnPlayerStatsFetched(const ActionPtr& action);

    Ref<ActiveTeamCheck> teamCheck;
    // How often each request has failed
    int teamsFailures = 0;
    int playerStatsFailures = 0;
};
