#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <string_view>

struct Sprite;

/// The pictures and colours of TemplateKit, by the names and numbers that servers use.
namespace TemplateImages {

/// Translates an alias to a picture's name: "cancel-big" to "btn0_red_big". If the alias is unknown, logs a
/// warning and returns an empty string.
std::string GetImgUrlName(std::string_view alias);

/// Returns one of the colours 1 to 6, or white for any other number.
Color GetColor(int index);

/// Finds a picture by its name, which may be part of a URL such as "ui://Template/btn0_red_big". Returns null
/// if the name is empty.
std::shared_ptr<const Sprite> FindSprite(std::string_view url);

} // namespace TemplateImages
