/*
 * Splits a sprite name into class and level once, in the constructor, and builds the texts from
 * these two fields whenever they are asked for.
 */
#include "battle/hud/ArtifactName.h"

#include "app/constants/CharacterClass.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "localization/LocText.h"

#include <fmt/format.h>

#include <algorithm>

ArtifactName::ArtifactName(const std::string& sprite) {
    const std::string mark = "_lv";
    const std::size_t markStart = sprite.find(mark);
    // Without the mark, `markStart` is npos, so the whole name becomes the class and the level
    // stays 0.
    kind = Letters::Lower(sprite.substr(0, markStart));
    if (markStart == std::string::npos) return;
    constexpr int maxLevel = 16;
    const auto number = NumberText::Parse<int>(sprite.substr(markStart + mark.size()));
    // A missing or unreadable number counts as 0. The upper limit keeps the shift in GetTurns() at
    // 15 or less: "bird_lv3" gives 1 << 2, which is 4 turns.
    level = std::clamp(number.value_or(0), 0, maxLevel);
}

std::string ArtifactName::GetEffectText() const {
    const std::string key = fmt::format("artifact.effect.{}.{}", kind, level);
    if (LocText::Has(key)) return LocText::Get(key);
    return LocText::Format("locid.battle.artifact.effect", {GetClassName(), GetTurns()});
}

std::string ArtifactName::GetAimHint() const {
    return LocText::Format("locid.battle.artifact.aim", {GetClassName(), GetTurns()});
}

std::string ArtifactName::GetClassName() const {
    const auto characterClass = ParseEnum<CharacterClass>(kind);
    if (!characterClass) return kind;
    return LocText::Get(fmt::format("{}{}", TextKeys::Prefix::VexoClass, static_cast<int>(*characterClass)));
}
