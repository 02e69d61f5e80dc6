/*
 * Turns ability ids and animation names into names to play. GetSkillEffectId looks in a table of
 * exceptions first and otherwise builds the effect's name from the id's first two words, with
 * FindAction translating the body part. GetAttackAnimations doesn't check which animations exist;
 * it returns candidates from which the caller picks.
 */
#include "battle/presentation/AnimationNames.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/data/Letters.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace {

struct SkillVfxEntry {
    std::string skill;
    std::string vfx;
};

const std::vector<std::string> MeleeAnimations = {
    "attack/melee/normal-attack", "attack/melee/horn-gore",  "attack/melee/mouth-bite",
    "attack/melee/shrimp",        "attack/melee/tail-smash", "attack/melee/tail-thrash",
    "attack/melee/tail-roll",
};
const std::vector<std::string> RangedAnimations = {
    "attack/ranged/cast-fly",  "attack/ranged/cast-high",  "attack/ranged/cast-low",
    "attack/ranged/cast-tail", "attack/ranged/cast-multi",
};

struct PartActions {
    std::string_view part;
    std::string_view melee;
    std::string_view ranged;
};
constexpr PartActions Actions[] = {
    {"mouth", "bite", "cast"},
    {"horn", "gore", "throw"},
    {"back", "slash", "projectile"},
    {"tail", "smash", "projectile"},
};

using SkillVfxes = std::map<std::string, std::string>;

SkillVfxes ReadSkillVfxes() {
    const std::string table = Resources::Read("configs/skill_vfx.csv").value_or("");
    SkillVfxes effects;
    // If a skill has several rows, emplace keeps the first.
    for (SkillVfxEntry& entry : Csv::Read<SkillVfxEntry>(table))
        effects.emplace(std::move(entry.skill), std::move(entry.vfx));
    return effects;
}

/// Returns the name of the attack for which a creature uses this part of its body.
std::string_view FindAction(std::string_view part, bool isRanged) {
    const auto* found = std::ranges::find(Actions, part, &PartActions::part);
    // Also covers an id without a second word, whose part is empty.
    if (found == std::end(Actions)) return "cast";
    return isRanged ? found->ranged : found->melee;
}

} // namespace

REFLECT(SkillVfxEntry) {
    FIELDS(skill, vfx);
}

std::vector<std::string> AnimationNames::GetAttackAnimations(const std::string& name) {
    // The name may occur again among the others, which doesn't matter to a caller that takes the
    // first match.
    std::vector<std::string> names = {name};
    const auto& others = name.find("melee") != name.npos ? MeleeAnimations : RangedAnimations;
    names.insert(names.end(), others.begin(), others.end());
    return names;
}

std::string AnimationNames::GetSkillEffectId(const std::string& abilityId, bool isRanged) {
    // Read on the first call and then kept, so later changes to the table have no effect until a
    // restart.
    static const SkillVfxes exceptions = ReadSkillVfxes();
    const auto exception = exceptions.find(abilityId);
    // A row with an empty effect counts as no exception. An exception applies to melee and ranged
    // attacks alike.
    if (exception != exceptions.end() && !exception->second.empty()) return exception->second;

    // Slimes have no effects of their own.
    const std::string id = abilityId.starts_with("slime") ? "aquatic-horn" : abilityId;
    const std::vector<std::string_view> words = Letters::Split(id, '-'); // such as "beast-mouth-04"
    const std::string_view characterClass = words[0];
    const std::string_view part = words.size() > 1 ? words[1] : "";
    // The id "slime-back-01" has become "aquatic-horn" by now and gives "aquatic_gore", or
    // "aquatic_throw" if it's ranged.
    return fmt::format("{}_{}", characterClass, FindAction(part, isRanged));
}
