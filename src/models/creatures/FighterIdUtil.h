#pragma once

#include <string>
#include <string_view>

/// Fighters are called by texts: a player's creature by its number, a chimera by a greater number or by its
/// name, such as "slime-s3".
namespace FighterIdUtil {

/// Whether it is one that only the computer plays.
bool IsNonPlayerId(std::string_view id);

/// The figure of a chimera that is called by a number: "slime-s3".
std::string GetChimeraName(std::string_view id);
/// Where the content packs have the figure of that name: "chimeras/slime/slime-s3".
std::string GetChimeraPath(std::string_view name);

} // namespace FighterIdUtil
