#pragma once

#include "engine/stage/ShownText.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

struct PointerEvent;

/// A text on a canvas. What it says and how it looks is set through ShownText:
///
///     <label id="price" text="locid.price" size="34" align="center" color="ink"/>
///
/// In a layout it shrinks until it fits. The pointer doesn't find it but what lies behind it; see TextLinks.
class Label : public Graphic, public ShownText, public ILayoutElement {
public:
    Label();

    void SetColor(const Color& value) override;

    /// The text as it stands in the rectangle now. Its places count from the rectangle's lower left corner.
    const TextLayout& GetLayout();
    /// The place at which a pointer event happened.
    Vec2 GetPlace(const PointerEvent& event) const;

    /// Has every text laid out again. The frame calls it when fonts changed.
    static void RefreshAll();

    /// The room that the whole text takes: on one line, and as high as it is in its present width.
    float GetPreferredSize(int axis) override;

protected:
    void Paint(Painter& painter) override;
    /// The text's own colour is in its glyphs, since parts of it may have others.
    Color GetTint() const override { return Color().WithAlpha(GetColor().a) * GetShade(); }

    /// Its glyphs must lie on whole pixels wherever it goes.
    void OnMoved() override { MarkChanged(); }
    void OnLookChanged() override;
    void Repaint() override { MarkChanged(); }

private:
    float Measure(int axis);

    /// What it last asked of layout groups.
    Vec2 requestedSize = {-1, -1};
};
