#include "ui/widgets/lists/ShrinkFitter.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"

REFLECT(ShrinkFitter, Component) {}

void ShrinkFitter::SetLayout(int axis) {
    RectTransform* rect = GetRectTransform();
    const float room = rect->GetSize().x * rect->GetLocalScale().x; // doesn't depend on the current scale
    const bool isForWidth = axis == 0;
    if (!isForWidth || room <= 0) return;
    const float wanted = LayoutWish::Of(*GetObject(), axis).preferred;
    const float scale = wanted > room ? room / wanted : 1;
    rect->SetLocalScale({scale, scale});
    rect->SetSize(axis, room / scale);
}
