#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

#include <string>

class SpriteRenderer;

/// The sticker that a player throws over a fighter. It stays for two seconds and goes with a punch.
class StickerSprite : public Component {
public:
    /// One that the sheet "sticker" has under "id_variant"; nothing happens without it.
    void Show(const std::string& id, const std::string& variant);

    Ref<SpriteRenderer> spriteRenderer;

private:
    void PunchExplode();

    Tween sequence;
};
