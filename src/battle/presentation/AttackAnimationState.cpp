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
constexpr float MostWalking = 3;
constexpr float MostPerforming = 3.5f;
constexpr float Pause = 0.2f;        ///< between two attacks, and before the way home
constexpr float CounterDelay = 0.3f; ///< in which one sees the blow, and that there will be another
/// Creatures strike 0.3 s after their attack began, but the hits of a skill follow one another faster. So a
/// later blow waits this long, while the one before strikes, and leaves out as much of its beginning.
constexpr float LaterBlowStart = 0.18f;

} // namespace

using enum AttackStateType;
using State = AttackAnimationState;

const State::Rule State::rules[] = {
    {Idle, [](State& s) { s.context.Clear(); },
     [](State& s) {
         return s.context.GetAttackCommand() ? StartAttack : s.context.GetComboCommand() ? NextAttack : Idle;
     }},
    {StartAttack, nullptr, [](State& s) { return s.ChooseAct(); }},
    {MeleeForward, [](State& s) { s.WalkToTarget(); },
     [](State& s) { return s.isDone || s.time > MostWalking ? PerformMelee : MeleeForward; }},
    {PerformMelee, [](State& s) { s.PlaySkill(false); }, [](State& s) { return s.AwaitHit(); }},
    {PerformRange, [](State& s) { s.PlaySkill(true); }, [](State& s) { return s.AwaitHit(); }},
    {PerformSupport, [](State& s) { s.PlaySupport(); },
     [](State& s) { return s.isDone || s.time > MostPerforming ? Attacking : PerformSupport; }},
    {Attacking, nullptr,
     [](State& s) {
         const TurnData& attack = *s.context.GetAttackCommand();
         return attack.shouldCounter && !attack.isCounteringAttack ? StartCounter : EndAttack;
     }},
    {EndAttack, nullptr, [](State& s) { return s.context.GetComboCommand() ? NextAttack : MoveBackward; }},
    {StartCounter, [](State& s) { s.BeginCounter(); },
     [](State& s) { return s.time < CounterDelay ? StartCounter : StartAttack; }},
    {NextAttack, [](State& s) { s.context.TakeNextAttack(); },
     [](State& s) {
         return !s.context.GetAttackCommand() ? MoveBackward : s.time < Pause ? NextAttack : StartAttack;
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
    if (attacker) {
        attacker->onSkillAttack.Remove(this, &State::OnSkillAttack);
        attacker->onSkillHit.Remove(this, &State::OnSkillHit);
        attacker = nullptr;
    }
    type = next;
    ++entries;
    time = 0;
    isDone = isWalkingBack = false;
    if (const auto onEnter = GetRule().onEnter) onEnter(*this);
}

Callback<> State::WhenDone() {
    return {this, [this, entry = entries] { isDone |= entry == entries; }};
}

AttackStateType State::ChooseAct() const {
    const CommonFighterFigure* acting = context.GetActingFigure();
    const CommonFighterFigure* target = context.GetTargetFigure();
    const TurnAttackType attack = context.GetActingAttackType();
    const bool canBeShown =
        acting && acting->IsAlive() && (target ? target->IsAlive() : attack == TurnAttackType::Support);
    if (!canBeShown) return EndAttack;
    switch (attack) {
    case TurnAttackType::Range:
        return PerformRange;
    case TurnAttackType::Support:
        return PerformSupport;
    default:
        return IsAtTarget() ? PerformMelee : MeleeForward;
    }
}

bool State::IsAtTarget() const {
    const auto& combo = context.GetComboCommand();
    if (!combo) return false;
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
    context.GetAttackCommand()->isCounteringAttack = true;
    const CommonFighterFigure* acting = context.GetActingFigure();
    auto* texts = Locator<IBattleTextManager>::Instance();
    if (texts && acting && acting->IsAlive()) texts->SpawnCounter(*acting->GetObject());
}

void State::PlaySkill(bool isRanged) {
    const CommonFighterFigure* acting = context.GetActingFigure();
    attacker = acting ? acting->GetComponent<FighterEffect>() : nullptr;
    if (!attacker) return ReportAllHits();
    attacker->onSkillAttack.Add(this, &State::OnSkillAttack);
    attacker->onSkillHit.Add(this, &State::OnSkillHit);
    const TurnData& attack = *context.GetAttackCommand();
    FighterEffect::Skill skill = {.id = AnimationNames::GetSkillEffectId(attack.attackAbilityId, isRanged),
                                  .hits = {}};
    const auto add = [&](const HitData& hit) { skill.hits.push_back({!hit.shouldHit, hit.shouldCrit}); };
    add(attack.GetCurrentHit());
    for (int i = attack.hitIndex + 1; HasHit(i); ++i) add(*attack.GetHitDataAt(i));
    if (const CommonFighterFigure* target = context.GetTargetFigure())
        skill.targets.emplace_back(target->GetComponent<FighterEffect>());
    attacker->PlaySkill(skill);
}

void State::PlaySupport() {
    const CommonFighterFigure& acting = *context.GetActingFigure();
    if (acting.GetFigure()) acting.GetFigure()->PlaySupportAnimation();
    FighterEffect* hub = acting.GetComponent<FighterEffect>();
    if (!hub) return WhenDone()();
    hub->PlayBuff("cleanse", {this, [done = WhenDone()](BuffEffect*) { done(); }});
}

AttackStateType State::AwaitHit() {
    if (!isDone && time > MostPerforming) {
        Log::Warning("Nothing shows the hit of {}", context.GetAttackCommand()->attackAbilityId);
        ReportAllHits();
    }
    return isDone ? Attacking : type;
}

void State::OnSkillAttack(SkillEffect& effect, const std::string& animation) {
    FighterEffect* striker = effect.attacker;
    if (!striker) return;
    const IAnimationState& figure = striker->GetAnimationState();
    for (const std::string& name : AnimationNames::GetAttackAnimations(animation)) {
        if (!figure.HasAnimation(name)) continue;
        const auto strike = [striker, name](float start) {
            striker->GetAnimationState().SetAnimation(0, name, false, start);
        };
        if (effect.isFirst) {
            strike(0);
        } else {
            Later::Call(LaterBlowStart, {striker, [strike] { strike(LaterBlowStart); }});
        }
        break;
    }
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
    if (isDone) return;
    const CommonFighterFigure* target = context.GetTargetFigure();
    const HitData hit = context.GetAttackCommand()->GetCurrentHit();
    if (hit.shouldHit && target && target->IsAlive() && target->GetFigure())
        target->GetFigure()->PlayDefenseAnimation(hit.shouldCrit ? animation + "-crit" : animation);
    if (!hit.shouldHit && !effect.isFirst) ShowMiss(); // the first one's was seen when it began
    ReportHit();
}

void State::ReportHit() {
    context.TriggerHit();
    TurnData& attack = *context.GetAttackCommand();
    isDone = !HasHit(attack.hitIndex + 1);
    if (!isDone) ++attack.hitIndex;
    time = 0;
}

void State::ReportAllHits() {
    while (!isDone) ReportHit();
}

bool State::HasHit(int index) const {
    const TurnData& attack = *context.GetAttackCommand();
    return !attack.isCounteringAttack && index < attack.GetHitTimes();
}

AttackStateType State::WalkBack() {
    if (time <= Pause) return MoveBackward;
    CommonFighterFigure* figure = context.GetAttackerFigure();
    if (!figure || !figure->GetObject()->IsActiveInTree()) return Finished;
    if (!std::exchange(isWalkingBack, true)) figure->MoveBackToSlot(WhenDone());
    if (isDone) context.SendAllToIdle();
    return isDone || time > Pause + MostWalking ? Finished : MoveBackward;
}
