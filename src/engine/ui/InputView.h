#pragma once

#include "engine/ui/Graphic.h"

class Label;
class TextEditor;
struct PointerEvent;

/// The inside of an input field: shows what its editor holds, with selection and caret, and scrolls so that
/// the caret stays in sight. Lies in a RectMask and holds the label.
class InputView : public Graphic {
public:
    Ref<Label> label;
    /// Seen while there is no text.
    Ref<Label> placeholder;
    Color selectionColor = {168 / 255.f, 206 / 255.f, 1, 0.75f};

    /// A text that isn't edited begins at its beginning and ends in "…" where it is too long.
    void Show(const TextEditor& editor, bool isEdited);

    /// The caret position nearest to the pointer.
    int FindIndex(const PointerEvent& event) const;
    /// On which side of what is seen the pointer is: -1, 0 or 1 on each axis.
    Vec2 FindSide(const PointerEvent& event) const;
    /// The caret's place in pixels of the screen.
    Rect GetCaretOnScreen() const;

protected:
    void Paint(Painter& painter) override;
    void OnLateFrame() override;

private:
    void ScrollToCaret(const Rect& text);

    /// Their places count from the lower left corner.
    std::vector<Rect> selection;
    std::vector<Rect> underlines;
    Rect caret;
    bool isEdited = false;
    bool isCaretOn = false;
    double blinkStart = 0;
};
