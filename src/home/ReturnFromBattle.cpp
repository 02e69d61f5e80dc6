/*
 * On the first frame, reopens the page that belongs to the last stage: the match mode's page after
 * a card battle, or the battle log after a replay.
 */
#include "home/ReturnFromBattle.h"

#include "battle/net/CardBattleStage.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "matchmaking/MatchModes.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"

REFLECT(ReturnFromBattle, Component) {}

static void ReopenLastStagePanel() {
    const GameStage* last = LocalPlayerProfile::Instance()->GetLastStage();
    const auto* battle = dynamic_cast<const CardBattleStage*>(last);
    // `page` stays null, and nothing opens, if there is no last stage, it wasn't a card battle, it
    // has no request, or its mode has no page.
    const char* page = battle && battle->request ? MatchMode::Get(battle->request->matchMode).page : nullptr;
    if (page) UIManager::Instance()->Show(page, {.queueType = LayerQueueType::FreezeAllOthers});
    if (dynamic_cast<const CardBattleReplayStage*>(last)) UIManager::Instance()->Show(ViewNames::BattleLog);
}

void ReturnFromBattle::OnFirstFrame() {
    ReopenLastStagePanel();
    // Forget the battle, or its page would open again after the next sign-in.
    LocalPlayerProfile::Instance()->PushHomeStage();
}
