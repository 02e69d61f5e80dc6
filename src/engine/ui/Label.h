#pragma once

#include "engine/stage/ShownText.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

struct PointerEvent;

/// A text on a canvas. Its content and style are set through ShownText:
///
///     <label id="price" text="locid.price" size="34" align="center" color="ink"/>
///
/// Labels from layouts shrink until they fit. Without TextLinks, the pointer hits what is behind a label.
class Label : public Graphic, public ShownText, public ILayoutElement {
public:
    Label();

    void SetColor(const Color& value) override;

    /// The text as arranged in the current rectangle. Positions are relative to its lower left corner.
    const TextLayout& GetLayout();
    /// The position of a pointer event in the coordinates of GetLayout.
    Vec2 GetPlace(const PointerEvent& event) const;

    /// Lays out the texts of all visible labels again. Called when GlyphPages::onRebuilt is raised.
    static void RefreshAll();

    /// The size of the whole text: its width on a single line, and its height at the label's current width.
    float GetPreferredSize(int axis) override;

protected:
    void Paint(Painter& painter) override;
    /// Contains only the alpha and the shade. The glyphs are already painted in colour, since parts of the
    /// text may have colours of their own.
    Color GetTint() const override { return Color().WithAlpha(GetColor().a) * GetShade(); }

    /// Paints the text again after each move, so that its glyphs stay on whole pixels.
    void OnMoved() override { MarkChanged(); }
    void OnLookChanged() override;
    void Repaint() override { MarkChanged(); }

private:
    float MeasureAxis(int axis);

    /// The size that GetPreferredSize last returned to layout groups; negative before its first call.
    Vec2 requestedSize = {-1, -1};
};
