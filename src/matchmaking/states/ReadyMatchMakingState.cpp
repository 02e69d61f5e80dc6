#include "matchmaking/states/ReadyMatchMakingState.h"

#include "app/Main.h"
#include "config/SceneNames.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"

void ReadyMatchMakingState::OnEnter() {
    Main::Log("ReadyMatchMakingState");
    const BattleGameInfo& battle = *sharedData->battleGameInfo;
    if (battle.battleType == BattleType::PvE) return Main::LoadScene(SceneNames::Loading);

    const auto job =
        std::make_shared<FetchFightersDataJob>(std::vector{battle.firstClientId, battle.secondClientId});
    job->Start();
    // The player wants to read that an opponent is found. But the battle runs already: who can't be found out
    // in time is shown without a profile.
    constexpr double shortest = 0.8, longest = 5;
    const auto isEnough = [job, begin = Clock::RealTime()] {
        const double passed = Clock::RealTime() - begin;
        return passed > (job->GetState() == JobState::Running ? longest : shortest);
    };
    Later::Call(Until(isEnough), Callback<>(this, [] { Main::LoadScene(SceneNames::Loading); }));
}
