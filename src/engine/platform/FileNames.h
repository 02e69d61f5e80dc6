#pragma once

#include <string>
#include <string_view>

/// The one way from a name that somebody else chose (an address, a pack's record, a server's id) to a file.
namespace FileNames {

/// The path of the file in `folder` that stands for a foreign name. It lies directly in the folder, whatever
/// the name tries; different names give different files, and ordinary ones stay readable: "chat/a b.png"
/// becomes "chat+a%20b.png". Give foreign things a folder of their own, so that they can't take the place of
/// our files.
std::string Below(std::string_view folder, std::string_view foreignName);

} // namespace FileNames
