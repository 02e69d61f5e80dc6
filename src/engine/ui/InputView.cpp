/*
 * Turns a TextEditor's state into a label's text, rectangles for selection, underline and caret,
 * and a scroll position. Show does this in one pass: it sets up the label, reads the resulting
 * layout, derives the rectangles and then moves the view within its parent. Paint and
 * GetCaretOnScreen use the stored rectangles, so a change in the editor appears only after another
 * call of Show. In between, OnLateFrame just switches the caret on and off.
 */
#include "engine/ui/InputView.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/text/TextEditor.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"

REFLECT(InputView, Graphic) {
    FIELDS(label, selectionColor);
    OPTIONAL(placeholder);
}

namespace {

constexpr float CaretWidth = 3;
constexpr double BlinksPerSecond = 0.85;

/// An extent on one axis.
struct Range {
    float min, max;
};

/// Scrolls a text just far enough to show the caret, without leaving space that the text could fill.
float FindScroll(float scroll, float room, Range text, Range caret) {
    if (text.min >= 0 && text.max <= room) return 0;
    // The caret is visible at scrolls from -caret.min to room - caret.max. With room 100, scroll 0
    // and a caret from 180 to 183, that is -180 to -83, so the result is -83. If the caret is
    // larger than the room, its start wins.
    const float withCaret = std::clamp(scroll, -caret.min, std::max(-caret.min, room - caret.max));
    const float atStart = -text.min;
    const float atEnd = room - text.max;
    // If the text then shrinks to 0 to 120, a scroll of -83 would leave a gap behind it, so it
    // becomes atEnd, -20. For a text smaller than the room, atEnd is above atStart, hence the min
    // and max.
    return std::clamp(withCaret, std::min(atEnd, atStart), std::max(atEnd, atStart));
}

// Needs at least one line. The bounds include x = 0 even if all lines are indented.
Rect FindBounds(const TextLines& lines) {
    const float top = lines[0].top;
    const float bottom = lines[static_cast<int>(lines.size()) - 1].bottom;
    Rect bounds = {0, bottom, 0, top - bottom};
    for (const TextLine& line : lines) {
        const float right = std::max(bounds.x + bounds.width, line.x + line.width);
        bounds.x = std::min(bounds.x, line.x);
        bounds.width = right - bounds.x;
    }
    return bounds;
}

} // namespace

void InputView::Show(const TextEditor& editor, bool edited) {
    isEdited = edited;
    isCaretOn = edited;
    blinkStart = Clock::UnscaledTime();
    const bool isCut = !edited && !editor.rules.IsMultiLine();
    label->Set<&TextStyle::wrap>(editor.rules.IsMultiLine());
    label->Set<&TextStyle::overflow>(isCut ? TextOverflow::Ellipsis : TextOverflow::Overflow);
    label->SetText(editor.ShownText());
    if (placeholder) placeholder->SetEnabled(editor.ShownText().empty());

    // The layout depends on the text, wrapping and overflow set above, so it must not be read
    // earlier.
    const TextLayout& layout = label->GetLayout();
    const TextLines& lines = layout.Lines();
    const int first = std::min(editor.Anchor(), editor.Focus());
    const int selectedLength = std::abs(editor.Anchor() - editor.Focus());
    // The text that is being composed is shown in place of the selection, and isn't part of editor.Length().
    const int otherLength = editor.Length() - selectedLength;
    // With a length of 10, 4 of it selected, and 9 in the layout, 9 - (10 - 4) = 3 are being
    // composed.
    const int composedLength = static_cast<int>(layout.Text().size()) - otherLength;
    const int selectionEnd = editor.IsComposing() ? first : first + selectedLength;
    const int underlineEnd = editor.IsComposing() ? first + composedLength : first;
    lines.GetRangeRects(first, selectionEnd, selection);
    lines.GetRangeRects(first, underlineEnd, underlines);
    caret = lines.CaretAt(edited ? editor.ShownCaret() : 0);
    caret.width = CaretWidth;

    Rect text = FindBounds(lines);
    // The width of a line doesn't include trailing spaces, but the caret can be behind them.
    text.width = std::max(text.width, caret.x + caret.width - text.x);
    ScrollToCaret(text);
    MarkChanged();
}

void InputView::ScrollToCaret(const Rect& text) {
    RectTransform* rect = GetRectTransform();
    const Vec2 room = rect->GetParentRect().Size();
    const Vec2 now = rect->GetAnchoredPosition();
    rect->SetAnchoredPosition({FindScroll(now.x, room.x, {text.x, text.Max().x}, {caret.x, caret.Max().x}),
                               FindScroll(now.y, room.y, {text.y, text.Max().y}, {caret.y, caret.Max().y})});
}

int InputView::FindIndex(const PointerEvent& event) const {
    return label->GetLayout().Lines().IndexAt(label->GetPlace(event));
}

Vec2 InputView::FindSide(const PointerEvent& event) const {
    // The view itself moves when it scrolls, so the visible area is the rectangle of its parent.
    const RectTransform* window = GetObject()->GetParent()->GetRectTransform();
    const Rect seen = window->GetRect();
    const Vec2 point = event.GetPositionIn(*window);
    const auto side = [](float at, float from, float to) {
        if (at < from) return -1.f;
        return at > to ? 1.f : 0.f;
    };
    return {side(point.x, seen.x, seen.Max().x), side(point.y, seen.y, seen.Max().y)};
}

Rect InputView::GetCaretOnScreen() const {
    const Canvas* canvas = GetCanvas();
    if (!canvas) return {};
    const Affine worldToScreen = canvas->GetToScreen() * canvas->GetTransform()->GetWorldMatrix().Inverse();
    const Affine toScreen = worldToScreen * GetTransform()->GetWorldMatrix();
    const Vec2 corner = GetRectTransform()->GetRect().Min();
    return Rect::FromCorners(toScreen * (corner + caret.Min()), toScreen * (corner + caret.Max()));
}

void InputView::OnLateFrame() {
    if (!isEdited) return;
    // One second after Show, this is 0.85 and the caret is off; after 1.3 seconds it is 1.105 and
    // the caret is on again.
    const double blinks = (Clock::UnscaledTime() - blinkStart) * BlinksPerSecond;
    const bool isOn = blinks - std::floor(blinks) < 0.5; // during the first half of each blink
    if (isOn == isCaretOn) return;
    isCaretOn = isOn;
    MarkChanged();
}

void InputView::Paint(Painter& painter) {
    if (!isEdited) return;
    const Vec2 corner = GetRectTransform()->GetRect().Min();
    MeshData& mesh = painter.Add(nullptr);
    const auto add = [&](Rect area, const Color& color) {
        area.x += corner.x;
        area.y += corner.y;
        mesh.AddQuad(area, {0, 0, 1, 1}, color);
    };
    for (const Rect& part : selection) add(part, selectionColor);
    // Keeps the lower edge of the part and replaces only its height, which gives a thin line under
    // the text.
    for (const Rect& part : underlines) add({part.x, part.y, part.width, CaretWidth}, label->GetColor());
    if (isCaretOn) add(caret, label->GetColor());
}
