/*
 * Turns the state of one fighter into the picture and texts of its panel. Show takes current
 * values from the FighterState, buff stacks from the battle and pending attack and defense from
 * the cards. It sets every label anew on each call, so nothing from an earlier fighter or round
 * remains.
 */
#include "battle/table/TableFighter.h"

#include "battle/net/BattleCards.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(TableFighter, Component) {
    FIELDS(avatar, number, hp, shield, attack, speed, skill, morale, effects);
}

/// A number, and by how much something changes it for now.
static std::string WithChange(int value, int change) {
    return change == 0 ? fmt::format("{}", value) : fmt::format("{} {:+}", value, change);
}

void TableFighter::Show(const FighterState& fighter, const RustBattleState& battle, const BattleCards& cards,
                        const BattleGameInfo& header) {
    const std::string id = std::to_string(fighter.FighterId);
    // Stays in use if the header doesn't list the fighter or lists it without a class.
    std::string picture = "avatars/unknown";
    const auto known = std::ranges::find(header.fighters, id, &FighterSnapShot::id);
    if (known != header.fighters.end() && known->characterClass != CharacterClass::none)
        picture = fmt::format("avatars/{}", NameOf(known->characterClass));
    avatar->SetSprite(SpriteCatalogue::Find(picture));
    // A fighter without hp stays opaque as long as it has last-stand turns, and fades to 0.3 after
    // them.
    avatar->SetColor({1, 1, 1, fighter.Hp > 0 || fighter.LastStandTurns > 0 ? 1 : 0.3f});

    // The order matters: the values 0, 1 and 2 are passed on as buff numbers and compared with
    // those in the stacks below.
    enum { AttackBuff, SpeedBuff, MoraleBuff };
    const auto change = [&](int buff) { return battle.GetFighterBuffStack(fighter.FighterId, buff); };
    const StatsState none;
    // BaseStats may be null; the default stats then stand in, so that the lines below needn't
    // check.
    const StatsState& stats = fighter.BaseStats ? *fighter.BaseStats : none;
    number->SetText(std::to_string(fighter.CompressedFighterId));
    hp->SetText(fighter.LastStandTurns > 0 ? fmt::format("0 +{}", fighter.LastStandTurns)
                                           : fmt::format("{}/{}", fighter.Hp, stats.Hp));
    // Pending defense is shown only while there is no shield yet.
    shield->SetText(WithChange(fighter.Shield, fighter.Shield == 0 ? cards.GetPendingDefense(id) : 0));
    attack->SetText(WithChange(cards.GetPendingAttack(id), change(AttackBuff)));
    speed->SetText(WithChange(stats.Speed, change(SpeedBuff)));
    skill->SetText(std::to_string(stats.Skill));
    morale->SetText(WithChange(stats.Morale, change(MoraleBuff)));

    const auto buffs = battle.GetBuffStacks();
    // Dividing by 256 leaves the buff number: 517 / 256 is 2, morale, which has its own label,
    // while 768 / 256 is 3 and counts here.
    const auto others = std::ranges::count_if(buffs, [&](const auto& buff) {
        return buff.first == fighter.FighterId && buff.second / 256 > MoraleBuff;
    });
    effects->SetText(others == 0 ? "" : std::to_string(others));
    // Hides the label's parent, so that whatever surrounds the number disappears with it.
    effects->GetObject()->GetParent()->SetActive(others > 0);
}
