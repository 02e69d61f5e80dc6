/*
 * Writes a running log of the battle into one label. The public Add for a round describes played
 * cards first and separate damages after them, and passes each line to the other Add, which drops
 * the oldest lines and sets the whole text again.
 */
#include "battle/table/TableTurns.h"

#include "battle/net/RustBattleState.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

REFLECT(TableTurns, Component) {}

// Reads the card's name without a check, so the caller must make sure that cardTrackingInfo is
// set.
static std::string Describe(const TurnResult& turn, const RustBattleState& battle) {
    const auto name = [&](const std::string& fighter) {
        return fmt::format("<b>{}</b>", battle.FindCompressFighterId(fighter));
    };
    std::string line = name(turn.attackerId) + "  " + turn.cardTrackingInfo->cardName;
    if (turn.isAttack) {
        line += "  >  " + name(turn.defenderId);
        for (int i = 0; i < turn.resultTurn->GetHitTimes(); i++) {
            const HitData& hit = *turn.resultTurn->GetHitDataAt(i);
            // The sign is turned round, so that a damage of 12 reads as -12.
            line += fmt::format("  <color={}>{}</color>", hit.shouldCrit ? "warning" : "danger-dark",
                                -hit.hitDamage);
        }
    }
    // Healing, poison and the like
    for (const auto& text : turn.statsDecorateTriggers) {
        // Triggers that carry an ability id are left out.
        if (text.abilityId.empty()) line += fmt::format("  ({} {})", name(text.vexoId), text.text);
    }
    return line;
}

void TableTurns::Add(const TurnList& turns, const DamageList& damages, const RustBattleState& battle) {
    for (const auto& turn : turns) {
        // Turns without a card produce no line.
        if (turn->cardTrackingInfo) Add(Describe(*turn, battle));
    }
    for (const DamageInfo& one : damages) {
        // Damages hold the id as a number, but the lookup takes text.
        const int fighter = battle.FindCompressFighterId(std::to_string(one.targetId));
        Add(fmt::format("<b>{}</b>  <color=danger-dark>{}</color>", fighter, -one.damage));
    }
}

void TableTurns::Add(std::string line) {
    constexpr std::size_t room = 13;
    lines.push_back(std::move(line));
    // One line comes in per call, so removing one is enough: the 14th pushes out the first.
    if (lines.size() > room) lines.pop_front();
    GetComponent<Label>()->SetText(fmt::format("{}", fmt::join(lines, "\n")));
}
