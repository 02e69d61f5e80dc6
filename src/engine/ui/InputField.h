#pragma once

#include "engine/text/TextEditor.h"
#include "engine/ui/Selectable.h"

#include <string>

class InputView;

/// A field in which the player types. It is edited while it is focused: after a click, after it was selected,
/// or after Activate. Its rules are those of InputRules. The frame shows its state, from "ui/field" to
/// "ui/field-focused" and "ui/field-wrong".
///
///     <input id="search" placeholder="Search" content-type="Name" character-limit="20"
///     on-submit="OnSearch"/>
class InputField : public Selectable, public IPointerClick, public IDrag, public ISubmit {
public:
    InputField();

    // The text
    const std::string& GetText() const { return editor.Text(); }
    void SetText(const std::string& value);
    void SetTextSilently(const std::string& value);

    /// After every change.
    Event<std::string> onValueChanged;
    /// Return finished the text. Then editing ends.
    Event<std::string> onSubmit;
    /// Editing ended, whatever the reason.
    Event<std::string> onEndEdit;
    Event<std::string> onSelect;
    Event<std::string> onDeselect;
    /// A key went down while it is edited. Whoever uses it in the field's place says so. Keys that are meant
    /// for the input method aren't told.
    Event<Key, bool&> onKey;

    // Editing
    /// Begins after this frame's updates. What is typed then takes the place of the text, but goes on with
    /// one of several lines.
    void Activate();
    void Deactivate();
    /// Deactivates it and brings back the text with which editing began.
    void Cancel();
    bool IsFocused() const { return isFocused; }
    /// Whether the last edit was cancelled.
    bool WasCanceled() const { return wasCanceled; }

    /// In 16-bit units from the beginning of the text.
    int GetCaretPosition() const { return editor.ShownCaret(); }
    void SetCaretPosition(int index) { SetSelection(index, index); }
    int GetSelectionAnchor() const { return editor.Anchor(); }
    int GetSelectionFocus() const { return editor.Focus(); }
    /// From the anchor to the focus, at which the caret stands.
    void SetSelection(int anchor, int focus);

    // What it takes
    InputRules::ContentType GetContentType() const { return editor.rules.GetContentType(); }
    void SetContentType(InputRules::ContentType type);
    InputRules::LineType GetLineType() const { return editor.rules.GetLineType(); }
    void SetLineType(InputRules::LineType type);
    int GetCharacterLimit() const { return editor.rules.characterLimit; }
    void SetCharacterLimit(int limit) { editor.rules.characterLimit = std::max(0, limit); }
    bool IsReadOnly() const { return editor.rules.readOnly; }
    void SetReadOnly(bool value) { editor.rules.readOnly = value; }
    void SetValidator(InputRules::Validator validator) { editor.rules.validator = std::move(validator); }

    // How it looks
    /// Whether the frame says that the text can't be used.
    bool IsWrong() const { return isWrong; }
    void SetWrong(bool value);
    /// What it says while it is empty.
    std::string GetPlaceholder() const;
    void SetPlaceholder(const std::string& text);
    float GetSize() const;
    void SetSize(float size);
    /// The inside, with the labels.
    Ref<InputView> view;

    /// Whether selecting it, as a click does, also activates it.
    bool activatesOnSelect = true;

    void OnPointerDown(const PointerEvent& event) override;
    /// Clicks on a field are none on what lies behind it.
    void OnPointerClick(const PointerEvent&) override {}
    bool NeedsRest() const override { return false; }
    /// Those that don't select are left to the list around it.
    bool WantsDrag(const PointerEvent&) const override { return isSelecting; }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnSubmit() override;
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnResized() override;
    std::string GetSpriteName(const std::string& own) const override;

private:
    friend Reflection;

    void StartEditing();
    void ScrollByDrag();
    bool IsHandledByListener(Key key) const;
    bool HandleKey(const InputEvent& event);
    bool HandleShortcut(Key key);
    void SubmitText();
    void UpdateView();
    /// Shows what the editor holds now, and tells of a change.
    void ApplyEdit(bool hasChanged);

    TextEditor editor;
    std::string textBeforeEdit;
    Vec2 dragSide; ///< where a drag has left the field
    double nextScrollTime = 0;
    Rect textInputArea;
    bool isActivating = false;
    bool isFocused = false;
    bool isSelecting = false; ///< The last press found it focused.
    bool isDragging = false;
    bool isViewOutdated = false;
    bool wasCanceled = false;
    bool isWrong = false;
};
