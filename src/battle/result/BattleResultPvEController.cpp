#include "battle/result/BattleResultPvEController.h"

#include "battle/flow/BattleConfig.h"
#include "config/AppFlags.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(BattleResultPvEController, BattleResultController) {
    FIELDS(backToLandButton);
}

void BattleResultPvEController::ShowResult(const BattleConfig& battle, BattleResultType result) {
    backToLandButton->SetActive(battle.GetBattleHeader().secondTeamName.starts_with("chimera-land-"));
    // The creatures have grown, so the home has the server test the team again.
    if (result == BattleResultType::Win) AppFlags::RequestSyncCurrentTeam = true;
}
