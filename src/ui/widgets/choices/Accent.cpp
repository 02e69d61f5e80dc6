#include "ui/widgets/choices/Accent.h"

#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

void SetAccent(const Button* button, bool isAccent) {
    if (button)
        button->GetComponent<Image>()->SetSprite(
            SpriteCatalogue::Get(isAccent ? "ui/button/primary" : "ui/button/secondary"));
}
