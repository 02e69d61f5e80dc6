#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

#include <string>

class SpriteRenderer;

/// The sticker that a player shows above a fighter. It stays for two seconds, swells up and disappears.
class StickerSprite : public Component {
public:
    /// Shows the sprite "id_variant" of the sheet "sticker". Does nothing if there's no such sprite.
    void Show(const std::string& id, const std::string& variant);

    Ref<SpriteRenderer> spriteRenderer;

private:
    void PunchExplode();

    Tween sequence;
};
