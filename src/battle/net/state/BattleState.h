#pragma once

#include "battle/net/state/ListState.h"
#include "battle/net/state/StateNode.h"

// The state of a battle as the server keeps it, and nothing that this client decided. In battle fighters go
// by short numbers, their compressed ids; 0 is nobody.

struct CardState final : StateNode<CardState> {
    STATE_FIELD(0, int, CardId);   ///< What it is and whose; BattleCardInfo reads it.
    STATE_FIELD(1, int, CardType); ///< A TurnAttackType.
    STATE_FIELD(2, int, Attack);
    STATE_FIELD(3, int, Defense);
    STATE_FIELD(4, int, UniqueId); ///< Among all cards of the battle.
    STATE_FIELD(9, int, Energy);
    STATE_FIELD(10, bool, Disabled);
};

struct StatsState final : StateNode<StatsState> {
    STATE_FIELD(0, int, Hp);
    STATE_FIELD(1, int, Speed);
    STATE_FIELD(2, int, Skill);
    STATE_FIELD(3, int, Morale);
};

struct FighterState final : StateNode<FighterState> {
    STATE_FIELD(0, int, FighterId); ///< The creature's own id.
    STATE_FIELD(1, int, TeamId);    ///< 0 or 1.
    STATE_FIELD(2, int, Position);
    STATE_FIELD(3, int, Hp);
    STATE_FIELD(4, int, Shield);
    STATE_FIELD(5, int, LastStandTurns); ///< While there are any, it fights on without HP.
    STATE_FIELD(6, int, Level);
    STATE_FIELD(7, StatsState, BaseStats);
    STATE_FIELD(8, ListState<CardState>, Cards); ///< Those that it brought along.
    STATE_FIELD(9, bool, IsChimera);
    STATE_FIELD(10, int, CompressedFighterId);
    STATE_FIELD(11, int, AttemptsSinceLastCrit);
    STATE_FIELD(12, int, GearType);
    STATE_FIELD(13, int, GearLevel);
};

struct TeamState final : StateNode<TeamState> {
    STATE_FIELD(0, ListState<FighterState>, Fighters);
    STATE_FIELD(1, ListState<int>, SecretCardDeck);       ///< Something other than 0 for each card.
    STATE_FIELD(2, ListState<CardState>, ActiveCardDeck); ///< The hand.
    STATE_FIELD(3, ListState<int>, DiscardCardDeck);
    STATE_FIELD(4, int, Energy);
    STATE_FIELD(5, bool, Surrendered);
    STATE_FIELD(6, int, Index); ///< 0 or 1.
};

/// Levels by which something raises or lowers a fighter.
struct BonusesLevel final : StateNode<BonusesLevel> {
    STATE_FIELD(0, int, Attack);
    STATE_FIELD(1, int, Speed);
    STATE_FIELD(2, int, Morale);
};

struct BuffState final : StateNode<BuffState> {
    STATE_FIELD(0, int, Id); ///< Of the kind.
    STATE_FIELD(1, bool, Debuff);
    STATE_FIELD(2, int, RoundsLeft);
    STATE_FIELD(3, int, TurnsLeft);
    STATE_FIELD(4, BonusesLevel, Bonuses);
    STATE_FIELD(5, ListState<int>, CompressedFighterIds); ///< Who bears it.
    STATE_FIELD(6, bool, Buff);
    STATE_FIELD(7, bool, Removable);
    STATE_FIELD(8, int, CursedType);
    STATE_FIELD(9, int, ForcedTarget);
};

/// What artifacts do to fighters.
struct CursedState final : StateNode<CursedState> {
    STATE_FIELD(0, int, FighterIndex); ///< A compressed id.
    STATE_FIELD(1, int, CursedType);   ///< A class; see RustBattleState::GetArtifactSpriteName.
    STATE_FIELD(2, bool, IsEndless);
    STATE_FIELD(3, int, TurnLefts);
    STATE_FIELD(4, bool, IsDeleted);
};

struct ArtifactState final : StateNode<ArtifactState> {
    STATE_FIELD(0, int, Id);
    STATE_FIELD(1, int, TeamId);
    STATE_FIELD(2, int, CursedType);
    STATE_FIELD(3, int, Turns); ///< How long its curse lasts.
    STATE_FIELD(4, bool, IsEndless);
    STATE_FIELD(5, bool, Used);
    STATE_FIELD(6, int, Level);
};

/// Why HP change when it is no attack; -1 for no reason.
struct CurrentEffectState final : StateNode<CurrentEffectState> {
    STATE_FIELD(0, int, BuffId);
    STATE_FIELD(1, int, CardUniqueId);
    STATE_FIELD(2, int, OverdueEffect); ///< The damage that the battle's length is about to do.
};

/// The looks of a fighter that nobody can look up.
struct FighterVisual final : StateNode<FighterVisual> {
    STATE_FIELD(0, int, CompressedFighterId);
    STATE_FIELD(1, int, FighterType);
    STATE_FIELD(2, ListState<int>, Genes); ///< A byte each, the highest first.
};

struct RoundState final : StateNode<RoundState> {
    STATE_FIELD(0, int, Phase);
    STATE_FIELD(1, ListState<CardState>, FirstPlayerCards); ///< Picked, and so no more in the hand.
    STATE_FIELD(2, bool, FirstPlayerReady);
    STATE_FIELD(3, ListState<CardState>, SecondPlayerCards);
    STATE_FIELD(4, bool, SecondPlayerReady);
    STATE_FIELD(5, ListState<int>, CompressedFighterIdsSpeedOrder);
    STATE_FIELD(6, ListState<int>, CardOrder);        ///< Unique ids of the cards that are played.
    STATE_FIELD(7, ListState<int>, TriggeredEffects); ///< Unique ids of cards whose effect has just shown.
};

/// What a card does while it is played.
struct TurnState final : StateNode<TurnState> {
    STATE_FIELD(0, int, UniqueId); ///< The card's.
    STATE_FIELD(1, int, TurnIndex);
    STATE_FIELD(2, int, Phase);
    STATE_FIELD(3, int, AttackerCompressedFighterId);
    STATE_FIELD(4, int, DefenderCompressedFighterId);
    STATE_FIELD(5, bool, ShouldHit);
    STATE_FIELD(6, bool, ShouldCrit);
    STATE_FIELD(7, int, CritMultiplier);
    STATE_FIELD(8, int, HitDamage);
    STATE_FIELD(9, int, HitTimes);
    STATE_FIELD(10, bool, ShieldBroke);
    STATE_FIELD(11, bool, ShouldCounter);
    STATE_FIELD(12, int, CounterDamage);
    STATE_FIELD(13, int, CritChanceBonus);
    STATE_FIELD(14, bool, ShouldAoe);
    STATE_FIELD(15, int, ShieldDamaged);
};

struct BattleState final : StateNode<BattleState> {
    STATE_FIELD(0, TeamState, FirstTeam);
    STATE_FIELD(1, TeamState, SecondTeam);
    STATE_FIELD(2, ListState<BuffState>, Buffs);
    STATE_FIELD(3, RoundState, Round);
    STATE_FIELD(4, TurnState, Turn);
    STATE_FIELD(5, int, Winner); ///< See IBattleDataProcessor::GetResultStatus.
    STATE_FIELD(6, CurrentEffectState, CurrentEffect);
    STATE_FIELD(7, bool, OverdueGameRush); ///< From now on everybody is hurt at the end of a round.
    STATE_FIELD(8, int, RoundIndex);
    STATE_FIELD(9, ListState<ArtifactState>, Artifacts);
    STATE_FIELD(10, ListState<CursedState>, CurrentCursed);
    STATE_FIELD(11, ListState<FighterVisual>, FighterVisuals);
};

/// Whether the message's next operation is a full state.
bool StartsWithFullState(StateReader& reader);

/// Applies the operations of a message to the state, up to the next full state, and tells whether there were
/// any. With `fullStateOnly` it applies full states instead, up to the next change.
bool ApplyStateOps(std::shared_ptr<BattleState>& root, StateReader& reader, bool fullStateOnly);
