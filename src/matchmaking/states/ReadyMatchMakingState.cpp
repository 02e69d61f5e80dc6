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
    // Leaves the player time to read that an opponent was found. But the battle is already running, so
    // profiles that take too long to load are left out.
    constexpr double shortestWait = 0.8, longestWait = 5;
    const auto hasWaitedEnough = [job, begin = Clock::RealTime()] {
        const double wait = job->GetState() == JobState::Running ? longestWait : shortestWait;
        return Clock::RealTime() - begin > wait;
    };
    Later::Call(Until(hasWaitedEnough), Callback<>(this, [] { Main::LoadScene(SceneNames::Loading); }));
}
