/*
 * Swaps the sprite of the Image on the button's own object; without a button or an Image, nothing
 * changes.
 */
#include "ui/widgets/choices/Accent.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

void SetAccent(const Button* button, bool isAccent) {
    auto* image = button ? button->GetComponent<Image>() : nullptr; // patches may remove the button
    if (image) image->SetSprite(SpriteCatalogue::Get(isAccent ? "ui/button/primary" : "ui/button/secondary"));
}
