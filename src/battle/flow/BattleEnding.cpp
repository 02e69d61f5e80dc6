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

void BattleEnding::Show(int winner) {
    if (isOver) return;
    isOver = true;
    const auto profile = LocalPlayerProfile::Instance();
    if (const auto stage = profile->GetCardBattleStage<CardBattleStage>()) stage->resultStatus = winner;
    PreloadNextScene();
    const BattleResultType outcome = GetBattleOutcome(context.config, winner); // for this player
    Report(winner, outcome);
    ShowBanner(winner, outcome);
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

void BattleEnding::Report(int winner, BattleResultType outcome) const {
    const BattleConfig& config = context.config;
    const BattleGameInfo& header = config.GetBattleHeader();
    if (!config.isReplay) {
        int outcomeCode = 0; // a defeat
        if (outcome == BattleResultType::Win) outcomeCode = 1;
        if (outcome == BattleResultType::Draw) outcomeCode = 2;
        AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleEnd(header.uuid, outcomeCode));
    }
    // Without a result, only the server knows who won.
    const bool isDecided = winner != IBattleDataProcessor::NoResult;
    if (!config.IsWatching() && isDecided && !IsInTower())
        GameServerAPI::Dispatch(StoreActions::InsertLocalBatteInfo(header, winner));
}

void BattleEnding::ShowBanner(int winner, BattleResultType outcome) {
    auto* banner = UIHelper::New<GameOverPvE>(ViewNames::GameOverPvE, &popups);
    if (!banner) return OpenNextScene();
    banner->uuid = context.config.GetBattleHeader().uuid;
    banner->onConfirmed = {this, &BattleEnding::OpenNextScene};
    // Closes the menu and other views that belong to a running battle.
    UIManager::Instance()->HideAllButSystem();
    HideCaptcha();
    UIManager::onUIChanged.Add(this, &HideCaptcha); // another captcha may still arrive
    context.cards.SetPlayableUniqueCardIds({});     // drops a card that is being dragged
    BattleEventBus::Dispatch(BattleEventId::OnShowingGameOver);
    banner->Show(outcome);
    // If a stage's last scene was won, `winner` is SceneWon rather than the number of the player's team.
    const int winningTeam = outcome == BattleResultType::Win ? context.config.mainViewTeam : winner;
    DispatchResult(winningTeam);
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
    if (hasLeft) return; // another call would load the scene again
    hasLeft = true;
    isOver = true;
    LocalPlayerProfile::Instance()->PushHomeStage();
    Main::LoadScene(SceneNames::Transitioning);
}
