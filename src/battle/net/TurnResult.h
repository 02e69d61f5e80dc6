#pragma once

#include "battle/net/SyncActionInfo.h"
#include "battle/net/TurnCommands.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class BattleCardInfo;

/// The turn of a played card: the attack, and all changes that it causes. Each change is a trigger, which
/// says in which phase of the attack it is shown.
struct TurnResult {
    struct Trigger {
        std::string_view phase; ///< A TurnPhase
        int hitIndex = 0;
        bool triggered = false; ///< Whether it has been shown, or needn't be
    };
    struct StatsChangeTrigger : Trigger {
        enum StatsId { Hp, Armor, LastStandTurns, Buff };

        std::string vexoId;
        StatsId statsId = Hp;
        int newValue = 0; ///< Packed by RustBattleState::PackBuff if it's a buff
    };
    /// A text that rises from a fighter.
    struct StatsDecorateTrigger : Trigger {
        std::string vexoId;
        std::string abilityId; ///< Empty if the text is a number
        std::string text;
        int textMode = 0;
    };
    struct PlayerStateChangeTrigger : Trigger {
        SyncActionInfo syncActionInfo;
    };

    // These need `resultTurn`, whose current hit they store.
    void AddStatsChangeTrigger(std::string_view phase, std::string fighterId,
                               StatsChangeTrigger::StatsId statsId, int newValue);
    void AddStatsDecorateTrigger(std::string_view phase, std::string fighterId, std::string abilityId,
                                 std::string text);
    void AddPlayerStateChangeTrigger(std::string_view phase, SyncActionInfo action);

    /// Whether there's nothing to act out.
    bool IsBasicTurn() const { return !isAbilityUsing; }

    std::shared_ptr<TurnData> resultTurn; ///< Null until the turn is recorded
    int uniqueId = 0;                     ///< Unique in the whole battle
    std::string attackerId;               ///< "none" if nobody played a card in the round
    std::string defenderId;
    bool isAbilityUsing = false;
    bool isAttack = false;
    std::shared_ptr<BattleCardInfo> cardTrackingInfo; ///< The played card
    std::vector<StatsChangeTrigger> statsChangeTriggers;
    std::vector<StatsDecorateTrigger> statsDecorateTriggers;
    std::vector<PlayerStateChangeTrigger> playerStateChangeTriggers;
};

/// The turns of a round in the order of play. The phase that plays them clears the list.
using TurnList = std::vector<std::shared_ptr<TurnResult>>;

/// The damage that the rush does to a fighter at the end of a round.
struct DamageInfo {
    int targetId = 0;
    int damage = 0;
    int newHp = 0;
    int newLastStandTurns = 0;
};
using DamageList = std::vector<DamageInfo>;
