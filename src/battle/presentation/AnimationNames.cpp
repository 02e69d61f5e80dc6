#include "battle/presentation/AnimationNames.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"

#include <algorithm>
#include <map>

namespace {

struct SkillVfxEntry {
    std::string skill;
    std::string vfx;
};

const std::vector<std::string> MeleeAttacks = {
    "attack/melee/normal-attack", "attack/melee/horn-gore",  "attack/melee/mouth-bite",
    "attack/melee/shrimp",        "attack/melee/tail-smash", "attack/melee/tail-thrash",
    "attack/melee/tail-roll",
};
const std::vector<std::string> RangedAttacks = {
    "attack/ranged/cast-fly",  "attack/ranged/cast-high",  "attack/ranged/cast-low",
    "attack/ranged/cast-tail", "attack/ranged/cast-multi",
};

struct Action {
    std::string_view part;
    std::string_view melee;
    std::string_view ranged;
};
constexpr Action Actions[] = {
    {"mouth", "bite", "cast"},
    {"horn", "gore", "throw"},
    {"back", "slash", "projectile"},
    {"tail", "smash", "projectile"},
};

using SkillVfxes = std::map<std::string, std::string>;

SkillVfxes ReadSkillVfxes() {
    SkillVfxes read;
    for (SkillVfxEntry& entry :
         Csv::Read<SkillVfxEntry>(Resources::Read("configs/skill_vfx.csv").value_or("")))
        read.emplace(std::move(entry.skill), std::move(entry.vfx));
    return read;
}

} // namespace

REFLECT(SkillVfxEntry) {
    FIELDS(skill, vfx);
}

std::vector<std::string> AnimationNames::GetAttackAnimations(const std::string& name) {
    std::vector<std::string> names = {name};
    const auto& others = name.find("melee") != name.npos ? MeleeAttacks : RangedAttacks;
    names.insert(names.end(), others.begin(), others.end());
    return names;
}

std::string AnimationNames::GetSkillEffectId(const std::string& abilityId, bool isRanged) {
    static const SkillVfxes others = ReadSkillVfxes();
    if (const auto found = others.find(abilityId); found != others.end() && !found->second.empty())
        return found->second;

    const std::string id = abilityId.starts_with("slime") ? "aquatic-horn" : abilityId;
    const std::size_t end = std::min(id.find('-'), id.size());
    const std::string part = id.substr(end, id.find('-', end + 1) - end);
    const auto* action = std::ranges::find_if(
        Actions, [&](const Action& one) { return part.size() > 1 && part.substr(1) == one.part; });
    std::string_view name = "cast";
    if (action != std::end(Actions)) name = isRanged ? action->ranged : action->melee;
    return id.substr(0, end) + "_" + std::string(name);
}
