#pragma once

#include <string>
#include <string_view>

/// The only way to make a file name from an external name: an address, a name in a pack, or a server's id.
namespace FileNames {

/// Returns the path of the file in `folder` that belongs to an external name. Whatever the name contains, the
/// file is directly in this folder. Different names have different files, and ordinary names stay readable:
/// "chat/a b.png" becomes "chat+a%20b.png". Use separate folders for external names, so that they can't
/// replace our own files.
std::string PathFor(std::string_view folder, std::string_view externalName);

} // namespace FileNames
