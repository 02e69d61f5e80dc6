#pragma once

#include <string>
#include <vector>

/// Which animations and which effect an attack is played with.
namespace AnimationNames {

/// What to try, in this order, when a skill asks for an attack animation: that one, then all others of its
/// kind. Those of close attacks contain "melee".
std::vector<std::string> GetAttackAnimations(const std::string& name);

/// The skill effect of an ability such as "beast-horn-02": "beast_gore", or from afar "beast_throw". The
/// table configs/skill_vfx.csv may say otherwise.
std::string GetSkillEffectId(const std::string& abilityId, bool isRanged);

} // namespace AnimationNames
