#pragma once

#include "battle/net/SyncActionInfo.h"
#include "battle/net/TurnCommands.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class BattleCardInfo;

/// A card that was played: the attack, and what changes with it. Each change is a trigger, which says at
/// which moment of the attack it is to be shown.
struct TurnResult {
    struct Trigger {
        std::string_view phase; ///< A TurnPhase.
        int hitIndex = 0;
        bool triggered = false; ///< It has been shown, or needn't be.
    };
    struct StatsChangeTrigger : Trigger {
        enum StatsId { Hp, Armor, LastStandTurns, Buff };

        std::string vexoId;
        StatsId statsId = Hp;
        int newValue = 0; ///< Of a buff as RustBattleState::PackBuff makes it.
    };
    /// A text that rises from a fighter.
    struct StatsDecorateTrigger : Trigger {
        std::string vexoId;
        std::string abilityId; ///< Empty for a number.
        std::string text;
        int textMode = 0;
    };
    struct PlayerStateChangeTrigger : Trigger {
        SyncActionInfo syncActionInfo;
    };

    // They need the attack, whose hit they note.
    void AddStatsChangeTrigger(std::string_view phase, std::string fighterId,
                               StatsChangeTrigger::StatsId statsId, int newValue);
    void AddStatsDecorateTrigger(std::string_view phase, std::string fighterId, std::string abilityId,
                                 std::string text);
    void AddPlayerStateChangeTrigger(std::string_view phase, SyncActionInfo action);

    /// There is nothing to act out.
    bool IsBasicTurn() const { return !isAbilityUsing; }

    std::shared_ptr<TurnData> resultTurn; ///< None until the card has its turn.
    int uniqueId = 0;                     ///< Counts through the whole battle.
    std::string attackerId;               ///< "none" when nobody played a card in the round.
    std::string defenderId;
    bool isAbilityUsing = false;
    bool isAttack = false;
    std::shared_ptr<BattleCardInfo> cardTrackingInfo; ///< The card.
    std::vector<StatsChangeTrigger> statsChangeTriggers;
    std::vector<StatsDecorateTrigger> statsDecorateTriggers;
    std::vector<PlayerStateChangeTrigger> playerStateChangeTriggers;
};

/// The turns of a round in the order of play. Who plays them empties the list.
using TurnList = std::vector<std::shared_ptr<TurnResult>>;

/// What the end of a round does to a fighter once battles take too long.
struct DamageInfo {
    int targetId = 0;
    int damage = 0;
    int newHp = 0;
    int newLastStandTurns = 0;
};
using DamageList = std::vector<DamageInfo>;
