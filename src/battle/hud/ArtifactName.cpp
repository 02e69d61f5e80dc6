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
    const std::size_t end = sprite.find(mark);
    kind = Letters::Lower(sprite.substr(0, end));
    constexpr int highest = 16;
    if (end != std::string::npos)
        level = std::clamp(NumberText::Parse<int>(sprite.substr(end + mark.size())).value_or(0), 0, highest);
}

std::string ArtifactName::GetEffect() const {
    const std::string key = fmt::format("artifact.effect.{}.{}", kind, level);
    return LocText::Has(key) ? LocText::Get(key)
                             : LocText::Format("locid.battle.artifact.effect", {GetClass(), GetTurns()});
}

std::string ArtifactName::GetAim() const {
    return LocText::Format("locid.battle.artifact.aim", {GetClass(), GetTurns()});
}

std::string ArtifactName::GetClass() const {
    const auto one = ParseEnum<CharacterClass>(kind);
    return one ? LocText::Get(fmt::format("{}{}", TextKeys::Prefix::VexoClass, static_cast<int>(*one)))
               : kind;
}
