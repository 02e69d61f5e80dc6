#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <string_view>

struct Sprite;

/// The names by which servers ask for the pictures and colours of TemplateKit.
namespace TemplateImages {

/// "btn0_red_big" for "cancel-big". Empty, with a warning in the log, when there is no such picture.
std::string GetImgUrlName(std::string_view alias);

/// From 1 to 6; white for all others.
Color GetColor(int index);

/// The picture of such a name, also as "ui://Template/btn0_red_big"; none without a name.
std::shared_ptr<const Sprite> FindSprite(std::string_view url);

} // namespace TemplateImages
