/*
 * Scales a sprite to a common height, shows it, and hides it again after a punch animation. The
 * renderer's transform takes the size correction, the component's own transform the punch.
 */
#include "ui/goods/StickerSprite.h"

#include "app/kit/Locator.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/animation/TweenSequence.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/SpriteRenderer.h"

REFLECT(StickerSprite, Component) {
    FIELDS(spriteRenderer);
}

void StickerSprite::Show(const std::string& id, const std::string& variant) {
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    const auto sprite = sheets ? sheets->GetSprite("sticker", id + "_" + variant) : nullptr;
    if (!sprite) return;
    spriteRenderer->GetObject()->SetActive(true);
    // All stickers have the same height, whatever the size of their sprites.
    const float scale = 1 / sprite->GetWorldSize().y;
    // A sprite 2 units wide and 4 high gets the scale 0.25 on both axes, so it keeps its
    // proportions at 0.5 by 1.
    spriteRenderer->GetTransform()->SetLocalScale({scale, scale});
    spriteRenderer->SetSprite(sprite);
    PunchExplode();
}

void StickerSprite::PunchExplode() {
    // If Show is called again early, the previous sequence would otherwise hide the new sticker.
    // It may also have been in mid-punch, hence the reset of the scale.
    sequence.Stop();
    GetTransform()->SetLocalScale({1, 1});
    sequence = TweenSequence(this)
                   .Wait(2)
                   .Append(Tween::PunchScale(this, {1, 1}, 0.2f, 2, 0.5f))
                   .Wait(0.2f)
                   .Then(this, [this] { spriteRenderer->GetObject()->SetActive(false); });
}
