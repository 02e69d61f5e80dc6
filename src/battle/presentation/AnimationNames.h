#pragma once

#include <string>
#include <vector>

/// Chooses the animations and effects of attacks.
namespace AnimationNames {

/// Returns the attack animations to try, in this order: `name`, then all others of its kind. The names of
/// melee animations contain "melee".
std::vector<std::string> GetAttackAnimations(const std::string& name);

/// Returns the effect of an ability: "beast_gore" for "beast-horn-02", or "beast_throw" if it's ranged. The
/// table configs/skill_vfx.csv has exceptions.
std::string GetSkillEffectId(const std::string& abilityId, bool isRanged);

} // namespace AnimationNames
