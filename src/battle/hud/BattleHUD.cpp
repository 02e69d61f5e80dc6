/*
 * Turns the battle's phase, dismissal events and state into what the player can press, and taps
 * into callbacks, popups and tooltips. Init() has to come before SyncState(), which reckons the
 * opponent as 1 minus the team set there. The event listeners and SyncState() store flags and call
 * UpdateInputs(), which derives the visibility of the buttons from them. Aiming has no flag of its
 * own: AimArtifact() activates the hint view, OnFieldTapped() reads whether it's active, and
 * EndAiming() hides it. OnFrame() tracks the tooltip, whose start time lets OnFieldTapped() tell a
 * long press from a tap.
 */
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
    // The phase is still None here, so the ready button and the artifact start hidden.
    UpdateInputs();
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this](PlayerPhase now) {
        phase = now;
        // A new phase drops a dismissal that was still open. Otherwise, it would keep the inputs
        // of the next phase hidden.
        isDismissing = false;
        UpdateInputs();
        // Without this, the hint would stay and the cards would remain dimmed after the player's
        // time to act is over.
        if (phase != PlayerPhase::Inputing) EndAiming();
    });
    const auto setDismissing = [this](bool isNow) {
        isDismissing = isNow;
        UpdateInputs();
    };
    // Both lambdas copy `setDismissing`, because the local is gone by the time the events arrive.
    BattleEventBus::AddListener(OnBeginDissmissCards, this, [=] { setDismissing(true); });
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, [=] { setDismissing(false); });
}

void BattleHUD::UpdateInputs() {
    const bool canInput = phase == PlayerPhase::Inputing && !isDismissing && !isWatching;
    const bool isWaiting = phase == PlayerPhase::WaitingOpponent && !isWatching;
    // The ready button also stays visible while the opponent is awaited. The artifact doesn't, and
    // it needs a sprite as well.
    readyButton->GetObject()->SetActive(canInput || isWaiting);
    myArtifactIcon->GetObject()->SetActive(canInput && !myArtifactIcon->GetSpriteName().empty());
}

void BattleHUD::Init(const BattleConfig& config) {
    myTeamId = config.mainViewTeam;
    isWatching = config.IsWatching();
    readyButton->Init(myTeamId);
    const BattleGameInfo& header = config.GetBattleHeader();
    // The viewed team is on the left: for team 1, that's the second client, and the first one
    // moves to the right.
    const bool isSecond = myTeamId == 1;
    const std::string& leftPlayer = isSecond ? header.secondClientId : header.firstClientId;
    const std::string& rightPlayer = isSecond ? header.firstClientId : header.secondClientId;
    const std::string& rightTeamName = isSecond ? header.firstTeamName : header.secondTeamName;
    leftPvPInfo->SetAddress(myTeamId, config.isReplay, leftPlayer);
    if (!config.isPvE) rightPvPInfo->SetAddress(1 - myTeamId, config.isReplay, rightPlayer, rightTeamName);
    rightPvPInfo->GetObject()->SetActive(!config.isPvE);
    pveInfo->SetActive(config.isPvE);
}

void BattleHUD::SyncState(const RustBattleState& state) {
    const auto showArtifact = [&](auto& view, int team) {
        view.SetArtifact(state.GetTeamArtifactSpriteName(team), state.IsTeamArtifactAvailable(team));
    };
    showArtifact(*leftPvPInfo, myTeamId);
    showArtifact(*rightPvPInfo, 1 - myTeamId);
    showArtifact(*myArtifactIcon, myTeamId);
    // UpdateInputs() doesn't look at this flag, so an artifact that can't be used may still be
    // visible. AimArtifact() then ignores the tap.
    canUseArtifact = state.IsTeamArtifactAvailable(myTeamId);
    // Has to follow the calls above, because it reads the icon's sprite name.
    UpdateInputs();
}

// Artifact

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

/// Returns the living fighter under the pointer, or null.
static const CommonFighterFigure* FindLivingFighter() {
    for (const Collider* hit : Collider::HitAll(Input::GetPointer())) {
        // The collider may also belong to a buff, which is below its fighter in the tree.
        const auto* fighter = hit->GetComponentInParents<CommonFighterFigure>();
        // The first collider that belongs to a fighter decides. If that fighter is dead, the
        // result is null even if a living one comes later in the list.
        if (fighter) return fighter->IsAlive() ? fighter : nullptr;
    }
    return nullptr;
}

void BattleHUD::OnFieldTapped() {
    constexpr double readingTime = 0.4;
    constexpr double doubleTapTime = 0.3;
    const double now = Clock::UnscaledTime();
    // A tooltip that opened 0.5 seconds ago swallows the tap; one that opened 0.2 seconds ago
    // doesn't.
    const bool hasReadTooltip = !tooltipId.empty() && now - tooltipStartTime > readingTime;
    // The player held the finger down to read the tooltip, and didn't mean to tap.
    if (hasReadTooltip) return;
    // The first tap of a double tap has used or cancelled the artifact. The second was meant for it, too.
    const bool hasJustAimed = now - lastAimTime < doubleTapTime;
    if (hasJustAimed) return;
    const CommonFighterFigure* fighter = FindLivingFighter();
    // Read before EndAiming(), which deactivates this object. The answer is needed again below, to
    // choose between using the artifact and showing the cards.
    const bool isAiming = activatingArtifactView->GetObject()->IsActive();
    if (isAiming) {
        EndAiming(); // tapping next to the fighters cancels
        lastAimTime = now;
    }
    if (!fighter) return;
    if (isAiming) return onUseArtifactToTargetEvent(fighter->GetFighterId());
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:ingame-check-vexo"));
    UIManager::Instance()->Show(ViewNames::Battle::InGameVexoCards, {.initData = fighter->GetFighterState()});
}

// Tooltips

void BattleHUD::OnFrame() {
    field->cursor = FindLivingFighter() ? CursorType::hand : CursorType::arrow;
    // The second condition gives one more update after the finger is lifted: the target is then
    // empty, and the tooltip gets hidden.
    if (!Input::GetTouches().empty() || !tooltipId.empty()) UpdateTooltip();
}

/// Returns the buff or artifact under the finger, whether in the world or on a canvas. Empty if there's none.
TooltipTarget BattleHUD::FindTooltipTarget() const {
    if (Input::GetTouches().empty()) return {};
    for (const SceneObject* hit : EventSystem::HitAll(Input::GetPointer())) {
        if (hit == field->GetObject()) continue; // transparent: it only catches taps
        if (const auto* buff = hit->GetComponentInParents<BuffDecorateSprite>())
            return {buff->GetTipKind(), buff->GetTipConfigId()};
        if (const auto* artifact = hit->GetComponentInParents<IngameArtifactIcon>())
            return {"artifact", artifact->GetSpriteName()};
        return {}; // something else covers whatever is below
    }
    return {};
}

void BattleHUD::UpdateTooltip() {
    const TooltipTarget target = FindTooltipTarget();
    // Signals are sent only when the id changes, not in each frame. An artifact with an empty
    // sprite name counts as no tooltip.
    if (target.configId == tooltipId) return;
    const bool wasHidden = tooltipId.empty(); // otherwise the finger has slid here from another tooltip
    // Sliding from one tooltip to another keeps the first start time, so the reading time runs on
    // across both.
    if (wasHidden) tooltipStartTime = Clock::UnscaledTime();
    tooltipId = target.configId;
    if (tooltipId.empty()) {
        SignalHub::Emit(TooltipHidden());
    } else {
        SignalHub::Emit(target);
    }
}
