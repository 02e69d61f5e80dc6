#pragma once

#include <string>

/// Lists a program among the user's applications, and has the system open its links with it.
namespace DesktopEntry {

struct Application {
    std::string id;      ///< Names the entry's file.
    std::string name;    ///< Has to be the window's title, by which task bars find the entry.
    std::string program; ///< The path of the executable. `icon` is a path, too.
    std::string icon;
    std::string scheme; ///< "vexo" for links such as "vexo://open".
};

/// Does nothing if the entry starts this program already; users may have edited the rest of it. Otherwise it
/// writes the entry, and makes the program the default for its links unless the user has chosen another one.
/// Waits for the disk, and only logs what can't be written.
void Install(const Application& application);

} // namespace DesktopEntry
