/*
 * Spreads cards evenly around the holder's centre, in sibling order. With 4 cards, a width of 300
 * and a maximum spacing of 120, the spacing is 100 and the targets are -150, -50, 50 and 150.
 */
#include "battle/hud/cards/CardFan.h"

#include "engine/core/RectTransform.h"
#include "engine/core/SceneObject.h"

#include <algorithm>

void CardFan::Arrange(const SceneObject& holder, float width, float maxSpacing, float share) {
    const auto& cards = holder.GetChildren();
    const auto gaps = static_cast<float>(cards.size()) - 1;
    // A single card has no gaps, which would mean a division by zero.
    const float spacing = gaps > 0 ? std::clamp(width / gaps, 0.f, maxSpacing) : 0;
    float targetX = -spacing * gaps / 2;
    for (const SceneObject* card : cards) {
        RectTransform& rect = *card->GetRectTransform();
        const Vec2 position = rect.GetAnchoredPosition();
        const Vec2 way = Vec2{targetX, 0} - position;
        rect.SetAnchoredPosition(position + way * share);
        targetX += spacing;
    }
}
