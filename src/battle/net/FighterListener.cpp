/*
 * Turns changes to fighters into entries of the battle's record, or into events when no turn is
 * there to hold them. HP, shield, last stand, overdue damage and curse countdowns arrive through
 * subscriptions made in the constructor; the buff and curse lists are subscribed in OnFullState.
 * Stats are recorded as the resulting value, not as the difference. HP changes without a turn
 * being filled complete the damage entries in curseTurns instead, which relies on the damage
 * arriving before the HP.
 */
#include "app/Main.h"
#include "app/Runner.h"
#include "battle/net/BattleListener.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"

#include <fmt/format.h>

namespace {

using StatsId = RoundRecord::StatsId;
using Buffs = ListState<BuffState>;
using Curses = ListState<CursedState>;

/// Tracks what happens to fighters: damage, shields, buffs and curses.
class FighterListener final : public BattleListener {
public:
    explicit FighterListener(BattleProgress& battle)
        : BattleListener(battle) {
        FighterState::OnUpdateHp({this, &FighterListener::OnHpChanged});
        FighterState::OnUpdateShield({this, &FighterListener::OnShieldChanged});
        FighterState::OnUpdateLastStandTurns({this, &FighterListener::OnLastStandTurnsChanged});
        CurrentEffectState::OnUpdateOverdueEffect({this, &FighterListener::OnOverdueEffectChanged});
        CursedState::OnUpdateTurnLefts({this, &FighterListener::OnCurseTurnsLeftChanged});
        CursedState::OnUpdateIsDeleted({this, &FighterListener::OnCurseDeletedChanged});
    }

    void OnFullState(const BattleState& state) override {
        if (state.Buffs) {
            // Buffs that are already in the full state get their bearer listeners here; those that
            // come later get them in OnBuffAdded.
            for (const auto& buff : NonNull(state.Buffs)) ListenToBearers(*buff);
            state.Buffs->OnAdd({this, &FighterListener::OnBuffAdded});
            state.Buffs->OnRemove({this, &FighterListener::OnBuffRemoved});
        }
        if (state.CurrentCursed) state.CurrentCursed->OnAdd({this, &FighterListener::OnCurseAdded});
    }

private:
    void OnShieldChanged(int shield, int, const FighterState& fighter) {
        const std::string id = std::to_string(fighter.FighterId);
        Main::Log(LogChannel::BattleState, "[{0}] OnUpdateArmor[{1}] = {2}", record.phase, id, shield);
        // Within a turn, the new shield is stored to be shown with that turn. Outside of one, it
        // goes out immediately.
        if (record.IsRecordingTurn()) {
            record.AddStats(id, StatsId::Armor, shield);
        } else {
            events.onUpdateArmor(id, shield);
        }
    }
    void OnLastStandTurnsChanged(int turns, int, const FighterState& fighter) {
        const std::string id = std::to_string(fighter.FighterId);
        Main::Log(LogChannel::BattleState, "[{0}] OnUpdateLastStandTurns[{1}] = {2}", record.phase, id,
                  turns);
        record.AddStats(id, StatsId::LastStandTurns, turns);
    }
    void OnHpChanged(int hp, int before, const FighterState& fighter) {
        // Null when no turn is being filled; the change then belongs to the rush.
        const TurnResult* turn = record.GetFillingTurn();
        if (!turn) return RecordRushHp(hp, fighter);
        const std::string id = std::to_string(fighter.FighterId);
        Main::Log(LogChannel::BattleState, "[{0}] hitIndex:{1} OnUpdateHp[{2}] {3} => {4}", record.phase,
                  turn->resultTurn->hitIndex, id, before, hp);
        // Attacks show their damage themselves; all other changes need a text.
        const auto& effect = progress.battle->state->CurrentEffect;
        // Computed in 64 bits, so neither the subtraction nor std::abs can overflow. From 100 to
        // 70 HP gives -30.
        const std::int64_t change = std::int64_t{hp} - before;
        // An effect counts as the cause if it names a buff or a card; -1 stands for none. With
        // both at -1, or without an effect, the HP are recorded but no text is.
        const bool isByEffect = effect && (effect->BuffId != -1 || effect->CardUniqueId != -1);
        if (change != 0 && isByEffect) {
            // The text shows the absolute amount, so only the color tells gains from losses: 100
            // to 70 gives "30" in #AA40E3, 70 to 85 gives "15" in #6CC000.
            const char* color = change > 0 ? "#6CC000" : "#AA40E3";
            constexpr const char* noAbility = "";
            record.AddText(id, noAbility, fmt::format("<color={}>{}</color>", color, std::abs(change)));
        }
        record.AddStats(id, StatsId::Hp, hp);
    }
    /// The rush sends its damage first, then the HP that are left.
    void RecordRushHp(int hp, const FighterState& fighter) {
        // Completes the entry that OnOverdueEffectChanged added last. Damage of 12 adds an entry
        // with only the damage; when the HP then change to 38, this fills in the target and newHp
        // = 38. Without an entry there is nothing to complete, and the change is ignored. A
        // further HP change before the next damage overwrites the same entry.
        if (record.curseTurns->empty()) return;
        DamageInfo& info = record.curseTurns->back();
        info.targetId = fighter.FighterId;
        info.newHp = hp;
        info.newLastStandTurns = fighter.LastStandTurns;
    }
    void OnOverdueEffectChanged(int damage, int, const CurrentEffectState&) {
        // Only positive damage opens an entry, so a reset to 0 doesn't leave an empty one that
        // would catch the next HP change.
        if (damage > 0) record.curseTurns->push_back({.damage = damage});
    }

    void OnBuffAdded(const std::shared_ptr<BuffState>& buff, int, const Buffs&) {
        RecordBuff(*buff, RustBattleState::BuffStackValue(*buff));
        ListenToBearers(*buff);
    }
    void OnBuffRemoved(const std::shared_ptr<BuffState>& buff, int, const Buffs&) {
        // A removed entry can be null and then has no stack to subtract.
        if (buff) RecordBuff(*buff, -RustBattleState::BuffStackValue(*buff));
    }
    void RecordBuff(const BuffState& buff, int change) {
        if (!buff.CompressedFighterIds) return;
        for (const int compressedId : *buff.CompressedFighterIds) RecordBuff(buff, change, compressedId);
    }
    // Records the buff's new stack for one bearer. The overload above calls it for each bearer
    // when a whole buff comes or goes, and ListenToBearers when a single bearer is removed.
    void RecordBuff(const BuffState& buff, int change, int compressedFighterId) {
        const int fighter = progress.GetFighterId(compressedFighterId);
        // An id of 0 means that no fighter was found, so there is nobody to record the stack for.
        if (fighter == 0) return;
        // The callbacks run before the state changes, so the stack read here is still the old one
        // and the change is added by hand. With a stack of 3, removing a buff worth 2 records 3 +
        // (-2) = 1.
        const int stack = progress.battle->GetFighterBuffStack(fighter, buff.Id) + change;
        Main::Log(LogChannel::BattleState, "OnUpdateBuffs {0} {1} buffStack={2}", buff.Id, fighter, stack);
        // StatsId::Buff doesn't say which buff is meant, so the id is packed into the value
        // together with the stack.
        record.AddStats(std::to_string(fighter), StatsId::Buff, RustBattleState::PackBuff(buff.Id, stack));
    }
    // Covers a bearer that loses the buff while the buff itself stays in the list, which
    // OnBuffRemoved wouldn't report.
    void ListenToBearers(const BuffState& buff) {
        if (!buff.CompressedFighterIds) return;
        // The reference stays valid: the callback is stored in the list, and `buff` owns the list.
        const auto onBearerRemoved = [this, &buff](int compressedFighterId, int, const auto&) {
            RecordBuff(buff, -RustBattleState::BuffStackValue(buff), compressedFighterId);
        };
        buff.CompressedFighterIds->OnRemove({this, onBearerRemoved});
    }

    void OnCurseAdded(const std::shared_ptr<CursedState>& curse, int, const Curses&) {
        Main::Log("CursedState.OnAdd FighterIndex.{0} CursedType.{1} TurnLefts.{2}", curse->FighterIndex,
                  curse->CursedType, curse->TurnLefts);
        NotifyCurses();
    }
    void OnCurseTurnsLeftChanged(int turns, int before, const CursedState& curse) {
        Main::Log("CursedState.OnUpdateTurnLefts FighterIndex.{0} CursedType.{1} TurnLefts.{2} newValue.{3} "
                  "oldValue.{4}. pendingTurnsInRound.{5}",
                  curse.FighterIndex, curse.CursedType, curse.TurnLefts, turns, before, record.turns->size());
        // Passes on the new value from the callback, because the curse may still hold the old one.
        OnCurseChanged(curse, turns);
    }
    void OnCurseDeletedChanged(bool isDeleted, bool, const CursedState& curse) {
        Main::Log("CursedState.OnUpdateIsDeleted FighterIndex.{0} CursedType.{1} TurnLefts.{2}. "
                  "pendingTurnsInRound.{3}",
                  curse.FighterIndex, curse.CursedType, curse.TurnLefts, record.turns->size());
        // A deleted curse is reported as having 0 turns left, whatever its own count says: with 3
        // left, deletion gives 0. If the flag is cleared, its own count applies again.
        OnCurseChanged(curse, isDeleted ? 0 : curse.TurnLefts);
    }
    void OnCurseChanged(const CursedState& curse, int turnsLeft) {
        // Checks for any turns in the list, not IsRecordingTurn as for shields, so a change still
        // joins the turns when they are waiting in the list.
        const bool arePlayingCards = !record.turns->empty();
        if (arePlayingCards) { // the change is shown together with the card that causes it
            record.AddAction(SyncAction::CursedStatus{
                std::to_string(progress.GetFighterId(curse.FighterIndex)), curse.CursedType, turnsLeft});
        } else {
            NotifyCurses();
        }
    }
    /// Delayed until the change has been made, because the handler reads the state.
    void NotifyCurses() {
        Runner::RunAction(0.01, {this, [this] { events.onCurseUpdated(); }});
    }
};

} // namespace

// The listener subscribes to the state types on construction, but hears of added buffs and curses
// only after OnFullState.
std::unique_ptr<BattleListener> BattleListener::CreateForFighters(BattleProgress& progress) {
    return std::make_unique<FighterListener>(progress);
}
