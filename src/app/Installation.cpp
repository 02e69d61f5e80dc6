#include "app/Installation.h"

#include "engine/core/Colors.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"
#include "engine/graphics/SpriteSheet.h"

#include <filesystem>

namespace Installation {

namespace {

/// Registers the style sheet's colours, so that layouts and markup can use them by name.
void LoadPalette() {
    const Json style = Json::Parse(Resources::Read("style/style.json").value_or("{}"));
    for (const char* group : {"colors", "rarity", "class"}) {
        for (const auto& [name, text] : style[group].Members()) {
            Color color;
            if (Colors::Read(text.Text(), color)) Colors::Name(name, color);
        }
    }
}

} // namespace

void Open() {
    // Files that the build generated are next to the program. All others are in the source tree or, once the
    // client is installed, also next to the program.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    for (const std::filesystem::path& folder : {std::filesystem::path(SOURCE_ASSETS), program / "assets"}) {
        if (std::filesystem::is_directory(folder)) Resources::AddFolder(folder);
    }
    for (const std::string& path : Resources::List("sheets")) {
        if (path.ends_with(".json")) SpriteSheet::Load(path);
    }
    LoadPalette();
}

} // namespace Installation
