#pragma once

#include "battle/result/BattleResultController.h"

/// After a stage against the computer.
class BattleResultPvEController : public BattleResultController {
protected:
    void ShowResult(const BattleConfig& battle, BattleResultType result) override;

private:
    friend Reflection;

    Ref<SceneObject> backToLandButton; ///< for battles on land
};
