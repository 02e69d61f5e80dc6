/*
 * Tells chimeras from players' creatures by their ids, and derives the names and paths of
 * chimeras' figures.
 */
#include "models/creatures/FighterIdUtil.h"

#include "engine/data/NumberText.h"
#include "models/creatures/ChimeraData.h"

#include <fmt/format.h>

namespace FighterIdUtil {

bool IsNonPlayerId(std::string_view id) {
    constexpr int lastCreature = 0x3FFFFFFF;
    // 0x3FFFFFFF itself is still a player's creature. Other text that isn't a number counts as 0,
    // so it is too.
    return id.starts_with("slime-") || NumberText::Parse<int>(id).value_or(0) > lastCreature;
}

std::string GetChimeraName(std::string_view id) {
    if (!IsNonPlayerId(id)) return "vexo-1";
    const auto number = NumberText::Parse<int>(id);
    // Bits 4 to 11 hold the model, counted from 0: 0x40000020 gives 2, and so "slime-s3".
    return number ? ChimeraData::GetChimeraId(0, *number >> 4 & 0xFF) : "unknown";
}

std::string GetChimeraPath(std::string_view name) {
    return fmt::format("chimeras/{}/{}", name.substr(0, name.find('-')), name);
}

} // namespace FighterIdUtil
