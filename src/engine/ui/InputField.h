#pragma once

#include "engine/text/TextEditor.h"
#include "engine/ui/Selectable.h"

#include <string>

class InputView;

/// A text field. The player can edit it while it is focused. It gets the focus when it is clicked or
/// selected, or by Activate. InputRules defines what can be typed. The frame shows the state by its sprite:
/// "ui/field", "ui/field-focused" or "ui/field-wrong".
///
///     <input id="search" placeholder="Search" content-type="Name" character-limit="20"
///            on-submit="OnSearch"/>
class InputField : public Selectable, public IPointerClick, public IDrag, public ISubmit {
public:
    InputField();

    // Text
    const std::string& GetText() const { return editor.Text(); }
    void SetText(const std::string& value);
    void SetTextSilently(const std::string& value);

    /// Raised after every change.
    Event<std::string> onValueChanged;
    /// Raised when the player finishes the text with Return. Editing ends after this.
    Event<std::string> onSubmit;
    /// Raised when editing has ended, for whatever reason, but not if the field isn't interactable any more.
    Event<std::string> onEndEdit;
    Event<std::string> onSelect;
    Event<std::string> onDeselect;
    /// Raised when a key is pressed during editing. A handler that uses the key instead of the field sets the
    /// flag. Keys for the input method aren't reported.
    Event<Key, bool&> onKey;

    // Editing
    /// Starts editing after this frame's updates. A single-line text is selected, so that typing replaces it;
    /// in a multi-line text the caret is put at the end.
    void Activate();
    void Deactivate();
    /// Ends editing and restores the previous text.
    void Cancel();
    bool IsFocused() const { return isFocused; }
    /// Whether the last edit was cancelled.
    bool WasCanceled() const { return wasCanceled; }

    /// In UTF-16 units from the start of the text.
    int GetCaretPosition() const { return editor.ShownCaret(); }
    void SetCaretPosition(int index) { SetSelection(index, index); }
    int GetSelectionAnchor() const { return editor.Anchor(); }
    int GetSelectionFocus() const { return editor.Focus(); }
    /// Selects the text between `anchor` and `focus`. The caret is at `focus`.
    void SetSelection(int anchor, int focus);

    // Rules
    InputRules::ContentType GetContentType() const { return editor.rules.GetContentType(); }
    void SetContentType(InputRules::ContentType type);
    InputRules::LineType GetLineType() const { return editor.rules.GetLineType(); }
    void SetLineType(InputRules::LineType type);
    int GetCharacterLimit() const { return editor.rules.characterLimit; }
    void SetCharacterLimit(int limit) { editor.rules.characterLimit = std::max(0, limit); }
    bool IsReadOnly() const { return editor.rules.readOnly; }
    void SetReadOnly(bool value) { editor.rules.readOnly = value; }
    void SetValidator(InputRules::Validator validator) { editor.rules.validator = std::move(validator); }

    // Appearance
    /// Whether the frame shows that the text is invalid.
    bool IsWrong() const { return isWrong; }
    void SetWrong(bool value);
    /// The text that is shown while the field is empty.
    std::string GetPlaceholder() const;
    void SetPlaceholder(const std::string& text);
    float GetSize() const;
    void SetSize(float size);
    /// Shows the text and the placeholder.
    Ref<InputView> view;

    /// Whether selecting the field by code or with the arrow keys also starts editing. A click always does.
    bool activatesOnSelect = true;

    void OnPointerDown(const PointerEvent& event) override;
    /// Handles clicks, so that the field's parents don't get them.
    void OnPointerClick(const PointerEvent&) override {}
    bool IgnoresHastyInput() const override { return false; }
    /// A drag selects text only if the field was focused before. All other drags scroll the list
    /// around the field.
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
    /// Shows the editor's text, and raises onValueChanged if `hasChanged` is set.
    void ApplyEdit(bool hasChanged);

    TextEditor editor;
    std::string textBeforeEdit;
    Vec2 dragSide; ///< on which side the dragging pointer has left the field
    double nextScrollTime = 0;
    Rect textInputArea;
    bool isActivating = false;
    bool isFocused = false;
    bool isSelecting = false; ///< whether the field was already focused at the last press
    bool isDragging = false;
    bool isViewOutdated = false;
    bool wasCanceled = false;
    bool isWrong = false;
};
