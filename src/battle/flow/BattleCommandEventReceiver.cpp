/*
 * Turns events from the BattleEventBus into the movements of figures, and reports the progress
 * back over the same bus. Play hands a command to the playback and sets a deadline; Step then
 * advances it each frame, dispatches phases when the state changes, and ends the turn once the
 * playback has finished or the deadline has passed. `turnOwner` is set only while a command is
 * running. HP changes may arrive in the middle of an attack, so the soul of a fighter that is
 * still acting waits until FinishCommand.
 */
#include "battle/flow/BattleCommandEventReceiver.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/FighterMarks.h"
#include "battle/presentation/FighterSortingOrders.h"
#include "battle/presentation/IBattleTextManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/SceneObject.h"
#include "models/battle/BattleWords.h"

namespace {

/// Game seconds after which an attack is aborted
constexpr double longestAttack = 15;

void SetOrder(const CommonFighterFigure* figure, int order) {
    if (figure && figure->GetFigure()) figure->GetFigure()->SetSortingOrder(order);
}

} // namespace

BattleCommandEventReceiver::BattleCommandEventReceiver() {
    using namespace BattleEventId;
    BattleEventBus::AddListener(OnTurnCommandBegin, this, &BattleCommandEventReceiver::Play);
    BattleEventBus::AddListener(OnSetVexoHP, this, &BattleCommandEventReceiver::OnHp);
    BattleEventBus::AddListener(OnTriggerOverdueGameRush, this, &BattleCommandEventReceiver::OnCurse);
    BattleEventBus::AddListener(OnHasBattleResult, this, &BattleCommandEventReceiver::OnBattleResult);
    // Creates the playback, which Step uses without a null check.
    Init({}); // the figures follow later
}

void BattleCommandEventReceiver::Init(const std::vector<Ref<CommonFighterFigure>>& figures) {
    ResetPlayback();
    fighters.clear();
    deadFighters.clear();
    // Entries must not be null here, but a figure may vanish later, so the other methods test each
    // one. If two share an id, the later one counts.
    for (const auto& figure : figures) fighters[figure->GetFighterId()] = figure;
    UpdateFigures();
}

void BattleCommandEventReceiver::ResetPlayback() {
    // A new playback has no callbacks, so `onHit` has to be attached each time.
    playback = std::make_unique<BattleCommandPlayback>();
    playback->onHit = {this, [this] { DispatchPhase(TurnPhase::Attacking); }};
}

void BattleCommandEventReceiver::UpdateFigures() {
    for (const auto& [id, figure] : fighters) {
        if (!figure) continue;
        if (figure->IsAlive()) {
            SetOrderByPosition(*figure);
        } else {
            AddSoul(*figure);
        }
    }
}

void BattleCommandEventReceiver::SetOrderByPosition(const CommonFighterFigure& figure) {
    // A negative position turns into a huge number, so the one comparison below rejects it too.
    // The figure then keeps its present order.
    const auto place = static_cast<std::size_t>(figure.GetFighterState().position);
    if (place < FighterSortingOrders::ByPosition.size())
        SetOrder(&figure, FighterSortingOrders::ByPosition[place]);
}

void BattleCommandEventReceiver::Play(const std::shared_ptr<ITurnCommand>& command) {
    turnOwner = command->GetOwner();
    BattleEventBus::Dispatch(BattleEventId::OnHighlightVexo, *turnOwner);
    const auto combo = std::dynamic_pointer_cast<TurnComboAttackCommand>(command);
    const auto attack = std::dynamic_pointer_cast<TurnData>(command);
    // Each attack of a combo adds to the time limit: three attacks get 45 seconds, a single one
    // 15.
    const double attackCount = combo ? static_cast<double>(combo->attacks.size()) : 1;
    commandDeadline = Clock::Time() + longestAttack * attackCount;
    if (combo) {
        BringForward(combo->GetAttackerId(), combo->GetDefenderId());
        playback->SetComboCommand(fighters, combo);
    } else if (attack) {
        BringForward(attack->attackerId, attack->defenderId);
        playback->SetAttackCommand(fighters, attack);
    } else {
        Main::LogWarning("Can't play turn command of unknown type {}", static_cast<int>(command->GetCode()));
        // Replaces the longer deadline set above. The playback has nothing to play, so it would
        // never report the end of this turn by itself.
        commandDeadline = Clock::Time() + 1; // then Step ends the turn
    }
}

void BattleCommandEventReceiver::BringForward(const std::string& attacker,
                                              const std::string& defender) const {
    const auto bring = [&](const std::string& id, int order) {
        // Ids without a figure on the battlefield are skipped.
        if (const auto found = fighters.find(id); found != fighters.end()) SetOrder(found->second, order);
    };
    bring(attacker, FighterSortingOrders::Attacker);
    bring(defender, FighterSortingOrders::Defender);
}

void BattleCommandEventReceiver::Step() {
    if (playback->GetStateType() == AttackStateType::Finished) {
        // Reset before the end is announced, so that a listener that starts the next command at
        // once finds the playback ready.
        playback->ResetIfFinished();
        return FinishCommand();
    }
    // Without a turn owner no command is running, and the old deadline means nothing.
    if (turnOwner && Clock::Time() > commandDeadline) {
        AbortPlayback();
        return FinishCommand();
    }
    // A command that finishes in this call is ended by the next one, after the phases of its last
    // state have gone out.
    const bool hasNewState = playback->Step();
    if (hasNewState) DispatchPhases();
}

/// Stops all living figures and sends them back to their places, where the next command expects them.
void BattleCommandEventReceiver::AbortPlayback() {
    ResetPlayback();
    for (const auto& [id, figure] : fighters) {
        if (!figure || !figure->IsAlive()) continue;
        // Old commands are cancelled first, so that they can't compete with the way back.
        if (figure->GetFigure()) figure->GetFigure()->CancelCommands();
        figure->MoveBackToSlot({});
    }
}

void BattleCommandEventReceiver::DispatchPhases() const {
    const auto& attack = playback->GetAttackCommand();
    switch (playback->GetStateType()) {
    case AttackStateType::StartAttack:
        return DispatchPhase(TurnPhase::Preparation);
    case AttackStateType::EndAttack:
    case AttackStateType::StartCounter:
        // A blow is over, so all of its changes are due. `isCounteringAttack` is already set when the
        // counter-attack starts, so PostDamaging then still shows the changes of the first blow.
        if (attack && attack->isCounteringAttack) {
            DispatchPhase(TurnPhase::PostDamaging);
            return DispatchPhase(TurnPhase::Countering);
        }
        // Listeners get the phases of a blow in this order, even if `onHit` was never called. If
        // it was, Attacking goes out again here.
        DispatchPhase(TurnPhase::PreDamaging);
        DispatchPhase(TurnPhase::Attacking);
        return DispatchPhase(TurnPhase::PostDamaging);
    default:
        return;
    }
}

void BattleCommandEventReceiver::DispatchPhase(const char* phase) const {
    const auto attack = playback->GetAttackCommand();
    // Phases describe an attack, so without one there is nothing to report.
    if (!attack) return;
    const CommonFighterFigure* acting = playback->GetActingFigure();
    const AnimationTriggerInfo info{.uniqueTurnId = attack->processId,
                                    .vexoId = acting ? acting->GetFighterId() : "",
                                    .hitIndex = attack->hitIndex,
                                    .phase = phase};
    BattleEventBus::Dispatch(BattleEventId::OnAnimationTrigger, info);
}

void BattleCommandEventReceiver::FinishCommand() {
    // Undoes the drawing order set by BringForward, and shows souls that OnHp held back.
    UpdateFigures();
    if (!turnOwner) return;
    const std::string owner = *turnOwner;
    // Cleared before the dispatches below, with the id kept in a copy. If a listener calls Play
    // for the next command right away, clearing it afterwards would erase the new owner, and that
    // turn would never be reported as ended.
    turnOwner.reset();
    BattleEventBus::Dispatch(BattleEventId::OffHighlightVexo, std::string("all"));
    BattleEventBus::Dispatch(BattleEventId::OnTurnCommandEnd, owner);
}

void BattleCommandEventReceiver::OnHp(const FighterHpInfo& info) {
    const auto found = fighters.find(info.vexoId);
    if (found == fighters.end() || !found->second) return;
    CommonFighterFigure& figure = *found->second;
    // Works on a copy and writes it back, so everything except HP and last stand turns stays as it
    // was.
    FighterInfo state = figure.GetFighterState();
    state.hp = info.hp;
    state.lastStandTurns = info.lastStandTurns;
    figure.SetFighterState(state);
    if (!figure.IsAlive()) {
        // A fighter that is still acting finishes first; FinishCommand then shows its soul.
        if (playback->GetActingFigure() != &figure) AddSoul(figure);
        return;
    }
    // A fighter with HP again after its death has been revived. Forgetting the death also lets its
    // soul be shown if it dies once more.
    const bool wasDead = deadFighters.erase(info.vexoId) > 0;
    if (wasDead) SetOrderByPosition(figure);
    if (figure.IsInLastStandMode()) FighterMarks::AddLastStand(figure);
}

void BattleCommandEventReceiver::AddSoul(CommonFighterFigure& figure) {
    // UpdateFigures comes here after each command for all the dead, so the set keeps a soul from
    // being added twice.
    const bool isNew = deadFighters.insert(figure.GetFighterId()).second;
    if (isNew) FighterMarks::AddSoul(figure);
}

void BattleCommandEventReceiver::OnBattleResult(int winner) const {
    constexpr double gap = 0.1; // All at once would look mechanical
    double delay = 0;
    for (const auto& [id, figure] : fighters) {
        const bool hasWon = figure && figure->GetFighterState().teamIndex == winner && figure->IsAlive();
        if (!hasWon || !figure->GetFigure()) continue;
        Later::Call(delay, {figure->GetFigure(), &BaseFigureController::PlayVictoryAnimation});
        // Only figures that celebrate use up a gap: three winners start after 0, 0.1 and 0.2
        // seconds, however many losers stand between them.
        delay += gap;
    }
}

void BattleCommandEventReceiver::OnCurse(const DamageList& damages) {
    constexpr double timeToRise = 2;
    // Captures the list by value, since the caller's list may be gone or emptied when the delay is
    // over.
    const auto showAll = [this, damages] {
        for (const DamageInfo& damage : damages) ShowCurse(damage);
    };
    Later::Call(timeToRise, {this, showAll});
}

void BattleCommandEventReceiver::ShowCurse(const DamageInfo& damage) {
    // Damages name their target by number, but `fighters` is keyed by text: 42 becomes "42". The
    // figure is looked up only now, as Init may have replaced it during the delay.
    const std::string id = std::to_string(damage.targetId);
    const auto found = fighters.find(id);
    if (found == fighters.end() || !found->second || !found->second->IsAlive()) return;
    const CommonFighterFigure& figure = *found->second;
    if (figure.GetFigure()) figure.GetFigure()->PlayDefenseAnimation("defense/hit-by-normal");
    const Color red = {1, 0, 0, 1};
    if (auto* texts = Locator<IBattleTextManager>::Instance())
        texts->SpawnText(std::to_string(damage.damage), red, figure.GetHeadPosition(), BattleTextMode::Jump);
    // The new HP goes over the bus instead of straight into the figure. OnHp listens to this event
    // too, and updates the state, soul and last stand there.
    BattleEventBus::Dispatch(
        BattleEventId::OnSetVexoHP,
        FighterHpInfo{.vexoId = id, .hp = damage.newHp, .lastStandTurns = damage.newLastStandTurns});
}
