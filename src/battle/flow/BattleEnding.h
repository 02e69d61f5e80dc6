#pragma once

#include "battle/flow/BattleContext.h"
#include "models/battle/BattleResultType.h"

class SceneObject;
class SceneLoad;

/// Shows how the battle ended, and moves on once the player confirms.
class BattleEnding : public Object {
public:
    BattleEnding(const BattleContext& context, SceneObject& popups)
        : context(context)
        , popups(popups) {}

    /// `winner` is as in IBattleDataProcessor::GetResultStatus. Only the first call has an effect.
    void Show(int winner);
    /// Goes home at once, without showing a result.
    void Leave();
    bool IsOver() const { return isOver; }

private:
    void PreloadNextScene();
    /// Reports the result to analytics, and adds the battle to the player's history.
    void Report(int winner, BattleResultType outcome) const;
    void ShowBanner(int winner, BattleResultType outcome);
    void DispatchResult(int winner) const;
    void OpenNextScene();

    const BattleContext& context;
    SceneObject& popups;
    bool isOver = false;
    bool hasLeft = false;
    std::shared_ptr<SceneLoad> loading;
};
