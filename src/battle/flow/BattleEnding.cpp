#include "battle/flow/BattleEnding.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/CardBattleStage.h"
#include "battle/result/BattleOutcome.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "engine/core/Scenes.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/GameOverPvE.h"

/// Captchas are only needed during the battle.
static void HideCaptcha() {
    for (BaseUIView* view : Scenes::FindComponents<BaseUIView>()) {
        if (view->GetViewProperty().Name == ViewNames::RotateCaptcha) view->Hide();
    }
}

/// Tower battles aren't added to the local history: the server has a separate list of them.
static bool IsInTower() {
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    return stage && stage->request && stage->request->matchMode == MMRequest::MatchMode::Tower;
}

void BattleEnding::Show(int result) {
    if (isOver) return;
    isOver = true;
    const auto profile = LocalPlayerProfile::Instance();
    if (const auto stage = profile->GetCardBattleStage<CardBattleStage>()) stage->resultStatus = result;
    PreloadNextScene();
    const BattleResultType outcome = GetBattleOutcome(context.config, result);
    Report(result, outcome);
    ShowBanner(result, outcome);
}

void BattleEnding::PreloadNextScene() {
    const BattleConfig& config = context.config;
    if (config.IsWatching()) {
        LocalPlayerProfile::Instance()->PushHomeStage();
        loading = Main::PreloadScene(SceneNames::Transitioning);
    } else {
        loading =
            Main::PreloadScene(config.isPvE ? SceneNames::BattleResultPvE : SceneNames::BattleResultPvP);
    }
    if (loading) loading->allowActivation = false;
}

void BattleEnding::Report(int result, BattleResultType outcome) const {
    const BattleConfig& config = context.config;
    const BattleGameInfo& header = config.GetBattleHeader();
    if (!config.isReplay) {
        int winner = 0; // 0 for a defeat, 1 for a victory, 2 for a draw
        if (outcome == BattleResultType::Win) winner = 1;
        if (outcome == BattleResultType::Draw) winner = 2;
        AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleEnd(header.uuid, winner));
    }
    const bool isDecided = result != -1; // Otherwise only the server knows who won.
    if (!config.IsWatching() && isDecided && !IsInTower())
        GameServerAPI::Dispatch(StoreActions::InsertLocalBatteInfo(header, result));
}

void BattleEnding::ShowBanner(int result, BattleResultType outcome) {
    auto* banner = UIHelper::New<GameOverPvE>(ViewNames::GameOverPvE, &popups);
    if (!banner) return OpenNextScene();
    banner->uuid = context.config.GetBattleHeader().uuid;
    banner->onConfirmed = {this, &BattleEnding::OpenNextScene};
    // Closes the menu and other views that belong to a running battle.
    UIManager::Instance()->HideAllButSystem();
    HideCaptcha();
    UIManager::onUIChanged.Add(this, &HideCaptcha); // Another captcha may still arrive.
    context.cards.SetPlayableUniqueCardIds({});     // Drops a card that is being dragged.
    BattleEventBus::Dispatch(BattleEventId::OnShowingGameOver);
    banner->Show(outcome);
    // SceneWon, the result of a stage's last scene, names no team.
    DispatchResult(outcome == BattleResultType::Win ? context.config.mainViewTeam : result);
}

void BattleEnding::DispatchResult(int winner) const {
    for (const FighterInfo& fighter : context.config.initFighters) {
        const char* sticker = fighter.teamIndex == winner ? "victory" : "lose";
        BattleEventBus::Dispatch(BattleEventId::OnPopSticker,
                                 StickerInfo{.vexoId = fighter.id, .stickerId = sticker});
    }
    BattleEventBus::Dispatch(BattleEventId::OnHasBattleResult, winner);
}

void BattleEnding::OpenNextScene() {
    if (loading) {
        loading->allowActivation = true;
    } else {
        Leave();
    }
}

void BattleEnding::Leave() {
    if (hasLeft) return; // Another call would load the scene again.
    hasLeft = true;
    isOver = true;
    LocalPlayerProfile::Instance()->PushHomeStage();
    Main::LoadScene(SceneNames::Transitioning);
}
