/*
 * Compares the available size with the last fitted one on activation and late in each frame, and
 * rescales the panel only if they differ. DesignFitter contains the procedure, and its subclasses
 * supply the available size and the scale.
 */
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
    // Has to be measured before the anchors change below, since the size of a stretched panel
    // depends on them.
    if (origin == Vec2()) {
        const Vec2 size = target->GetSize();
        origin = {std::nearbyint(size.x), std::nearbyint(size.y)};
    }
    target->SetPivot({0.5f, 0.5f});
    target->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    target->SetAnchoredPosition({});
}

void DesignFitter::Fit() {
    const Vec2 available = GetAvailableSize();
    // A parent without a size gets one during the layout.
    if (available.x <= 0 || available.y <= 0 || available == fittedSize) return;
    // A zero `fittedSize` means that no fit has succeeded yet.
    if (fittedSize == Vec2()) Prepare();
    if (origin.x <= 0 || origin.y <= 0) return;
    fittedSize = available;
    const float scale = FindScale(available);
    target->SetLocalScale({scale, scale});
    // Dividing by the scale makes the scaled panel fill the space exactly. With UIScaleFitHigh, an
    // origin of 1000 x 500 and 1200 x 1000 available, the scale is 2 and the size 600 x 500.
    target->SetSizeDelta(available / scale);
}

Vec2 UIScaleFitHigh::GetAvailableSize() const {
    return GetRectTransform()->GetParentRect().Size();
}

Vec2 UIScaler::GetAvailableSize() const {
    const auto* scaler = GetComponentInParents<CanvasScaler>();
    return scaler ? scaler->GetRectTransform()->GetSize() : Vec2();
}

float UIScaler::FindScale(Vec2 available) const {
    // The CanvasScaler exists here, because GetAvailableSize returns zero without one and Fit then
    // stops before it asks for a scale.
    const float referenceWidth = GetComponentInParents<CanvasScaler>()->reference.x;
    const bool keepsWidth = std::abs(referenceWidth - available.x) < 5;
    return keepsWidth ? available.x / origin.x : available.y / origin.y;
}

void UIScaler::Prepare() {
    CommonExtensions::DisableComponent<AspectFitter>(GetObject());
    DesignFitter::Prepare();
}
