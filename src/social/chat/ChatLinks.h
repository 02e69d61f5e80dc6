#pragma once

#include <string>

/// Opens the links in chat messages.
namespace ChatLinks {

/// Opens the Vexo or the profile that a tag such as "@Vexo#4521" refers to, or a web address once the player
/// has confirmed it. Ignores anything else.
void Open(const std::string& link);
void OpenVexo(int id);
void OpenProfile(const std::string& userId);

} // namespace ChatLinks
