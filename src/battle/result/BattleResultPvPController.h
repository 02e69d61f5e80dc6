#pragma once

#include "battle/result/BattleResultController.h"

class ArenaRating;

/// The result of a battle against another player.
class BattleResultPvPController : public BattleResultController {
protected:
    void ShowRating(const BattleRewards::Rating& rating) override;

private:
    friend Reflection;

    Ref<ArenaRating> eloHolder;
};
