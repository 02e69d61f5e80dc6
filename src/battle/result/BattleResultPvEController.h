#pragma once

#include "battle/result/BattleResultController.h"

#include <string>

/// The result of a stage against the computer.
class BattleResultPvEController : public BattleResultController {
protected:
    void ShowResult(const BattleConfig& battle, BattleResultType result) override;
    void ShowExtra(const std::vector<BattleRewardItem>& items) override;

private:
    friend Reflection;

    Ref<SceneObject> backToLandButton; ///< Shown after battles on land
    std::string stageName;             ///< Empty if the stage has no name
};
