/*
 * Moves a battle from phase to phase, at most one transition a frame, by asking the data processor
 * what is waiting. A round starts in None, where its full state is loaded, then syncs and goes
 * back and forth between input and waiting until the next full state appears. The recorded turns
 * are handed out before that state is loaded, and Over is never left.
 */
#include "BattleCourse.h"

#include "models/LocalPlayerProfile.h"

BattleCourse::Phase BattleCourse::GetNext() {
    if (phase == Phase::Over) return phase;
    if (phase == Phase::None) return BeginRound();
    if (phase == Phase::RequestScene) return EnterNextScene();

    if (battle.IsFullStateNext()) {
        const auto turns = battle.PendingTurnsInRound();
        const auto curseTurns = battle.PendingCurseTurns();
        if (!turns->empty() || !curseTurns->empty()) onPlayed(*turns, *curseTurns);
        // Both lists are cleared even if there was nothing to play, so the next round records into
        // empty ones.
        turns->clear();
        curseTurns->clear();
        return Phase::None;
    }
    if (phase == Phase::Syncing && battle.IsCaughtUp()) return Phase::Inputing;
    battle.Advance();
    if (phase == Phase::Syncing) return phase;
    return battle.IsPlayerReady(playersTeam) ? Phase::WaitingOpponent : Phase::Inputing;
}

BattleCourse::Phase BattleCourse::BeginRound() {
    const int result = battle.GetResultStatus();
    if (result == battle.SceneWon && LocalPlayerProfile::Instance()->jLastBattleReward.IsNone()) {
        knowsNextScene = battle.HasNextBattleGameInfo() == -1; // as in a replay, which contains all scenes
        if (knowsNextScene) battle.TakeNextBattleGameInfo();
        battle.RequestNextScene();
        return Phase::RequestScene;
    }
    if (result != -1) return Phase::Over;
    if (battle.IsFullStateNext() && battle.LoadFullState()) onRound();
    return Phase::Syncing;
}

BattleCourse::Phase BattleCourse::EnterNextScene() {
    if (!knowsNextScene) {
        knowsNextScene = battle.HasNextBattleGameInfo() == 1;
        if (knowsNextScene) battle.TakeNextBattleGameInfo();
    } else if (battle.IsFullStateNext()) {
        // BeginRound loads the waiting state on the next step.
        return Phase::None;
    }
    battle.Advance();
    return phase;
}
