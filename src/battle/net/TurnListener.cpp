#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleListener.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/cards/BattleCardInfo.h"
#include "models/battle/BattleWords.h"

#include <functional>

namespace {

using Numbers = std::shared_ptr<ListState<int>>;

std::shared_ptr<CardState> FindPick(const RoundState& round, int uniqueId) {
    for (const auto& picks : {round.FirstPlayerCards, round.SecondPlayerCards}) {
        for (const auto& card : NonNull(picks)) {
            if (card->UniqueId == uniqueId) return card;
        }
    }
    return nullptr;
}

/// Which cards are played, against whom, and what comes of each hit. The server tells the order of all cards
/// first, then turn after turn.
class TurnListener final : public BattleListener {
public:
    explicit TurnListener(BattleProgress& battle)
        : BattleListener(battle) {
        BattleState::OnUpdateRound({this, &TurnListener::OnRoundReplaced});
        RoundState::OnUpdateCardOrder({this, &TurnListener::OnCardOrderChanged});
        BattleState::OnUpdateTurn({this, [this] { record.phase = TurnPhase::Preparation; }});
        TurnState::OnUpdateUniqueId({this, &TurnListener::OnTurnCardChanged});

        Fill(&TurnState::OnUpdateAttackerCompressedFighterId, [this](TurnResult& turn, int attacker) {
            turn.attackerId = std::to_string(progress.GetFighterId(attacker));
            turn.isAbilityUsing = true;
        });
        Fill(&TurnState::OnUpdateDefenderCompressedFighterId, [this](TurnResult& turn, int defender) {
            Main::LogWarning("OnUpdateDefender {0}", defender);
            const int id = progress.GetFighterId(defender);
            turn.resultTurn->defenderId = turn.defenderId = id ? std::to_string(id) : "";
            turn.isAttack = true;
            record.phase = TurnPhase::Attacking;
        });
        Fill(&TurnState::OnUpdateHitTimes, [](TurnResult& turn, int times) {
            turn.resultTurn->SetHitTimes(times);
            if (times > 1) turn.resultTurn->hitIndex = -1;
        });
        // Begins a hit, when there are several.
        Fill(&TurnState::OnUpdateShouldHit, [this](TurnResult& turn, bool shouldHit) {
            TurnData& attack = *turn.resultTurn;
            if (attack.GetHitTimes() > 1 && attack.hitIndex + 1 < attack.GetHitTimes()) attack.hitIndex++;
            Main::Log(LogChannel::BattleState, "[{0}] hitIndex:{1} OnUpdateShouldHit[{2}]", record.phase,
                      attack.hitIndex, shouldHit);
            if (HitData* hit = attack.GetHitDataAt(attack.hitIndex)) hit->shouldHit = shouldHit;
        });
        Fill(&TurnState::OnUpdateHitDamage, [this](TurnResult& turn, int damage) {
            TurnData& attack = *turn.resultTurn;
            Main::Log(LogChannel::BattleState, "[{0}] hitIndex:{1} OnUpdateHitDamage[{2}]", record.phase,
                      attack.hitIndex, damage);
            if (HitData* hit = attack.GetHitDataAt(attack.hitIndex)) hit->hitDamage = damage;
        });
        Fill(&TurnState::OnUpdateShouldCrit, [](TurnResult& turn, bool shouldCrit) {
            TurnData& attack = *turn.resultTurn;
            if (HitData* hit = attack.GetHitDataAt(attack.hitIndex)) {
                hit->shouldCrit = shouldCrit;
                hit->critMultiplier = 1;
            }
        });
        Fill(&TurnState::OnUpdateShouldCounter,
             [](TurnResult& turn, bool shouldCounter) { turn.resultTurn->shouldCounter = shouldCounter; });
        Fill(&TurnState::OnUpdateCounterDamage, [this](TurnResult& turn, int damage) {
            turn.resultTurn->counterDamage = damage;
            record.phase = TurnPhase::Countering;
        });
    }

private:
    /// Hears of a field of the turn while a card has its turn.
    template <class T>
    void Fill(std::size_t (*onUpdate)(TurnState::Listener<T>),
              std::type_identity_t<std::function<void(TurnResult&, T)>> fill) {
        onUpdate({this, [this, fill = std::move(fill)](const T& value, const T&, const TurnState&) {
                      if (TurnResult* turn = record.GetFillingTurn()) fill(*turn, value);
                  }});
    }

    void OnCardOrderChanged(const Numbers& order, const Numbers&, const RoundState&) {
        if (!record.turns->empty()) Main::TrackingLog("Exception.pendingTurnsInRound.invalid");
        record.ClearTurns();
        for (const int uniqueId : *order) {
            if (const auto card = BattleCards::Find(std::to_string(uniqueId))) {
                progress.cards.played[card->team != 0]++;
                record.AddTurn(card);
            }
        }
        if (order->Count() == 0) record.AddEmptyTurn();
    }

    void OnTurnCardChanged(int uniqueId, int, const TurnState&) {
        const BattleState& state = *progress.battle->state;
        const auto pick = state.Round ? FindPick(*state.Round, uniqueId) : nullptr;
        if (!pick) return;
        const bool isFirst = !record.HasBegun();
        TurnResult* turn = record.BeginTurn(std::to_string(uniqueId));
        if (!turn) {
            Main::LogWarning(LogChannel::BattleState, "Invalid card order {0} while {1}", uniqueId,
                             record.turns->size());
            return;
        }
        if (isFirst && state.CurrentCursed) events.onReplayCurseUpdated();
        record.phase = TurnPhase::Preparation;
        Main::Log(LogChannel::BattleState, "OnUpdateAttacker {0}", uniqueId);
        TurnData& attack = *turn->resultTurn;
        if (pick->CardType == static_cast<int>(TurnAttackType::Support)) {
            attack.attackAbilityType = TurnAttackType::Support;
            record.phase = TurnPhase::Attacking; // there is nobody to attack
        } else if (pick->CardType == static_cast<int>(TurnAttackType::Range)) {
            attack.attackAbilityType = TurnAttackType::Range;
        }
    }

    void OnRoundReplaced(const std::shared_ptr<RoundState>& round, const std::shared_ptr<RoundState>&,
                         const BattleState&) {
        if (round->TriggeredEffects)
            round->TriggeredEffects->OnAdd({this, &TurnListener::OnRoundEffectAdded});
    }

    /// The text of a card rises from whom it does something to: its owner, or the other in this attack.
    void OnRoundEffectAdded(int uniqueId, int, const ListState<int>&) {
        const auto& turn = progress.battle->state->Turn;
        const auto card = BattleCards::Find(std::to_string(uniqueId));
        if (!record.GetFillingTurn() || !turn || !card) return;
        Main::Log(LogChannel::BattleState, "TriggeredEffects Add {0}", card->cardSprite);

        const std::string attacker = std::to_string(progress.GetFighterId(turn->AttackerCompressedFighterId));
        const std::string defender = std::to_string(progress.GetFighterId(turn->DefenderCompressedFighterId));
        const std::string& owner = card->vexoId;
        const std::string& other = owner == attacker ? defender : owner == defender ? attacker : owner;
        auto* abilities = Locator<AbilityCardInfoDictionary>::Instance();
        const auto* ability = abilities->GetCardInfo(card->cardSprite);
        record.AddText(ability && ability->isTargetEnemy ? other : owner, card->cardSprite, card->cardSymbol);
        if (card->cardSprite != "bug-horn-04") return;
        if (const auto* more = abilities->GetCardInfo("bug-horn-12")) {
            record.AddText(attacker, more->abilityId, more->iconId);
        }
    }
};

} // namespace

std::unique_ptr<BattleListener> BattleListener::ToTurns(BattleProgress& progress) {
    return std::make_unique<TurnListener>(progress);
}
