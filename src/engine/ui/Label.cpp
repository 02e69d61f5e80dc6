/*
 * Connects a ShownText to the canvas: it measures the text for layouts, paints its glyph meshes
 * and reacts when its look changes. GetPreferredSize records what it tells a layout, and
 * OnLookChanged measures again and compares, so that a new layout is requested only if the size
 * differs. RefreshAll sends labels through the same path after the glyph pages were rebuilt.
 */
#include "engine/ui/Label.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/GlyphPages.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/WidgetParts.h"

REFLECT(Label, Graphic, ShownText) {}

/// Labels in layouts shrink and wrap, because the text may be longer in other languages.
static const LayoutTag tag("label", "Label", [](SceneObject& object) {
    auto& label = *object.GetComponent<Label>();
    WidgetParts::ShrinkToFit(label);
    label.Set<&TextStyle::wrap>(true);
});

Label::Label() {
    isPointerTarget = false;
}

void Label::SetColor(const Color& value) {
    Graphic::SetColor(value);
    // The style holds the opaque colour, and GetTint adds the alpha. Fading from alpha 1 to 0.5
    // therefore stops here, without another MarkChanged.
    if (style.color == value.WithAlpha(1)) return;
    style.color = value.WithAlpha(1);
    MarkChanged();
}

const TextLayout& Label::GetLayout() {
    TextLayout& layout = GetContent();
    layout.Arrange(GetRectTransform()->GetSize());
    return layout;
}

Vec2 Label::GetPlace(const PointerEvent& event) const {
    return event.GetPositionIn(*this) - GetRectTransform()->GetRect().Min();
}

float Label::MeasureAxis(int axis) {
    const TextLayout& layout = GetContent();
    if (axis == 0) return layout.PreferredSize().x;
    // Without wrapping, the height must not depend on the label's width, so 0 is passed instead.
    const float width = Get<&TextStyle::wrap>() ? GetRectTransform()->GetSize().x : 0;
    return layout.PreferredSize(width).y;
}

float Label::GetPreferredSize(int axis) {
    const float size = MeasureAxis(axis);
    if (axis == 0) {
        requestedSize.x = size;
    } else {
        requestedSize.y = size;
    }
    return size;
}

void Label::OnLookChanged() {
    MarkChanged();
    Vec2 size = requestedSize; // negative on an axis that no layout has asked for
    if (size.x >= 0) size.x = MeasureAxis(0);
    // If the width has changed, the new layout asks for the height anyway.
    const bool hasSameWidth = size.x == requestedSize.x;
    // If {120, 40} was requested and the text is now 150 wide, size is {150, 40}, which is enough
    // to request a layout. The height is measured only if the width is still 120.
    if (size.y >= 0 && hasSameWidth) size.y = MeasureAxis(1);
    if (size == requestedSize) return;
    requestedSize = size;
    LayoutRebuild::Mark(GetObject());
}

void Label::Paint(Painter& painter) {
    const Affine canvasToScreen = GetCanvas()->GetToScreen();
    const Affine toCanvas = GetCanvas()->GetTransform()->GetWorldMatrix().Inverse();
    const Affine toScreen = canvasToScreen * toCanvas * GetTransform()->GetWorldMatrix();
    // The scale is that of the canvas alone; scaling of the label itself is only in toScreen.
    ShownText::Paint(GetRectTransform()->GetRect(), toScreen, ScaleOf(canvasToScreen),
                     [&](const auto& texture, const MeshData& mesh) { painter.Add(texture) = mesh; });
}

void Label::RefreshAll() {
    for (Drawable* drawable : DrawList::Get()) {
        auto* canvas = dynamic_cast<Canvas*>(drawable);
        if (!canvas || !canvas->IsRoot()) continue;
        for (Graphic* graphic : canvas->GetGraphics()) {
            if (auto* label = dynamic_cast<Label*>(graphic)) label->OnLookChanged();
        }
    }
}

[[maybe_unused]] static const bool follows = (GlyphPages::onRebuilt.Add(&Label::RefreshAll), true);
