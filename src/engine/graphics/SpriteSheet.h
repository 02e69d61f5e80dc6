#pragma once

#include "engine/graphics/Sprite.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

/// Many small pictures on one texture, as the build packs them:
///
///     { "image": "ui.png", "sprites": { "button/primary": { "rect": [x, y, width, height],
///       "border": [left, bottom, right, top], "pivot": [0.5, 0.5], "scale": 2 } } }
///
/// `scale` is the number of pixels per design unit. Only "rect" is required.
class SpriteSheet {
public:
    using Sprites = std::map<std::string, std::shared_ptr<const Sprite>, std::less<>>;

    /// Loads a packaged sheet such as "art/ui.json" and adds it to the catalogue. A sheet that was loaded
    /// before is returned again. If the sheet can't be read, logs an error and returns null. Invalid sprites
    /// are skipped with a warning.
    static std::shared_ptr<const SpriteSheet> Load(const std::string& path);

    /// Empties the catalogue. Sprites in use stay valid.
    static void ForgetAll();

    /// "ui" for "art/ui.json".
    const std::string& GetName() const { return name; }
    const Sprites& GetSprites() const { return sprites; }
    /// Returns null if the sheet doesn't have it.
    std::shared_ptr<const Sprite> Find(std::string_view sprite) const;

private:
    std::string name;
    Sprites sprites;
};

/// The sprites of all loaded sheets.
namespace SpriteCatalogue {

/// Returns null if no sheet has the sprite. If several do, the one that was loaded last wins.
std::shared_ptr<const Sprite> Find(std::string_view sprite);

/// Returns the placeholder if no sheet has the sprite, and logs one warning per name.
std::shared_ptr<const Sprite> Get(std::string_view sprite);

/// Returns a loaded sheet by its own name, or null.
std::shared_ptr<const SpriteSheet> FindSheet(std::string_view sheet);

/// Loads and uploads the textures of all sheets, one after another, whenever no others are being loaded.
/// Screens then needn't wait for their textures.
void ReadAhead();

} // namespace SpriteCatalogue
