#pragma once

#include "battle/flow/BattleContext.h"
#include "models/battle/BattleResultType.h"

class SceneObject;
class SceneLoad;

/// Shows how the battle ended, and what follows once the player has seen enough.
class BattleEnding : public Object {
public:
    BattleEnding(const BattleContext& context, SceneObject& popups)
        : context(context)
        , popups(popups) {}

    /// As in IBattleDataProcessor::GetResultStatus; -1 when the player gave up and nobody answered. The first
    /// time only: a battle ends once.
    void Show(int result);
    /// Home at once, without a result.
    void Leave();
    bool IsOver() const { return isOver; }

private:
    void PreloadNextScene();
    /// Reports the result to the statistics, and adds the battle to the player's history.
    void Report(int result, BattleResultType outcome) const;
    void ShowBanner(int result, BattleResultType outcome);
    void DispatchResult(int winner) const;
    void OpenNextScene();

    const BattleContext& context;
    SceneObject& popups;
    bool isOver = false;
    bool hasLeft = false;
    std::shared_ptr<SceneLoad> loading;
};
