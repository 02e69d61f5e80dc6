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

/// Nobody has to prove any more that he is a person.
static void HideCaptcha() {
    for (BaseUIView* view : Scenes::FindComponents<BaseUIView>()) {
        if (view->GetViewProperty().Name == ViewNames::RotateCaptcha) view->Hide();
    }
}

/// The server lists such battles apart, without what this device knows.
static bool IsInTower() {
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    return stage && stage->request && stage->request->matchMode == MMRequest::MatchMode::Tower;
}

void BattleEnding::Show(int result) {
    if (std::exchange(isOver, true)) return;
    const BattleConfig& config = context.config;
    const auto profile = LocalPlayerProfile::Instance();
    if (const auto stage = profile->GetCardBattleStage<CardBattleStage>()) stage->resultStatus = result;
    if (config.IsWatching()) {
        profile->PushHomeStage();
        nextScene = SceneNames::Transitioning;
    } else {
        nextScene = config.isPvE ? SceneNames::BattleResultPvE : SceneNames::BattleResultPvP;
    }
    loading = Main::PreloadScene(nextScene);
    if (loading) loading->allowActivation = false;

    const BattleResultType kind = GetBattleOutcome(config, result);
    if (!config.isReplay) {
        const int winner = kind == BattleResultType::Draw ? 2 : kind == BattleResultType::Win;
        AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleEnd(config.GetBattleHeader().uuid, winner));
    }
    const bool isDecided = result != -1; // Otherwise only the server's own history can tell.
    if (!config.IsWatching() && isDecided && !IsInTower())
        GameServerAPI::Dispatch(StoreActions::InsertLocalBatteInfo(config.GetBattleHeader(), result));

    auto* banner = UIHelper::New<GameOverPvE>(ViewNames::GameOverPvE, &popups);
    if (!banner) return GoOn();
    banner->uuid = config.GetBattleHeader().uuid;
    banner->onConfirmed = {this, &BattleEnding::GoOn};
    UIManager::Instance()->HideAllButSystem(); // the menu and all else that belongs to a running battle
    HideCaptcha();
    UIManager::onUIChanged.Add(this, &HideCaptcha); // one may still be on its way
    context.cards.SetPlayableUniqueCardIds({});     // lets go of one that is dragged
    BattleEventBus::Dispatch(BattleEventId::OnShowingGameOver);
    banner->Show(kind);
    TellResult(kind == BattleResultType::Win ? config.mainViewTeam : result); // also of a stage's last scene
}

void BattleEnding::TellResult(int result) const {
    for (const FighterInfo& fighter : context.config.initFighters) {
        BattleEventBus::Dispatch(BattleEventId::OnPopSticker,
                                 StickerInfo{fighter.id, fighter.teamIndex == result ? "victory" : "lose"});
    }
    BattleEventBus::Dispatch(BattleEventId::OnHasBattleResult, result);
}

void BattleEnding::GoOn() {
    if (loading) {
        loading->allowActivation = true;
    } else {
        Leave();
    }
}

void BattleEnding::Leave() {
    if (std::exchange(hasLeft, true)) return; // each call would begin to load anew
    isOver = true;
    LocalPlayerProfile::Instance()->PushHomeStage();
    Main::LoadScene(SceneNames::Transitioning);
}
