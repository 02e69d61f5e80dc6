/*
 * Plays a round that TryTakeRound has put into the context: PostInput, PreCasting and Casting
 * follow one another, then BloodmoonCurse if there are curse turns, else None. The first two
 * phases and the curse end by time alone, whereas Casting lasts until the list of turns is empty.
 * None of them overrides GetServerTimeout, so the server may be silent meanwhile.
 */
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/CardCastingController.h"
#include "battle/flow/phases/BattlePhase.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/RustBattleState.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Clock.h"

#include <algorithm>

using enum PlayerPhase;

namespace {

/// A phase of fixed length in game time, which replays can speed up.
class TimedPhase : public BattlePhase {
public:
    // Counts from the entry, not from construction. An override has to call this, or `end` keeps
    // its old value and IsOver can be true at once.
    void OnEnter() override { end = Clock::Time() + seconds; }

protected:
    TimedPhase(BattleContext& context, double seconds)
        : BattlePhase(context)
        , seconds(seconds) {}

    bool IsOver() const { return Clock::Time() >= end; }

private:
    const double seconds;
    double end = 0;
};

/// Gathers the cards that are played in this round.
class PostInputPhase final : public TimedPhase {
public:
    explicit PostInputPhase(BattleContext& context)
        : TimedPhase(context, 0.5) {}

    void OnEnter() override {
        TimedPhase::OnEnter();
        context.hasFinishedInput = true; // the time may have run out before the player was ready
        context.SyncPlayableCards();
        // Relies on TryTakeRound having set the turns before this phase is entered.
        context.cards.CollectFinalCards(*context.turns);
    }
    PlayerPhase OnUpdate() override { return IsOver() ? PreCasting : PostInput; }
};

// Shows both teams' card counts once, then waits. The active count is now what remains in the
// hand, unlike at the start of the round, when SyncingPhase uses GetActiveCardCount.
class PreCastingPhase final : public TimedPhase {
public:
    explicit PreCastingPhase(BattleContext& context)
        : TimedPhase(context, 0.5) {}

    void OnEnter() override {
        TimedPhase::OnEnter();
        for (const int team : {0, 1}) {
            const auto dispatch = [team](BattleEvent<TeamValueInfo> event, int value) {
                BattleEventBus::Dispatch(event, TeamValueInfo{.teamNo = team, .value = value});
            };
            dispatch(BattleEventId::OnUpdateActiveCardCount, battle.GetRemainingHandCount(team));
            dispatch(BattleEventId::OnUpdateSecretCardCount, battle.GetCards().GetDeckCount(team));
            dispatch(BattleEventId::OnUpdateDiscardCardCount, battle.GetCards().GetDiscardCount(team));
        }
    }
    PlayerPhase OnUpdate() override { return IsOver() ? Casting : PreCasting; }
};

/// Plays the turns, one card after another.
class CastingPhase final : public TimedPhase {
public:
    explicit CastingPhase(BattleContext& context)
        : TimedPhase(context, 0.1) {}

    void OnEnter() override {
        TimedPhase::OnEnter();
        // If this stayed true from an earlier round, Setup wouldn't be called again and the turns
        // would never be cleared.
        isCasting = false;
        const RustBattleState& state = *battle.CurrentBattleData();
        for (int i = 0; i < state.TotalFighters(); ++i) {
            const std::string id = state.GetFighterIndex(i)->id;
            // Replaces the 0 that SyncingPhase showed for each fighter at the start of the round.
            const int attack = battle.GetCards().GetPendingAttack(id);
            BattleEventBus::Dispatch(
                BattleEventId::OnSetCharacterTemporaryDamage,
                FighterTemporaryDamageInfo{{.fighterId = id, .val = attack, .isSync = true}});
        }
    }

    PlayerPhase OnUpdate() override {
        if (IsOver() && !isCasting) BeginCasting();
        // With three turns, this waits until OnCastingDone empties the list. With none but a curse
        // turn, it moves on to BloodmoonCurse in the first update, without waiting for the delay.
        if (!context.turns->empty()) return Casting;
        return context.curseTurns->empty() ? None : BloodmoonCurse;
    }

private:
    void BeginCasting() {
        isCasting = true;
        // Has to come before Setup, because the list is emptied when casting is done.
        if (!config.IsWatching() && !config.isPvE) ReportCards();
        context.casting.Setup(context.turns, {this, &CastingPhase::OnCastingDone});
    }
    // Empties the list but keeps the pointer, which OnUpdate still dereferences.
    void OnCastingDone() { context.turns->clear(); }

    void ReportCards() const {
        int index = 0;
        for (const auto& turn : *context.turns) {
            if (turn->isAbilityUsing && turn->resultTurn && turn->cardTrackingInfo) ReportCard(*turn, index);
            // Counts skipped turns too, so the index is the place in the round: if the second of
            // three isn't reported, the others get 0 and 2.
            ++index;
        }
    }
    void ReportCard(const TurnResult& turn, int index) const {
        using Stats = TurnResult::StatsChangeTrigger;
        // Returns the defender's new value from the first matching change, or nothing if the turn
        // didn't change this value.
        const auto findTargetsValue = [&](Stats::StatsId stats) -> std::optional<int> {
            const auto found = std::ranges::find_if(turn.statsChangeTriggers, [&](const Stats& one) {
                return one.vexoId == turn.defenderId && one.statsId == stats;
            });
            return found == turn.statsChangeTriggers.end() ? std::nullopt : std::optional(found->newValue);
        };
        AnalyticManager::AddTrackEvent(AnalyticsEvents::PlayCard(
            config.GetBattleHeader().uuid, std::atoi(turn.cardTrackingInfo->uniqueId.c_str()),
            turn.attackerId, turn.defenderId, battle.LastRoundIndex(), index,
            turn.resultTurn->attackAbilityId, turn.resultTurn->GetCurrentHit().shouldCrit,
            findTargetsValue(Stats::Hp), findTargetsValue(Stats::LastStandTurns)));
    }

    bool isCasting = false;
};

/// Shows the damage that all fighters take because the battle has lasted too long.
class BloodmoonCursePhase final : public TimedPhase {
public:
    explicit BloodmoonCursePhase(BattleContext& context)
        : TimedPhase(context, 3) {}

    void OnEnter() override {
        TimedPhase::OnEnter();
        BattleEventBus::Dispatch(BattleEventId::OnTriggerOverdueGameRush, *context.curseTurns);
    }
    PlayerPhase OnUpdate() override {
        if (!IsOver()) return BloodmoonCurse;
        // CastingPhase chooses the curse whenever this list isn't empty, so it is emptied on
        // leaving.
        context.curseTurns->clear();
        return None;
    }
};

} // namespace

std::unique_ptr<BattlePhase> BattlePhase::CreateTurnPhase(PlayerPhase phase, BattleContext& context) {
    if (phase == PostInput) return std::make_unique<PostInputPhase>(context);
    if (phase == PreCasting) return std::make_unique<PreCastingPhase>(context);
    if (phase == Casting) return std::make_unique<CastingPhase>(context);
    // Create passes only four phases here, so this one must be BloodmoonCurse. Another phase added
    // there needs its own branch above, or it would become a curse.
    return std::make_unique<BloodmoonCursePhase>(context);
}
