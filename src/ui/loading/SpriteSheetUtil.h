#pragma once

#include <string_view>

class Image;

namespace SpriteSheetUtil {

/// Shows a picture of the content packs' sheet "ui", or nothing when it has none of that name.
void SetUISprite(Image* image, std::string_view spriteName);

} // namespace SpriteSheetUtil
