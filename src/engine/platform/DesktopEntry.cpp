#include "engine/platform/DesktopEntry.h"

#include "engine/data/Letters.h"
#include "engine/platform/Files.h"

#include <fmt/format.h>

#include <cstdlib>
#include <filesystem>

namespace fs = std::filesystem;

namespace DesktopEntry {

namespace {

constexpr std::string_view defaultsGroup = "[Default Applications]";

/// Returns one of the user's XDG folders: the path in the environment variable or, if that isn't an absolute
/// path, the usual folder below the home.
fs::path FindFolder(const char* variable, const char* usual) {
    const char* chosen = std::getenv(variable);
    if (chosen && *chosen == '/') return chosen;
    const char* home = std::getenv("HOME");
    return home && *home == '/' ? fs::path(home) / usual : fs::path();
}

/// Escapes a text that becomes the value of a key.
std::string Escape(std::string text) {
    return Letters::Replace(Letters::Replace(std::move(text), "\\", "\\\\"), "\n", "\\n");
}

/// Escapes a path that becomes a word of a command. Commands have rules of their own, so the whole
/// command still has to pass through Escape. Plain paths stay as they are, since not every
/// xdg-open understands quotes.
std::string Quote(const std::string& path) {
    std::string quoted;
    for (const char c : path) {
        if (std::string_view("\"`$\\").find(c) != std::string_view::npos) quoted += '\\';
        quoted += c;
        if (c == '%') quoted += c; // a single one would begin a placeholder, such as %u
    }
    const bool isPlain = path.find_first_of(" \t\n\"'\\><~|&;$*?#()`") == std::string::npos;
    return isPlain ? quoted : '"' + quoted + '"';
}

std::string Describe(const Application& application, const std::string& command) {
    return fmt::format("[Desktop Entry]\n"
                       "Type=Application\n"
                       "Name={}\n"
                       "Icon={}\n"
                       "TryExec={}\n"
                       "{}"
                       "Categories=Game;\n"
                       "MimeType=x-scheme-handler/{};\n"
                       "StartupWMClass={}\n",
                       Escape(application.name), Escape(application.icon), Escape(application.program),
                       command, application.scheme, Escape(application.name));
}

/// Whether a list of default applications names one for the type.
bool HasDefault(std::string_view list, std::string_view type) {
    bool isInGroup = false;
    for (const std::string_view line : Letters::Split(list, '\n')) {
        if (line.starts_with('[')) isInGroup = line.starts_with(defaultsGroup);
        if (isInGroup && Letters::Trim(line.substr(0, line.find('='))) == type) return true;
    }
    return false;
}

/// Adds a line to the group of defaults and leaves all else as it is.
std::string AddDefault(std::string list, const std::string& line) {
    if (!list.empty() && !list.ends_with('\n')) list += '\n';
    const std::size_t group = ("\n" + list).find("\n" + std::string(defaultsGroup));
    if (group == std::string::npos) return list + std::string(defaultsGroup) + "\n" + line + "\n";
    return list.insert(list.find('\n', group) + 1, line + "\n");
}

void BecomeDefault(const Application& application, const fs::path& applications) {
    const fs::path config = FindFolder("XDG_CONFIG_HOME", ".config");
    if (config.empty()) return;
    const std::string type = "x-scheme-handler/" + application.scheme;
    // Older systems store the user's choice in the second folder. An entry in the first would override it.
    for (const fs::path& folder : {config, applications}) {
        if (HasDefault(Files::Read(folder / "mimeapps.list").value_or(""), type)) return;
    }
    // Some users keep the file elsewhere, and have a link to it here.
    std::error_code ignored;
    const fs::path path = fs::weakly_canonical(config / "mimeapps.list", ignored);
    const auto list = Files::Read(path);
    if (path.empty() || (!list && Files::Exists(path))) return; // don't replace an unreadable file
    Files::Write(path, AddDefault(list.value_or(""), type + "=" + application.id + ".desktop"));
}

} // namespace

void Install(const Application& application) {
    const fs::path data = FindFolder("XDG_DATA_HOME", ".local/share");
    if (data.empty()) return;
    const fs::path applications = data / "applications";
    const fs::path path = applications / (application.id + ".desktop");
    const std::string command = "Exec=" + Escape(Quote(application.program)) + " %u\n";
    if (Files::Read(path).value_or("").find("\n" + command) != std::string::npos) return;
    BecomeDefault(application, applications);
    Files::Write(path, Describe(application, command)); // last, since Install returns early once it exists
}

} // namespace DesktopEntry
