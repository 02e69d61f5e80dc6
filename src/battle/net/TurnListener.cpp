/*
 * Turns changes of the battle state into a list of recorded turns. A new card order fills the
 * list, a change of the turn's card id begins one of these turns, and later changes of the turn's
 * fields fill in its attack. The handlers share `record`, whose phase goes from preparation to
 * attacking and, if counter damage arrives, to countering. Handlers of single fields do nothing
 * while no turn is being filled, so the card id has to come before the values that belong to it.
 */
#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleListener.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/cards/BattleCardInfo.h"
#include "models/battle/BattleWords.h"

namespace {

using Numbers = std::shared_ptr<ListState<int>>;

// Searches the first player's picks, then the second's. Null makes OnTurnCardChanged ignore the
// id.
std::shared_ptr<CardState> FindPick(const RoundState& round, int uniqueId) {
    for (const auto& picks : {round.FirstPlayerCards, round.SecondPlayerCards}) {
        for (const auto& card : NonNull(picks)) {
            if (card->UniqueId == uniqueId) return card;
        }
    }
    return nullptr;
}

/// Records who plays which card against whom, and the result of each hit. The server first sends the order of
/// all cards, then one turn after another.
class TurnListener final : public BattleListener {
public:
    // Listeners of fields are kept per class of state, not per object, so they can be added before
    // any state exists and still work after a round or turn is replaced.
    explicit TurnListener(BattleProgress& battle)
        : BattleListener(battle) {
        BattleState::OnUpdateRound({this, &TurnListener::OnRoundReplaced});
        RoundState::OnUpdateCardOrder({this, &TurnListener::OnCardOrderChanged});
        // A turn that is replaced as a whole is read without notifying the listeners of its
        // fields, so the phase has to be reset here too.
        BattleState::OnUpdateTurn({this, [this] { record.phase = TurnPhase::Preparation; }});
        TurnState::OnUpdateUniqueId({this, &TurnListener::OnTurnCardChanged});

        ListenDuringTurn(&TurnState::OnUpdateAttackerCompressedFighterId, &TurnListener::SetAttacker);
        ListenDuringTurn(&TurnState::OnUpdateDefenderCompressedFighterId, &TurnListener::SetDefender);
        ListenDuringTurn(&TurnState::OnUpdateHitTimes, &TurnListener::SetHitTimes);
        ListenDuringTurn(&TurnState::OnUpdateShouldHit, &TurnListener::BeginHit);
        ListenDuringTurn(&TurnState::OnUpdateHitDamage, &TurnListener::SetHitDamage);
        ListenDuringTurn(&TurnState::OnUpdateShouldCrit, &TurnListener::SetShouldCrit);
        ListenDuringTurn(&TurnState::OnUpdateShouldCounter, &TurnListener::SetShouldCounter);
        ListenDuringTurn(&TurnState::OnUpdateCounterDamage, &TurnListener::SetCounterDamage);
    }

private:
    /// Passes on changes of a field of the turn, but only while a turn is being recorded.
    template <class T>
    void ListenDuringTurn(std::size_t (*addListener)(TurnState::Listener<T>),
                          void (TurnListener::*handler)(TurnResult&, T)) {
        // The new value is passed on as an argument because listeners run before the change, when
        // the state still has the old one.
        addListener({this, [this, handler](const T& value, const T&, const TurnState&) {
                         if (TurnResult* turn = record.GetFillingTurn()) (this->*handler)(*turn, value);
                     }});
    }

    void SetAttacker(TurnResult& turn, int compressedId) {
        turn.attackerId = std::to_string(progress.GetFighterId(compressedId));
        turn.isAbilityUsing = true;
    }
    void SetDefender(TurnResult& turn, int compressedId) {
        Main::LogWarning("OnUpdateDefender {0}", compressedId);
        const int id = progress.GetFighterId(compressedId);
        // Id 0 stands for no fighter, which commands express as an empty id.
        turn.defenderId = id != 0 ? std::to_string(id) : "";
        turn.resultTurn->defenderId = turn.defenderId;
        turn.isAttack = true;
        // The defender ends the preparation. Support cards have none, so OnTurnCardChanged sets
        // this phase for them.
        record.phase = TurnPhase::Attacking;
    }
    void SetHitTimes(TurnResult& turn, int times) {
        turn.resultTurn->SetHitTimes(times);
        // BeginHit moves to the next hit before it writes, so several hits have to start one
        // before the first. A single hit stays at index 0.
        if (times > 1) turn.resultTurn->hitIndex = -1;
    }
    /// Starts the next hit if there are several: this is the first value that the server sends for each.
    void BeginHit(TurnResult& turn, bool shouldHit) {
        TurnData& attack = *turn.resultTurn;
        // With 3 hits the index goes from -1 to 0, 1 and 2, and a further call stays at 2. With
        // one hit it doesn't move, so the value goes to hit 0.
        if (attack.GetHitTimes() > 1 && attack.hitIndex + 1 < attack.GetHitTimes()) attack.hitIndex++;
        Main::Log(LogChannel::BattleState, "[{0}] hitIndex:{1} OnUpdateShouldHit[{2}]", record.phase,
                  attack.hitIndex, shouldHit);
        if (HitData* hit = attack.GetHitDataAt(attack.hitIndex)) hit->shouldHit = shouldHit;
    }
    void SetHitDamage(TurnResult& turn, int damage) {
        TurnData& attack = *turn.resultTurn;
        Main::Log(LogChannel::BattleState, "[{0}] hitIndex:{1} OnUpdateHitDamage[{2}]", record.phase,
                  attack.hitIndex, damage);
        // The damage belongs to the hit that BeginHit chose last. While the index is still -1
        // there is no such hit, and the value is dropped.
        if (HitData* hit = attack.GetHitDataAt(attack.hitIndex)) hit->hitDamage = damage;
    }
    void SetShouldCrit(TurnResult& turn, bool shouldCrit) {
        HitData* hit = turn.resultTurn->GetHitDataAt(turn.resultTurn->hitIndex);
        if (!hit) return;
        hit->shouldCrit = shouldCrit;
        // This is set for hits that aren't critical too, replacing the default of 0.
        hit->critMultiplier = 1;
    }
    void SetShouldCounter(TurnResult& turn, bool shouldCounter) {
        turn.resultTurn->shouldCounter = shouldCounter;
    }
    void SetCounterDamage(TurnResult& turn, int damage) {
        turn.resultTurn->counterDamage = damage;
        // The counter damage starts this phase; the shouldCounter flag alone doesn't.
        record.phase = TurnPhase::Countering;
    }

    void OnCardOrderChanged(const Numbers& order, const Numbers&, const RoundState&) {
        // Turns left over from the round before are logged and then dropped, so that they don't
        // mix with the new order.
        if (!record.turns->empty()) Main::TrackingLog("Exception.pendingTurnsInRound.invalid");
        record.ClearTurns();
        for (const int uniqueId : *order) {
            // Ids without a known card get no turn and aren't counted as played.
            if (const auto card = BattleCards::Find(std::to_string(uniqueId))) {
                progress.cards.CountPlayed(card->team);
                record.AddTurn(card);
            }
        }
        // A round in which nobody played a card still gets a turn.
        if (order->Count() == 0) record.AddEmptyTurn();
    }

    void OnTurnCardChanged(int uniqueId, int, const TurnState&) {
        const BattleState& state = *progress.battle->state;
        const auto pick = state.Round ? FindPick(*state.Round, uniqueId) : nullptr;
        if (!pick) return;
        // This has to be asked before BeginTurn, which changes the answer.
        const bool isFirstTurn = !record.HasBegun();
        TurnResult* turn = record.BeginTurn(std::to_string(uniqueId));
        if (!turn) {
            Main::LogWarning(LogChannel::BattleState, "Invalid card order {0} while {1}", uniqueId,
                             record.turns->size());
            return;
        }
        // Replays show the curses before the first turn.
        if (isFirstTurn && state.CurrentCursed) events.onReplayCurseUpdated();
        // Clears the phase that the previous turn ended with. It has to come before the check of
        // the card type, which may move on to attacking at once.
        record.phase = TurnPhase::Preparation;
        Main::Log(LogChannel::BattleState, "OnUpdateAttacker {0}", uniqueId);
        TurnData& attack = *turn->resultTurn;
        // Card types use the numbers of TurnAttackType: 0 is melee, 1 is range and 2 is support.
        // Other numbers leave the attack at its default, melee.
        if (pick->CardType == static_cast<int>(TurnAttackType::Support)) {
            attack.attackAbilityType = TurnAttackType::Support;
            record.phase = TurnPhase::Attacking; // support attacks nobody, so there won't be a defender
        } else if (pick->CardType == static_cast<int>(TurnAttackType::Range)) {
            attack.attackAbilityType = TurnAttackType::Range;
        }
    }

    void OnRoundReplaced(const std::shared_ptr<RoundState>& round, const std::shared_ptr<RoundState>&,
                         const BattleState&) {
        // Unlike the listeners of fields, this one belongs to a single list object, so it has to
        // be added again for each new round.
        if (round->TriggeredEffects)
            round->TriggeredEffects->OnAdd({this, &TurnListener::OnRoundEffectAdded});
    }

    /// Records a card's text, which will appear above the card's target: either its owner, or the other
    /// fighter in this attack.
    void OnRoundEffectAdded(int uniqueId, int, const ListState<int>&) {
        const auto& turn = progress.battle->state->Turn;
        const auto card = BattleCards::Find(std::to_string(uniqueId));
        // An effect that is triggered outside a recorded turn has no attack to be shown with.
        if (!record.IsRecordingTurn() || !turn || !card) return;
        Main::Log(LogChannel::BattleState, "TriggeredEffects Add {0}", card->cardSprite);

        const std::string attacker = std::to_string(progress.GetFighterId(turn->AttackerCompressedFighterId));
        const std::string defender = std::to_string(progress.GetFighterId(turn->DefenderCompressedFighterId));
        const std::string& owner = card->vexoId;
        // If the card's owner isn't part of this attack, the text stays above the owner, even if
        // the card targets an enemy.
        std::string enemy = owner;
        if (owner == attacker) {
            enemy = defender;
        } else if (owner == defender) {
            enemy = attacker;
        }
        auto* abilities = Locator<AbilityCardInfoDictionary>::Instance();
        const auto* ability = abilities->GetCardInfo(card->cardSprite);
        // If A attacks B and B's card targets the enemy, the text appears above A. Cards without
        // an entry in the dictionary show it above their owner.
        const std::string& target = ability && ability->isTargetEnemy ? enemy : owner;
        record.AddText(target, card->cardSprite, card->cardSymbol);
        // This card has a second text above the attacker, which is stored as another card's.
        if (card->cardSprite != "bug-horn-04") return;
        if (const auto* more = abilities->GetCardInfo("bug-horn-12")) {
            // This goes to the attacker even if the card's owner is the defender.
            record.AddText(attacker, more->abilityId, more->iconId);
        }
    }
};

} // namespace

// TurnListener is local to this file, so other code creates it through this function and knows it
// only as a BattleListener.
std::unique_ptr<BattleListener> BattleListener::CreateForTurns(BattleProgress& progress) {
    return std::make_unique<TurnListener>(progress);
}
