/*
 * Both setters go through Show, which skips an image the layout lacks, disables one whose sprite
 * is null, and sets no position or size.
 */
#include "ui/cards/CardLayout1.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"

REFLECT(CardLayout1, CardLayout) {}

static void Show(Image* image, const CardLayout::SpritePtr& sprite) {
    if (!image) return;
    image->SetSprite(sprite);
    image->SetEnabled(sprite != nullptr);
}

CardLayout& CardLayout1::SetSprite(const SpritePtr& sprite) {
    Show(cardSprite, sprite);
    return *this;
}
CardLayout& CardLayout1::SetSymbol(const SpritePtr& sprite) {
    Show(cardSymbol, sprite);
    return *this;
}
