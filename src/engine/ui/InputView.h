#pragma once

#include "engine/ui/Graphic.h"

class Label;
class TextEditor;
struct PointerEvent;

/// The inside of an input field: shows the editor's text with selection and caret, and scrolls to keep the
/// caret visible. It is inside a RectMask and contains the label.
class InputView : public Graphic {
public:
    Ref<Label> label;
    /// Visible while there is no text.
    Ref<Label> placeholder;
    Color selectionColor = {168 / 255.f, 206 / 255.f, 1, 0.75f};

    /// Shows the editor's text. If `isEdited` is false, scrolls to the start of the text, and a single line
    /// that is too long ends in "…".
    void Show(const TextEditor& editor, bool isEdited);

    /// The caret position nearest to the pointer.
    int FindIndex(const PointerEvent& event) const;
    /// Which side of the visible area the pointer is on: -1, 0 (inside) or 1 on each axis.
    Vec2 FindSide(const PointerEvent& event) const;
    /// The caret's rectangle, in pixels of the screen.
    Rect GetCaretOnScreen() const;

protected:
    void Paint(Painter& painter) override;
    void OnLateFrame() override;

private:
    void ScrollToCaret(const Rect& text);

    /// All relative to the lower left corner of the view.
    std::vector<Rect> selection;
    std::vector<Rect> underlines;
    Rect caret;
    bool isEdited = false;
    bool isCaretOn = false;
    double blinkStart = 0;
};
