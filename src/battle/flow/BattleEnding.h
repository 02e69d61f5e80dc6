#pragma once

#include "battle/flow/BattleContext.h"

#include <string>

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
    void TellResult(int result) const;
    void GoOn();

    const BattleContext& context;
    SceneObject& popups;
    bool isOver = false;
    bool hasLeft = false;
    std::string nextScene;
    std::shared_ptr<SceneLoad> loading;
};
