#include "ui/widgets/lists/ShrinkFitter.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"

REFLECT(ShrinkFitter, Component) {}

void ShrinkFitter::SetLayout(int axis) {
    RectTransform* rect = GetRectTransform();
    // The width without scaling. The last line divides it by the scale, so the product restores it.
    const float room = rect->GetSize().x * rect->GetLocalScale().x;
    const bool isForWidth = axis == 0;
    if (!isForWidth || room <= 0) return;
    const float wanted = LayoutWish::Of(*GetObject(), axis).preferred;
    const float scale = wanted > room ? room / wanted : 1;
    rect->SetLocalScale({scale, scale});
    rect->SetSize(axis, room / scale);
}
