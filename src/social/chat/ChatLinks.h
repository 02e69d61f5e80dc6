#pragma once

#include <string>

/// Where the links of messages lead.
namespace ChatLinks {

/// A Vexo, a member, or a web address, about which the player is asked first.
void Open(const std::string& link);
void OpenVexo(int id);
void OpenProfile(const std::string& userId);

} // namespace ChatLinks
