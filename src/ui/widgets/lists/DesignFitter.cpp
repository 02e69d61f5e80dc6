#include "ui/widgets/lists/DesignFitter.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/CanvasScaler.h"

REFLECT(DesignFitter, Component) {
    FIELDS(origin);
    OPTIONAL(target);
}
REFLECT(UIScaleFitHigh, DesignFitter) {}
REFLECT(UIScaler, DesignFitter) {}

void DesignFitter::Prepare() {
    if (!target) target = GetRectTransform();
    if (origin == Vec2()) {
        const Vec2 size = target->GetSize();
        origin = {std::nearbyint(size.x), std::nearbyint(size.y)};
    }
    target->SetPivot({0.5f, 0.5f});
    target->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    target->SetAnchoredPosition({});
}

void DesignFitter::Fit() {
    const Vec2 room = GetRoom();
    // A parent that has no size yet gets one with the layout.
    if (room.x <= 0 || room.y <= 0 || room == fitted) return;
    if (fitted == Vec2()) Prepare();
    if (origin.x <= 0 || origin.y <= 0) return;
    fitted = room;
    const float scale = FindScale(room);
    target->SetLocalScale({scale, scale});
    target->SetSizeDelta(room / scale);
}

Vec2 UIScaleFitHigh::GetRoom() const {
    return GetRectTransform()->GetParentRect().Size();
}

Vec2 UIScaler::GetRoom() const {
    const auto* scaler = GetComponentInParents<CanvasScaler>();
    return scaler ? scaler->GetRectTransform()->GetSize() : Vec2();
}

float UIScaler::FindScale(Vec2 room) const {
    const bool keepsWidth = std::abs(GetComponentInParents<CanvasScaler>()->reference.x - room.x) < 5;
    return keepsWidth ? room.x / origin.x : room.y / origin.y;
}

void UIScaler::Prepare() {
    CommonExtensions::DisableComponent<AspectFitter>(GetObject());
    DesignFitter::Prepare();
}
