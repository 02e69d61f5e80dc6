#include "battle/hud/cards/CardFan.h"

#include "engine/core/RectTransform.h"
#include "engine/core/SceneObject.h"

#include <algorithm>

void CardFan::Place(const SceneObject& holder, float width, float widest, float share) {
    const auto& cards = holder.GetChildren();
    const auto gaps = static_cast<float>(cards.size()) - 1;
    const float spacing = gaps > 0 ? std::clamp(width / gaps, 0.f, widest) : 0;
    float x = -spacing * gaps / 2;
    for (const SceneObject* card : cards) {
        RectTransform& rect = *card->GetRectTransform();
        const Vec2 place = rect.GetAnchoredPosition();
        rect.SetAnchoredPosition(place + (Vec2{x, 0} - place) * share);
        x += spacing;
    }
}
