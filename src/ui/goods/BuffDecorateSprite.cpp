/*
 * Hands out its icon and level text for callers to fill, and stores the tooltip's strings without
 * interpreting them.
 */
#include "ui/goods/BuffDecorateSprite.h"

#include "engine/core/Reflect.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"

REFLECT(BuffDecorateSprite, Component) {
    FIELDS(iconImage, stackLevel);
}

void BuffDecorateSprite::SetToolTipInfo(const std::string& kind, const std::string& configId) {
    tipKind = kind;
    tipConfigId = configId;
}
