#pragma once

#include <string>
#include <string_view>

/// Fighter ids are strings: a number for players' creatures, and a greater number or a name such as
/// "slime-s3" for chimeras.
namespace FighterIdUtil {

/// Whether the fighter is a chimera, which only the computer plays.
bool IsNonPlayerId(std::string_view id);

/// Returns the name of a chimera's figure, such as "slime-s3". `id` must be a number.
std::string GetChimeraName(std::string_view id);
/// Returns the path of a chimera's figure in the content packs, such as "chimeras/slime/slime-s3".
std::string GetChimeraPath(std::string_view name);

} // namespace FighterIdUtil
