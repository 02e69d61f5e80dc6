/*
 * Wires up one battle and drives it frame by frame. The first frame picks a data processor for the
 * kind of battle, fills the shared context and starts a routine that builds the battlefield and
 * then creates the remaining parts. Once the phase machine exists, each frame steps the parts in a
 * fixed order. The parts reach back through callbacks in the context, for the end of the battle,
 * for leaving and for the next scene of a PvE battle, while an abort arrives over the event bus.
 */
#include "battle/flow/CardBattleController.h"

#include "app/Main.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleCommandEventReceiver.h"
#include "battle/flow/BattleEnding.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/CardBattleInit.h"
#include "battle/flow/CardCastingController.h"
#include "battle/flow/PhaseMachine.h"
#include "battle/flow/PlayerBattleInput.h"
#include "battle/flow/SyncActionPlayer.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/BattleReplayLayer.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/LiveBattleDataProcessor.h"
#include "battle/net/ReplayBattleDataProcessor.h"
#include "battle/net/WatchingBattleDataProcessor.h"
#include "battle/presentation/BattleSpawnPoints.h"
#include "battle/presentation/background/ParallaxGroup.h"
#include "battle/presentation/effects/InitVFX.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/BaseLoadingView.h"
#include "ui/widgets/motion/CommonUIEffect.h"
#include "ui/widgets/texts/BalloonTextController.h"

#include <algorithm>

REFLECT(CardBattleController, Component) {
    FIELDS(hud, cards, spawnPoints, parallaxGroup, popups, battleStartPopup, optionButton);
    METHODS(OpenMenu);
}

// Both are defined here because the unique_ptr members point to types that the header only
// declares; destroying them needs the complete types.
CardBattleController::CardBattleController() = default;
CardBattleController::~CardBattleController() = default;

std::unique_ptr<BattleDataProcessor> CardBattleController::CreateProcessor() const {
    // The order of the checks matters: a replay is read from its recording even if the battle was
    // PvE, and a watcher gets a viewing processor whatever is being watched.
    if (config->isReplay) {
        const auto replay = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleReplayStage>();
        return std::make_unique<ReplayBattleDataProcessor>(replay->replayData);
    }
    if (config->isObserver) {
        const std::string userId = GameServerAPI::Store()->GetLoginData()->userId;
        const bool isModerator = std::ranges::count(GameConstants::ModeratorIds, userId) > 0;
        if (isModerator) return std::make_unique<PvPVipViewBattleDataProcessor>();
        return std::make_unique<PvPViewBattleDataProcessor>();
    }
    if (config->isPvE) return std::make_unique<LiveBattleDataProcessorWithNext>();
    return std::make_unique<TimedLiveBattleDataProcessor>();
}

void CardBattleController::OnFirstFrame() {
    const auto profile = LocalPlayerProfile::Instance();
    const auto stage = profile->GetCardBattleStage<CardBattleStage>();
    // Returning here leaves `battle` null, which makes OnFrame do nothing until the other scene
    // has replaced this one.
    if (!stage) {
        Log::Error("Can't show the battle scene: the player is in no battle");
        RemoveLoadingView();
        return Main::LoadScene(SceneNames::Transitioning);
    }
    profile->jLastBattleReward = {}; // from an earlier battle
    config.emplace(*stage);
    battle = CreateProcessor();
    Locator<IBattleDataProcessor>::Set(Ref<IBattleDataProcessor>(battle.get()));
    casting = std::make_unique<CardCastingController>();
    auto* balloon = UIHelper::New<BalloonTextController>(ViewNames::Components::BalloonText, GetObject());
    context.emplace(BattleContext{*config, *battle, *cards, *hud, *casting, *balloon});
    // The ending keeps a reference to the context, not a copy, so it also sees the callbacks that
    // are assigned below.
    ending = std::make_unique<BattleEnding>(*context, *popups);
    context->onGameOver = {this, &CardBattleController::OnGameOver};
    context->leave = {ending.get(), &BattleEnding::Leave};
    context->loadNextScene = {this, [this] { StartRoutine(EnterNextScene()); }};
    BattleEventBus::AddListener(BattleEventId::OnAbortBattle, this, &CardBattleController::OnAbort);
    optionButton->SetActive(!config->isReplay);
    StartRoutine(Begin());
}

Routine CardBattleController::Begin() {
    field = std::make_unique<CardBattleInit>(*config, *battle, *spawnPoints, *parallaxGroup);
    const Task<> building = field->InitBattle();
    // Checks the task until it is done. The lambda may refer to `building` because the local lives
    // in the routine's own frame, which outlasts the wait.
    co_await Until([&] { return building.IsDone(); });

    cards->Init(*config, *battle->CurrentBattleData());
    hud->Init(*config);
    receiver = std::make_unique<BattleCommandEventReceiver>();
    // Needs the finished figures, so it can't move above the wait.
    receiver->Init(field->GetFigures());
    InitVFX(*this);
    syncActions = std::make_unique<SyncActionPlayer>(*context);
    input = std::make_unique<PlayerBattleInput>(*context);
    hud->onPlayerSubmitActionEvent = {input.get(), &PlayerBattleInput::SubmitReady};
    hud->onUseArtifactToTargetEvent = {input.get(), &PlayerBattleInput::CastArtifact};
    if (config->isReplay)
        UIHelper::New<BattleReplayLayer>(ViewNames::BattleReplayLayer, GetObject()->GetParent());

    RemoveLoadingView();
    battleStartPopup->SetActive(true);
    battleStartPopup->GetComponent<CommonUIEffect>()->TransitionOut(
        {this, [this] { battleStartPopup->SetActive(false); }});
    DispatchPvEProcess();
    BattleEventBus::Dispatch(BattleEventId::OnStartedBattle);
    // Created last, because OnFrame takes a non-null machine as the sign that syncActions,
    // receiver and input exist, and steps them without checking.
    machine = std::make_unique<PhaseMachine>(*context);
    machine->Start();
}

Routine CardBattleController::EnterNextScene() {
    cards->Clear();
    Locator<CardRegistry>::Instance()->ClearBattleCards(); // their ids may start over in each scene
    const Task<> entering = field->EnterNextScene();
    co_await Until([&] { return entering.IsDone(); });
    DispatchPvEProcess();
    // The previous scene's enemies have been destroyed and new figures added, so the receiver
    // needs the new list before the machine starts to play turns on it.
    receiver->Init(field->GetFigures());
    machine->Start();
}

void CardBattleController::DispatchPvEProcess() const {
    if (!config->isPvE) return;
    const PvEProcessInfo info{.hasBoss = config->isPvEBossStage,
                              .stageId = config->pveStageId,
                              .sceneIndex = config->pveSceneIndex,
                              .totalScene = config->pveSceneTotal,
                              .enemies = config->GetBattleHeader().secondTeamName};
    BattleEventBus::Dispatch(BattleEventId::SetPvEProcess, info);
}

void CardBattleController::OnFrame() {
    if (!battle) return;
    // While the battlefield is being built, only the silence watch runs, and replays skip it
    // because they play recorded data. The early return also keeps the steps below away from parts
    // that are still null.
    if (!machine) {
        constexpr double firstStateTimeout = 20;
        if (!config->isReplay) silence.Step(firstStateTimeout);
        // The loading view would hide popups, such as the one about a broken connection.
        if (UIManager::Instance()->GetCurrentView()) RemoveLoadingView();
        return;
    }
    syncActions->Step();
    // The machine waits while an animation plays, so the next phase can't begin in the middle of a
    // turn. The other parts are stepped regardless.
    if (!casting->IsPlayingAnimation()) machine->Step();
    casting->Step();
    receiver->Step();
    input->Step();
}

void CardBattleController::OnDestroyed() {
    Clock::SetScale(1); // a replay may have changed it
}

void CardBattleController::RemoveLoadingView() {
    for (BaseLoadingView* view : Main::Instance()->GetComponentsInChildren<BaseLoadingView>(true))
        view->FadeOut();
}

void CardBattleController::OnGameOver() {
    // A watcher may still have the question open when the battle ends. The reference is null if it
    // was never asked or has been answered.
    if (quitQuestion && quitQuestion->IsActive()) quitQuestion->Hide();
    ending->Show(battle->GetResultStatus());
}

/// A battle continues without its players, and they re-enter it from home. Only a surrender ends it.
void CardBattleController::OnAbort() {
    if (ending->IsOver()) return;
    // Show only has an effect the first time, so a result that arrives through OnGameOver after a
    // surrender doesn't replace this one.
    if (battle->HasSurrendered()) {
        ending->Show(IBattleDataProcessor::NoResult);
    } else {
        ending->Leave();
    }
}

void CardBattleController::OpenMenu() {
    if (config->isObserver) {
        quitQuestion = UIManager::Instance()->ShowConfirmPopup(
            "", LocText::Get("locid.confirm.quit.liveview"), {this, &CardBattleController::OnQuitWatching},
            {.confirmText = LocText::Get("locid.quit.liveview")});
        return;
    }
    // PvE can be given up at any time, PvP only after a number of rounds. If PvpSurrenderRound
    // were 3, a last round index of 3 would still refuse and 4 would allow it. The menu receives
    // the answer as its initial data.
    const bool canSurrender = config->isPvE || battle->LastRoundIndex() > GameConstants::PvpSurrenderRound;
    UIManager::Instance()->Show(ViewNames::Battle::InGameMenu, {.initData = canSurrender});
}

void CardBattleController::OnQuitWatching(bool isSure) {
    quitQuestion = nullptr; // the popup may be reused for other questions
    if (!isSure) return;
    BattleConnectorV2::Instance()->SendRequest(BattleRequestFactory::CancelView());
    constexpr double timeToSend = 0.1;
    // Leaving is put off for a moment so that the request can go out before the scene is left.
    Later::Call(timeToSend, {ending.get(), &BattleEnding::Leave});
}
