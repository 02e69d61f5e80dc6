/*
 * Makes a sprite that covers a whole texture, moving the pointer last because name and size are
 * read through it.
 */
#include "engine/graphics/Sprite.h"

std::shared_ptr<const Sprite> Sprite::Whole(std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = texture->GetName();
    sprite->rect = {0, 0, float(texture->GetWidth()), float(texture->GetHeight())};
    sprite->texture = std::move(texture);
    return sprite;
}
