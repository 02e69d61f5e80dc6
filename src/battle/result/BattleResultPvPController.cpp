/*
 * Hands a battle's rating on to eloHolder, and leaves everything else to the base class.
 */
#include "battle/result/BattleResultPvPController.h"

#include "battle/result/ArenaRating.h"
#include "engine/core/Reflect.h"

REFLECT(BattleResultPvPController, BattleResultController) {
    FIELDS(eloHolder);
}

void BattleResultPvPController::ShowRating(const BattleRewards::Rating& rating) {
    eloHolder->Show(rating);
}
