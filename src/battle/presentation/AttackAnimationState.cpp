/*
 * Plays an attack or a combo as a state machine. Step adds the frame time and asks the current
 * state's rule for the next state; Enter resets the shared progress fields and runs the new
 * state's entry action. An attack goes from StartAttack, perhaps through a walk, to a perform
 * state and perhaps one counter; NextAttack repeats this until the combo is used up and the figure
 * walks back. Walks and effects report their progress through callbacks, and time limits end the
 * wait if a report doesn't come.
 */
#include "battle/presentation/AttackAnimationState.h"

#include "app/audio/AudioManager.h"
#include "app/kit/Locator.h"
#include "battle/presentation/AnimationNames.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/BattleCommandPlayback.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/IAnimationState.h"
#include "battle/presentation/IBattleTextManager.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "config/SoundNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/SceneObject.h"

#include <algorithm>

namespace {

constexpr float MeleeDistance = 2;
constexpr float MaxWalkTime = 3;
constexpr float MaxPerformTime = 3.5f;
constexpr float PauseTime = 0.2f;    ///< between two attacks, and before returning to the slot
constexpr float CounterDelay = 0.3f; ///< lets players see the hit and the word "Counter" first
/// An attack animation reaches its hit after 0.3 s, but the hits of a skill follow one another faster. So
/// each later blow waits this long for the previous one to hit, and skips this much of its own beginning.
constexpr float LaterBlowStart = 0.18f;

// A later blow starts 0.18 s after the call, at position 0.18 s, so it reaches its hit 0.3 s after
// the call, like a first blow.
void PlayBlow(FighterEffect& striker, const std::string& animation, bool isFirst) {
    const auto playFrom = [&striker, animation](float start) {
        striker.GetAnimationState().SetAnimation(0, animation, false, start);
    };
    // A later blow waits until the previous one has hit. It then skips the part that it has missed, so that
    // it still hits together with its effect.
    if (isFirst) {
        playFrom(0);
    } else {
        Later::Call(LaterBlowStart, {&striker, [playFrom] { playFrom(LaterBlowStart); }});
    }
}

} // namespace

using enum AttackStateType;
using State = AttackAnimationState;

// Each row has a state, an optional action for entering it and a function that returns the next
// state; returning the same state means staying. A state that can be entered needs a row, because
// GetRule relies on finding one.
const State::Rule State::rules[] = {
    {Idle, [](State& s) { s.context.Clear(); },
     [](State& s) {
         if (s.context.GetAttackCommand()) return StartAttack;
         return s.context.GetComboCommand() ? NextAttack : Idle;
     }},
    {StartAttack, nullptr, [](State& s) { return s.ChooseNextState(); }},
    {MeleeForward, [](State& s) { s.WalkToTarget(); },
     [](State& s) { return s.isDone || s.time > MaxWalkTime ? PerformMelee : MeleeForward; }},
    {PerformMelee, [](State& s) { s.PlaySkill(); }, [](State& s) { return s.CheckForHit(); }},
    {PerformRange, [](State& s) { s.PlaySkill(); }, [](State& s) { return s.CheckForHit(); }},
    {PerformSupport, [](State& s) { s.PlaySupport(); },
     [](State& s) { return s.isDone || s.time > MaxPerformTime ? Attacking : PerformSupport; }},
    {Attacking, nullptr,
     [](State& s) {
         const TurnData& attack = *s.context.GetAttackCommand();
         // The second condition ends the exchange: BeginCounter marks the same attack, so when the
         // counter gets here, it isn't countered again.
         return attack.shouldCounter && !attack.isCounteringAttack ? StartCounter : EndAttack;
     }},
    {EndAttack, nullptr, [](State& s) { return s.context.GetComboCommand() ? NextAttack : MoveBackward; }},
    {StartCounter, [](State& s) { s.BeginCounter(); },
     [](State& s) { return s.time < CounterDelay ? StartCounter : StartAttack; }},
    {NextAttack, [](State& s) { s.context.TakeNextAttack(); },
     [](State& s) {
         if (!s.context.GetAttackCommand()) return MoveBackward;
         return s.time < PauseTime ? NextAttack : StartAttack;
     }},
    {MoveBackward, nullptr, [](State& s) { return s.WalkBack(); }},
    {Finished, nullptr, [](State&) { return Finished; }},
};

const State::Rule& State::GetRule() const {
    return *std::ranges::find(rules, type, &Rule::type);
}

bool State::Step() {
    time += Clock::Delta();
    const AttackStateType next = GetRule().onUpdate(*this);
    if (next == type) return false;
    Enter(next);
    return true;
}

void State::Enter(AttackStateType next) {
    // Disconnecting comes first, so that skill effects from the state being left no longer reach
    // this object.
    if (attacker) {
        attacker->onSkillAttack.Remove(this, &State::OnSkillAttack);
        attacker->onSkillHit.Remove(this, &State::OnSkillHit);
        attacker = nullptr;
    }
    type = next;
    // The new number invalidates callbacks that WhenDone made for earlier states.
    ++stateCount;
    time = 0;
    isDone = false;
    isWalkingBack = false;
    // Runs after the resets, because an entry action may set isDone at once, as PlaySkill does
    // without a FighterEffect.
    if (const auto onEnter = GetRule().onEnter) onEnter(*this);
}

Callback<> State::WhenDone() {
    // If a walk times out in state number 5 and arrives during number 6, the numbers differ and
    // the report is ignored.
    const auto finish = [this, waitingState = stateCount] {
        if (waitingState == stateCount) isDone = true;
    };
    return {this, finish};
}

AttackStateType State::ChooseNextState() const {
    const CommonFighterFigure* acting = context.GetActingFigure();
    const CommonFighterFigure* target = context.GetTargetFigure();
    const TurnAttackType attack = context.GetActingAttackType();
    const bool canAct = acting && acting->IsAlive();
    // A missing target is fine for support only; a dead one rules out the attack whatever its
    // type.
    const bool hasTarget = target ? target->IsAlive() : attack == TurnAttackType::Support;
    if (!canAct || !hasTarget) return EndAttack;
    switch (attack) {
    case TurnAttackType::Range:
        return PerformRange;
    case TurnAttackType::Support:
        return PerformSupport;
    default:
        return IsAtTarget() ? PerformMelee : MeleeForward;
    }
}

// For melee on A, ranged on B, melee on A, the third attack skips the ranged one, finds A and
// needs no walk. If the second were melee on B, the attacker would walk. A combo's first attack
// has none before it, so the result is false.
bool State::IsAtTarget() const {
    const auto& combo = context.GetComboCommand();
    if (!combo) return false;
    // Only melee attacks move the attacker, so it is still where the last one took it.
    for (int i = context.GetAttackSequenceNo() - 1; i >= 0; --i) {
        const TurnData& before = *combo->attacks[static_cast<std::size_t>(i)];
        if (before.attackAbilityType == TurnAttackType::Melee)
            return before.defenderId == context.GetAttackCommand()->defenderId;
    }
    return false;
}

void State::WalkToTarget() {
    context.GetActingFigure()->MoveToTarget(context.GetTargetFigure()->GetMeleePosition(MeleeDistance),
                                            WhenDone());
}

void State::BeginCounter() {
    // Besides preventing a second counter, this makes HasHit return false, so a counter has a
    // single hit.
    context.GetAttackCommand()->isCounteringAttack = true;
    const CommonFighterFigure* acting = context.GetActingFigure();
    auto* texts = Locator<IBattleTextManager>::Instance();
    if (texts && acting && acting->IsAlive()) texts->SpawnCounter(*acting->GetObject());
}

void State::PlaySkill() {
    const CommonFighterFigure* acting = context.GetActingFigure();
    attacker = acting ? acting->GetComponent<FighterEffect>() : nullptr;
    // Without a FighterEffect nothing would report the hits, so they are reported at once and the
    // context is still told of each one.
    if (!attacker) return ReportAllHits();
    attacker->onSkillAttack.Add(this, &State::OnSkillAttack);
    attacker->onSkillHit.Add(this, &State::OnSkillHit);
    const TurnData& attack = *context.GetAttackCommand();
    const bool isRanged = type == PerformRange;
    FighterEffect::Skill skill = {.id = AnimationNames::GetSkillEffectId(attack.attackAbilityId, isRanged),
                                  .hits = {}}; // replaces the default hit
    const auto addHit = [&](const HitData& hit) {
        skill.hits.push_back({.isMissed = !hit.shouldHit, .isCritical = hit.shouldCrit});
    };
    // With 3 hits and hitIndex 0, this adds hit 0 and the loop adds 1 and 2; a counter gets just
    // the current one.
    addHit(attack.GetCurrentHit());
    for (int i = attack.hitIndex + 1; HasHit(i); ++i) addHit(*attack.GetHitDataAt(i));
    if (const CommonFighterFigure* target = context.GetTargetFigure())
        skill.targets.emplace_back(target->GetComponent<FighterEffect>());
    attacker->PlaySkill(skill);
}

void State::PlaySupport() {
    const CommonFighterFigure& acting = *context.GetActingFigure();
    if (acting.GetFigure()) acting.GetFigure()->PlaySupportAnimation();
    FighterEffect* hub = acting.GetComponent<FighterEffect>();
    if (!hub) return WhenDone()();
    // WhenDone is called now, not when the effect ends, so that it remembers this state's number.
    hub->PlayBuff("cleanse", {this, [done = WhenDone()](BuffEffect*) { done(); }});
}

AttackStateType State::CheckForHit() {
    // ReportHit sets time back to 0, so the limit of 3.5 s applies to the wait for each hit, not
    // to the whole skill.
    if (!isDone && time > MaxPerformTime) {
        Log::Warning("The effect of {} reported no hit in time", context.GetAttackCommand()->attackAbilityId);
        ReportAllHits();
    }
    return isDone ? Attacking : type;
}

void State::OnSkillAttack(SkillEffect& effect, const std::string& animation) {
    FighterEffect* striker = effect.attacker;
    if (!striker) return;
    const IAnimationState& figure = striker->GetAnimationState();
    const std::vector<std::string> names = AnimationNames::GetAttackAnimations(animation);
    const auto known =
        std::ranges::find_if(names, [&](const std::string& name) { return figure.HasAnimation(name); });
    if (known != names.end()) PlayBlow(*striker, *known, effect.isFirst);
    if (effect.isFirst && !context.GetAttackCommand()->GetCurrentHit().shouldHit) ShowMiss();
}

void State::ShowMiss() {
    CommonFighterFigure* target = context.GetTargetFigure();
    if (!target || !target->IsAlive()) return;
    target->PerformEvade();
    AudioManager::Instance()->PlayBattleSfx(SoundNames::BattleEvade);
    if (auto* texts = Locator<IBattleTextManager>::Instance()) texts->SpawnMissed(*target->GetObject());
}

void State::OnSkillHit(SkillEffect& effect, const std::string& animation) {
    // A report after the last hit is ignored, so hitIndex can't pass the end.
    if (isDone) return;
    const CommonFighterFigure* target = context.GetTargetFigure();
    const HitData hit = context.GetAttackCommand()->GetCurrentHit();
    if (hit.shouldHit && target && target->IsAlive() && target->GetFigure())
        target->GetFigure()->PlayDefenseAnimation(hit.shouldCrit ? animation + "-crit" : animation);
    // If the first hit misses, this was shown when the attack began.
    if (!hit.shouldHit && !effect.isFirst) ShowMiss();
    ReportHit();
}

// The context is told before hitIndex moves on, while the attack still points to the hit in
// question. With 3 hits, hitIndex goes 0, 1, 2; the third call sets isDone and leaves it at 2.
void State::ReportHit() {
    context.TriggerHit();
    TurnData& attack = *context.GetAttackCommand();
    isDone = !HasHit(attack.hitIndex + 1);
    if (!isDone) ++attack.hitIndex;
    time = 0;
}

// Ends because each call of ReportHit either advances hitIndex or sets isDone.
void State::ReportAllHits() {
    while (!isDone) ReportHit();
}

bool State::HasHit(int index) const {
    const TurnData& attack = *context.GetAttackCommand();
    return !attack.isCounteringAttack && index < attack.GetHitTimes();
}

AttackStateType State::WalkBack() {
    if (time <= PauseTime) return MoveBackward;
    CommonFighterFigure* figure = context.GetAttackerFigure();
    // If the figure is missing or inactive, the state machine finishes without a walk and without
    // SendAllToIdle.
    if (!figure || !figure->GetObject()->IsActiveInTree()) return Finished;
    if (!isWalkingBack) {
        isWalkingBack = true;
        figure->MoveBackToSlot(WhenDone());
    }
    if (isDone) context.SendAllToIdle();
    // A walk that doesn't report its end is given up after 0.2 + 3 = 3.2 s, without SendAllToIdle.
    return isDone || time > PauseTime + MaxWalkTime ? Finished : MoveBackward;
}
