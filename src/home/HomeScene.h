#pragma once

#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

class ActiveTeamCheck;

/// Loads what the home's screens show, starting with the player's teams.
class HomeScene : public Component, public IBootstrapLauncher {
public:
    /// Whether the player has an ordinary account without a team, and so may take one of the game's. The view
    /// ChooseYourClass leads there.
    static bool OffersFreeTeam();

    /// Loads everything that battles or a new day may have changed. The screens follow the store.
    void FetchHomeData();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// Repeats a request until it succeeds. `failures` is the number of failures so far.
    void FetchUntilAnswered(ActionPtr (*createRequest)(), int failures = 0);
    void FetchTeams();
    void OnTeamsFetched(const ActionPtr& action);
    void OnTeamsKnown();
    void FetchPlayerStats();
    void OnPlayerStatsFetched(const ActionPtr& action);

    Ref<ActiveTeamCheck> teamCheck;
    // How often the request has failed in a row
    int teamsFailures = 0;
    int playerStatsFailures = 0;
};
