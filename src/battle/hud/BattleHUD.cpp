#include "battle/hud/BattleHUD.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/flow/BattleConfig.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/ActivatingArtifactView.h"
#include "battle/hud/BattlePvPInfo.h"
#include "battle/hud/IngameArtifactIcon.h"
#include "battle/hud/popups/CardBattleReadyButton.h"
#include "battle/net/RustBattleState.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/Collider.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/BuffDecorateSprite.h"
#include "ui/keys/CursorSource.h"

REFLECT(BattleHUD, Component) {
    FIELDS(field, cards, leftPvPInfo, rightPvPInfo, pveInfo, myArtifactIcon, activatingArtifactView,
           readyButton);
    METHODS(Submit, AimArtifact, OnFieldTapped);
}

void BattleHUD::OnCreated() {
    using namespace BattleEventId;
    ShowInputs();
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this](PlayerPhase now) {
        phase = now;
        isDismissing = false;
        ShowInputs();
        if (phase != PlayerPhase::Inputing) EndAiming();
    });
    const auto setDismissing = [this](bool isNow) {
        isDismissing = isNow;
        ShowInputs();
    };
    BattleEventBus::AddListener(OnBeginDissmissCards, this, [=] { setDismissing(true); });
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, [=] { setDismissing(false); });
}

void BattleHUD::ShowInputs() {
    const bool canInput = phase == PlayerPhase::Inputing && !isDismissing && !isWatching;
    const bool isWaiting = phase == PlayerPhase::WaitingOpponent && !isWatching;
    readyButton->GetObject()->SetActive(canInput || isWaiting);
    myArtifactIcon->GetObject()->SetActive(canInput && !myArtifactIcon->GetSpriteName().empty());
}

void BattleHUD::Init(const BattleConfig& config) {
    myTeamId = config.mainViewTeam;
    isWatching = config.IsWatching();
    readyButton->Init(myTeamId);
    const BattleGameInfo& header = config.GetBattleHeader();
    const bool isSecond = myTeamId == 1;
    leftPvPInfo->SetAddress(myTeamId, config.isReplay,
                            isSecond ? header.secondClientId : header.firstClientId);
    if (!config.isPvE)
        rightPvPInfo->SetAddress(1 - myTeamId, config.isReplay,
                                 isSecond ? header.firstClientId : header.secondClientId,
                                 isSecond ? header.firstTeamName : header.secondTeamName);
    rightPvPInfo->GetObject()->SetActive(!config.isPvE);
    pveInfo->SetActive(config.isPvE);
}

void BattleHUD::SyncState(const RustBattleState& state) {
    const auto show = [&](auto& view, int team) {
        view.SetArtifact(state.GetTeamArtifactSpriteName(team), state.IsTeamArtifactAvailable(team));
    };
    show(*leftPvPInfo, myTeamId);
    show(*rightPvPInfo, 1 - myTeamId);
    show(*myArtifactIcon, myTeamId);
    canUseArtifact = state.IsTeamArtifactAvailable(myTeamId);
    ShowInputs();
}

// The artifact

void BattleHUD::AimArtifact() {
    if (!canUseArtifact) return;
    activatingArtifactView->Show(myArtifactIcon->GetSpriteName());
    cards->SetAlpha(0.5f);
    cards->blocksPointer = false;
}

void BattleHUD::EndAiming() {
    activatingArtifactView->Hide();
    cards->SetAlpha(1);
    cards->blocksPointer = true;
}

/// The living one under the pointer, or none.
static const CommonFighterFigure* FindFighter() {
    for (const Collider* hit : Collider::HitAll(Input::GetPointer())) { // its buffs may lie before it
        const auto* fighter = hit->GetComponentInParents<CommonFighterFigure>();
        if (fighter) return fighter->IsAlive() ? fighter : nullptr;
    }
    return nullptr;
}

void BattleHUD::OnFieldTapped() {
    constexpr double readingTime = 0.4;
    constexpr double doubleTap = 0.3;
    const double now = Clock::UnscaledTime();
    if (!tooltip.empty() && now - tooltipStartTime > readingTime) return; // he wanted no more
    if (now - aimTime < doubleTap) return;                                // both taps were for the artifact
    const CommonFighterFigure* fighter = FindFighter();
    const bool isAiming = activatingArtifactView->GetObject()->IsActive();
    if (isAiming) {
        EndAiming(); // a tap beside them all says no
        aimTime = now;
    }
    if (!fighter) return;
    if (isAiming) return onUseArtifactToTargetEvent(fighter->GetFighterId());
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:ingame-check-vexo"));
    UIManager::Instance()->Show(ViewNames::Battle::InGameVexoCards, {.initData = fighter->GetFighterState()});
}

// Tips

void BattleHUD::OnFrame() {
    field->cursor = FindFighter() ? CursorType::hand : CursorType::arrow;
    if (!Input::GetTouches().empty() || !tooltip.empty()) ShowTooltip();
}

/// Of what is under the finger, in the world or on a canvas.
void BattleHUD::ShowTooltip() {
    TooltipTarget target;
    if (!Input::GetTouches().empty()) {
        for (const SceneObject* one : EventSystem::HitAll(Input::GetPointer())) {
            if (const auto* buff = one->GetComponentInParents<BuffDecorateSprite>()) {
                target = {buff->GetTipKind(), buff->GetTipConfigId()};
            } else if (const auto* artifact = one->GetComponentInParents<IngameArtifactIcon>()) {
                target = {"artifact", artifact->GetSpriteName()};
            }
            if (one != field->GetObject()) break; // something covers what lies behind
        }
    }
    const std::string before = std::exchange(tooltip, target.configId);
    if (before == tooltip) return;
    if (before.empty()) tooltipStartTime = Clock::UnscaledTime();
    tooltip.empty() ? SignalHub::Emit(TooltipHidden()) : SignalHub::Emit(target);
}
