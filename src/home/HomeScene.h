#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

#include <optional>
#include <string>

enum class VerifiedTeamStatus;

/// Begins the player's stay at home: it fetches what the home's screens show, finds the team that fights and
/// has the server test it.
class HomeScene : public Component, public IBootstrapLauncher {
public:
    /// An ordinary account without a team of its own begins with one of the game's. The view ChooseYourClass
    /// leads there.
    static bool OffersFreeTeam();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void FetchPossessions();
    /// Who stays over midnight counts as here on the new day, and sees what it has changed.
    void BeginDay();
    /// Asks for the next season once the last one is over, ever more rarely until the server has begun it.
    Routine AwaitSeason();
    /// What another season has changed: passes, scores, and what still waited comes by mail.
    void BeginSeason();
    /// What the home would else show wrongly until the next battle.
    void FetchUntilAnswered(ActionPtr (*question)(), int failures = 0);
    void FetchTeams();
    void OnTeamsFetched(const ActionPtr& action);
    void OnTeamsKnown();
    void FetchPlayerStats();
    void OnPlayerStatsFetched(const ActionPtr& action);

    /// Has the server test the team that fights, if that is due.
    void VerifiedTeam();
    void OnTeamVerified(const std::string& teamId, const std::optional<ApiError>& error,
                        VerifiedTeamStatus status);

    /// After a pause that grows from failure to failure. An expired login ends everything instead.
    static void AskAgain(const ActionPtr& failed, int failures, const Callback<>& ask);
    static double GetRetryDelay(int failures);

    int season = 0; ///< The last that was known.
    bool areTeamsKnown = false;
    bool isVerifying = false; ///< also while it waits for the next try
    int retry = 0;            ///< Failures in a row of the teams, their test and the player's numbers.
};
