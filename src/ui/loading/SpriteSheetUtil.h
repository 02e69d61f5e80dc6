#pragma once

#include <string_view>

class Image;

namespace SpriteSheetUtil {

/// Shows a sprite of the content packs' "ui" sheet, or an empty one if there is none with this name.
void SetUISprite(Image* image, std::string_view spriteName);

} // namespace SpriteSheetUtil
