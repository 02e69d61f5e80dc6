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
/// `scale` is the number of pixels in a design unit. All but "rect" may be missing.
class SpriteSheet {
public:
    using Sprites = std::map<std::string, std::shared_ptr<const Sprite>, std::less<>>;

    /// Reads a packaged sheet such as "art/ui.json" and adds it to the catalogue; a sheet that was read
    /// before is given again. None, with an error in the log, for a sheet that can't be read; a faulty sprite
    /// only misses itself.
    static std::shared_ptr<const SpriteSheet> Load(const std::string& path);

    /// Empties the catalogue. Sprites in use stay as they are.
    static void ForgetAll();

    /// "ui" for "art/ui.json".
    const std::string& GetName() const { return name; }
    const Sprites& GetSprites() const { return sprites; }
    /// None when it isn't here.
    std::shared_ptr<const Sprite> Find(std::string_view sprite) const;

private:
    std::string name;
    Sprites sprites;
};

/// Every sprite of all loaded sheets.
namespace SpriteCatalogue {

/// None when no sheet has it. Of equal names the sheet loaded last wins.
std::shared_ptr<const Sprite> Find(std::string_view sprite);

/// The placeholder when no sheet has it, with one warning a name.
std::shared_ptr<const Sprite> Get(std::string_view sprite);

/// A loaded sheet by its own name, or none.
std::shared_ptr<const SpriteSheet> FindSheet(std::string_view sheet);

/// Has the pictures of all sheets brought to the card, one after another, whenever nothing else is on its way
/// there. Then no screen waits for its own.
void ReadAhead();

} // namespace SpriteCatalogue
