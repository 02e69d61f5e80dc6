#pragma once

#include "battle/net/state/ListState.h"
#include "battle/net/state/StateNode.h"

// A mirror of the server's battle state. The client never changes it by itself. Most fields refer to fighters
// by their compressed id, a short number; 0 means no fighter.

struct CardState final : StateNode<CardState> {
    STATE_FIELD(0, int, CardId);   ///< The card and its fighter, packed; see BattleCardInfo
    STATE_FIELD(1, int, CardType); ///< A TurnAttackType
    STATE_FIELD(2, int, Attack);
    STATE_FIELD(3, int, Defense);
    STATE_FIELD(4, int, UniqueId); ///< Unique in the whole battle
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
    STATE_FIELD(0, int, FighterId); ///< The creature's id outside battles
    STATE_FIELD(1, int, TeamId);    ///< 0 or 1
    STATE_FIELD(2, int, Position);
    STATE_FIELD(3, int, Hp);
    STATE_FIELD(4, int, Shield);
    STATE_FIELD(5, int, LastStandTurns); ///< While this is above 0, the fighter continues without HP
    STATE_FIELD(6, int, Level);
    STATE_FIELD(7, StatsState, BaseStats);
    STATE_FIELD(8, ListState<CardState>, Cards); ///< All cards that it brought into the battle
    STATE_FIELD(9, bool, IsChimera);
    STATE_FIELD(10, int, CompressedFighterId);
    STATE_FIELD(11, int, AttemptsSinceLastCrit);
    STATE_FIELD(12, int, GearType);
    STATE_FIELD(13, int, GearLevel);
};

struct TeamState final : StateNode<TeamState> {
    STATE_FIELD(0, ListState<FighterState>, Fighters);
    STATE_FIELD(1, ListState<int>, SecretCardDeck);       ///< The draw pile, with a non-zero number per card
    STATE_FIELD(2, ListState<CardState>, ActiveCardDeck); ///< The hand
    STATE_FIELD(3, ListState<int>, DiscardCardDeck);
    STATE_FIELD(4, int, Energy);
    STATE_FIELD(5, bool, Surrendered);
    STATE_FIELD(6, int, Index); ///< 0 or 1
};

/// How many levels a buff adds to a fighter's values, or takes away.
struct BonusesLevel final : StateNode<BonusesLevel> {
    STATE_FIELD(0, int, Attack);
    STATE_FIELD(1, int, Speed);
    STATE_FIELD(2, int, Morale);
};

struct BuffState final : StateNode<BuffState> {
    STATE_FIELD(0, int, Id); ///< The kind of buff
    STATE_FIELD(1, bool, Debuff);
    STATE_FIELD(2, int, RoundsLeft);
    STATE_FIELD(3, int, TurnsLeft);
    STATE_FIELD(4, BonusesLevel, Bonuses);
    STATE_FIELD(5, ListState<int>, CompressedFighterIds); ///< The fighters that have it
    STATE_FIELD(6, bool, Buff);
    STATE_FIELD(7, bool, Removable);
    STATE_FIELD(8, int, CursedType);
    STATE_FIELD(9, int, ForcedTarget);
};

/// A curse that an artifact has put on a fighter.
struct CursedState final : StateNode<CursedState> {
    STATE_FIELD(0, int, FighterIndex); ///< A compressed id
    STATE_FIELD(1, int, CursedType);   ///< A class; see RustBattleState::GetArtifactSpriteName
    STATE_FIELD(2, bool, IsEndless);
    STATE_FIELD(3, int, TurnLefts);
    STATE_FIELD(4, bool, IsDeleted);
};

struct ArtifactState final : StateNode<ArtifactState> {
    STATE_FIELD(0, int, Id);
    STATE_FIELD(1, int, TeamId);
    STATE_FIELD(2, int, CursedType);
    STATE_FIELD(3, int, Turns); ///< How long its curse lasts
    STATE_FIELD(4, bool, IsEndless);
    STATE_FIELD(5, bool, Used);
    STATE_FIELD(6, int, Level);
};

/// The reason why a fighter's HP change, unless it's an attack. -1 means that there's no such buff or card.
struct CurrentEffectState final : StateNode<CurrentEffectState> {
    STATE_FIELD(0, int, BuffId);
    STATE_FIELD(1, int, CardUniqueId);
    STATE_FIELD(2, int, OverdueEffect); ///< The damage that the rush is about to do
};

/// The appearance of a fighter whose genes can't be looked up.
struct FighterVisual final : StateNode<FighterVisual> {
    STATE_FIELD(0, int, CompressedFighterId);
    STATE_FIELD(1, int, FighterType);
    STATE_FIELD(2, ListState<int>, Genes); ///< One byte each, most significant first
};

struct RoundState final : StateNode<RoundState> {
    STATE_FIELD(0, int, Phase);
    STATE_FIELD(1, ListState<CardState>, FirstPlayerCards); ///< Picked cards, which have left the hand
    STATE_FIELD(2, bool, FirstPlayerReady);
    STATE_FIELD(3, ListState<CardState>, SecondPlayerCards);
    STATE_FIELD(4, bool, SecondPlayerReady);
    STATE_FIELD(5, ListState<int>, CompressedFighterIdsSpeedOrder);
    STATE_FIELD(6, ListState<int>, CardOrder); ///< Unique ids of the cards that are played
    /// Unique ids of the cards whose effects were just triggered
    STATE_FIELD(7, ListState<int>, TriggeredEffects);
};

/// The turn of a played card.
struct TurnState final : StateNode<TurnState> {
    STATE_FIELD(0, int, UniqueId); ///< The played card's unique id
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
    STATE_FIELD(5, int, Winner); ///< See IBattleDataProcessor::GetResultStatus
    STATE_FIELD(6, CurrentEffectState, CurrentEffect);
    STATE_FIELD(7, bool, OverdueGameRush); ///< Whether all fighters take damage at the end of each round
    STATE_FIELD(8, int, RoundIndex);
    STATE_FIELD(9, ListState<ArtifactState>, Artifacts);
    STATE_FIELD(10, ListState<CursedState>, CurrentCursed);
    STATE_FIELD(11, ListState<FighterVisual>, FighterVisuals);
};

/// Whether the message's next operation is a full state.
bool StartsWithFullState(StateReader& reader);

/// Applies the message's next operations to `root`: changes up to the next full state, or with
/// `fullStateOnly` full states up to the next change. Returns whether there were any.
bool ApplyStateOps(std::shared_ptr<BattleState>& root, StateReader& reader, bool fullStateOnly);
