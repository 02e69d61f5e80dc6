#pragma once

#include "battle/result/BattleResultController.h"

#include <string>

/// After a stage against the computer.
class BattleResultPvEController : public BattleResultController {
protected:
    void ShowResult(const BattleConfig& battle, BattleResultType result) override;
    void ShowExtra(const std::vector<BattleRewardItem>& items) override;

private:
    friend Reflection;

    Ref<SceneObject> backToLandButton; ///< for battles on land
    std::string stageName;             ///< empty where it has none
};
