/*
 * Lets the player edit text: pointer, key and input method events go to the TextEditor, which
 * holds the text and the selection, and InputView shows the result. Edits that may have to be
 * reported pass through ApplyEdit, which updates the view and then raises onValueChanged. Activate
 * merely requests editing; OnLateFrame starts it with StartEditing, and Deactivate ends it. In
 * between, isFocused is set, and it decides whether keys go to the editor or to Selectable. A
 * disabled field doesn't update its view, so OnEnabled marks the view as outdated for the next
 * OnLateFrame.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Window.h"
#include "engine/platform/Clipboard.h"
#include "engine/stage/Stage.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Mask.h"
#include "engine/ui/WidgetParts.h"

REFLECT(InputRules::ContentType) {
    VALUES(Standard, Autocorrected, IntegerNumber, DecimalNumber, Alphanumeric, Name, EmailAddress, Password,
           Pin, Custom);
}
REFLECT(InputRules::LineType) {
    VALUES(SingleLine, MultiLineSubmit, MultiLineNewline);
}
REFLECT(InputField, Selectable) {
    FIELDS(view, activatesOnSelect);
    PROPERTY(contentType, GetContentType, SetContentType);
    PROPERTY(lineType, GetLineType, SetLineType);
    PROPERTY(characterLimit, GetCharacterLimit, SetCharacterLimit);
    PROPERTY(readOnly, IsReadOnly, SetReadOnly);
    // With the silent setter, setting the text through reflection doesn't raise onValueChanged.
    PROPERTY(text, GetText, SetTextSilently);
    PROPERTY(wrong, IsWrong, SetWrong);
    PROPERTY(placeholder, GetPlaceholder, SetPlaceholder).Open();
    PROPERTY(size, GetSize, SetSize).Open();
    FIELDS(onValueChanged, onSubmit, onEndEdit, onSelect, onDeselect);
    METHODS(Activate, Deactivate);
}

namespace {

/// A field consists of a frame and the view with the text, which is clipped by a mask.
const LayoutTag tag("input", "Image, InputField", [](SceneObject& object) {
    object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get("ui/field"));
    SceneObject& window = WidgetParts::Add(object, "window", "fill");
    window.GetRectTransform()->SetOffsets({24, 12}, {-24, -12});
    window.AddComponent<RectMask>();
    Label* placeholder = WidgetParts::AddLabel(window, "placeholder", "ink-muted", 30);
    placeholder->Set<&TextStyle::overflow>(TextOverflow::Ellipsis);
    auto* view = WidgetParts::Add(window, "view", "fill").AddComponent<InputView>();
    view->isPointerTarget = false;
    view->placeholder = placeholder;
    view->label = WidgetParts::AddLabel(*view->GetObject(), "text", "ink", 30);
    // What the player types has to appear literally, even if it looks like markup.
    view->label->Set<&TextStyle::markup>(false);
    object.GetComponent<InputField>()->view = view;
});

/// Where a key moves the caret, without and with Control. If `deletes` is set, the text up to
/// there is removed.
struct KeyMove {
    Key key;
    TextEditor::Step step;
    TextEditor::Step withControl;
    bool deletes = false;
};
using enum TextEditor::Step;
// HandleKey searches this table. Up and Down have the same step twice, so Control makes no
// difference to them, while Control with Backspace deletes back to WordLeft.
constexpr KeyMove keyMoves[] = {
    {Key::Left, Left, WordLeft},
    {Key::Right, Right, WordRight},
    {Key::Up, Up, Up},
    {Key::Down, Down, Down},
    {Key::Home, LineStart, TextStart},
    {Key::End, LineEnd, TextEnd},
    {Key::PageUp, TextStart, TextStart},
    {Key::PageDown, TextEnd, TextEnd},
    {Key::Backspace, Left, WordLeft, true},
    {Key::Delete, Right, WordRight, true},
};

} // namespace

// The frame shows its state by its sprite, see GetSpriteName, so the tints for hovering and
// pressing are reset.
InputField::InputField() {
    editor.mask = u'•';
    hoverTint = pressedTint = {};
}

void InputField::SetText(const std::string& value) {
    ApplyEdit(editor.SetText(value));
}

// Ignores whether the editor reports a change; that is the whole difference from SetText.
void InputField::SetTextSilently(const std::string& value) {
    editor.SetText(value);
    UpdateView();
}

void InputField::SetSelection(int anchor, int focus) {
    editor.Select(anchor, focus);
    UpdateView();
}

void InputField::SetContentType(InputRules::ContentType type) {
    if (type == GetContentType()) return;
    editor.rules.SetContentType(type);
    UpdateView();
}

void InputField::SetLineType(InputRules::LineType type) {
    if (type == GetLineType()) return;
    editor.rules.SetLineType(type);
    UpdateView();
}

void InputField::SetWrong(bool value) {
    isWrong = value;
    Refresh();
}

// While a field is being copied, its view has no labels yet, so these properties do nothing. The labels are
// copied with their own text and size.
std::string InputField::GetPlaceholder() const {
    return view && view->placeholder ? view->placeholder->GetText() : std::string();
}

void InputField::SetPlaceholder(const std::string& text) {
    if (view && view->placeholder) view->placeholder->SetText(text);
}

float InputField::GetSize() const {
    return view && view->label ? view->label->Get<&TextStyle::size>() : 0;
}

// Both labels get the same size, so the text doesn't change its size when it replaces the
// placeholder. GetSize reads it from the text label.
void InputField::SetSize(float size) {
    if (!view) return;
    for (Label* label : {view->label.Get(), view->placeholder.Get()}) {
        if (label) label->Set<&TextStyle::size>(size);
    }
}

// Wrong takes precedence over focused: a focused field with the sprite "ui/field" shows
// "ui/field-wrong" while its text is marked as wrong.
std::string InputField::GetSpriteName(const std::string& own) const {
    if (isWrong) return own + "-wrong";
    return isFocused ? own + "-focused" : own;
}

void InputField::UpdateView() {
    // Returns before the flag is cleared, so an outdated view stays marked until it can really be
    // updated.
    if (!IsActiveAndEnabled() || !view) return;
    isViewOutdated = false;
    view->Show(editor, isFocused);
    // The input method's window stays in place while the player is composing.
    const Rect caret = view->GetCaretOnScreen();
    // The area is compared with the last one reported, so the window hears of the caret only when
    // its rectangle has changed.
    if (!isFocused || !Stage::IsOpen() || editor.IsComposing() || caret == textInputArea) return;
    textInputArea = caret;
    Stage::GetWindow().StartTextInput(caret);
}

void InputField::ApplyEdit(bool hasChanged) {
    // The view comes first, so that handlers of onValueChanged find it showing the new text.
    UpdateView();
    if (hasChanged) onValueChanged(GetText());
}

void InputField::OnEnabled() {
    Selectable::OnEnabled();
    isViewOutdated = true;
}

void InputField::OnDisabled() {
    // Editing has to end here, or the window's text input would go on and the field would still
    // count as focused when it is enabled again.
    Deactivate();
    Selectable::OnDisabled();
}

void InputField::OnResized() {
    // The update waits for OnLateFrame, so several resizes in one frame cost a single update.
    isViewOutdated = true;
}

void InputField::OnLateFrame() {
    // The request is cleared whether or not it is met. If the field has become unusable since
    // Activate, the request lapses and doesn't start editing later.
    const bool wasActivated = std::exchange(isActivating, false);
    if (wasActivated && IsUsable()) StartEditing();
    if (isDragging) ScrollByDrag();
    if (isViewOutdated) UpdateView();
}

void InputField::Activate() {
    // On an inactive field this also withdraws an earlier request.
    isActivating = IsActiveAndEnabled();
}

void InputField::StartEditing() {
    if (isFocused) return;
    // Set before the field is selected: if that leads to OnSelect, which may call Activate again,
    // the next StartEditing returns at once and textBeforeEdit isn't overwritten.
    isFocused = true;
    wasCanceled = false;
    textBeforeEdit = GetText();
    // Forgets the area of the previous edit. Otherwise UpdateView wouldn't start text input if the
    // caret were in the same place as last time.
    textInputArea = {};
    EventSystem::Select(GetObject());
    if (editor.rules.IsMultiLine()) {
        editor.Select(editor.Length(), editor.Length());
    } else {
        editor.SelectAll();
    }
    Refresh();
    UpdateView();
}

void InputField::Cancel() {
    // Deactivate reads this to choose between restoring and keeping the text, so it has to be set
    // first. Without an edit in progress it becomes false.
    wasCanceled = isFocused;
    Deactivate();
}

// A pending request and a drag end even if the field isn't focused. Clearing isFocused before any
// event is raised makes nested calls return early, for example when a handler disables the field,
// so onEndEdit isn't raised twice for one edit.
void InputField::Deactivate() {
    isActivating = false;
    isDragging = false;
    if (!isFocused) return;
    isFocused = false;
    if (Stage::IsOpen()) Stage::GetWindow().StopTextInput();
    // The unfinished text is kept, except in a password, where it's masked and the player couldn't check it.
    const std::string composed = editor.rules.IsPassword() ? "" : editor.Composition();
    // The composition was copied above, because this discards it.
    editor.Compose("");
    bool hasChanged = false;
    if (wasCanceled) {
        // Restoring counts as a change if the text differs, so listeners of onValueChanged learn
        // that their last value is void.
        hasChanged = editor.SetText(textBeforeEdit);
    } else {
        hasChanged = editor.Insert(composed);
    }
    // Removes the selection and puts the caret back at the start of the text.
    editor.Select(0, 0);
    Refresh();
    ApplyEdit(hasChanged);
    // Comes after ApplyEdit, so onValueChanged has already been raised for the final text.
    if (IsInteractable()) onEndEdit(GetText());
}

// Handlers of onSubmit run while the field is still focused. Deactivate then raises onEndEdit, so
// one Return causes both events, in this order.
void InputField::SubmitText() {
    onSubmit(GetText());
    Deactivate();
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    if (activatesOnSelect) Activate();
    onSelect(GetText());
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    // Ends the edit first, so onEndEdit comes before onDeselect and both get the final text.
    Deactivate();
    onDeselect(GetText());
}

void InputField::OnSubmit() {
    // During editing, HandleKey deals with Return itself.
    if (!isFocused) Activate();
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    // The press that focuses the field doesn't move the caret or select text; only later ones do.
    isSelecting = isFocused;
    if (!isFocused) return Activate();
    const int index = view->FindIndex(event);
    // The first click sets the caret, the second selects the word there, and further ones select
    // everything.
    if (event.clickCount == 2) {
        editor.SelectWord(index);
    } else if (event.clickCount > 2) {
        editor.SelectAll();
    } else {
        editor.Select(index, index);
    }
    UpdateView();
}

void InputField::OnBeginDrag(const PointerEvent& event) {
    // If the press was the one that focused the field, this stays false and OnDrag does nothing.
    isDragging = isSelecting;
    OnDrag(event);
}

void InputField::OnDrag(const PointerEvent& event) {
    if (!isDragging) return;
    dragSide = view->FindSide(event);
    // No side means that the pointer is inside: the selection reaches from the anchor, which stays
    // put, to the pointer. Outside, ScrollByDrag takes over.
    if (dragSide == Vec2()) SetSelection(editor.Anchor(), view->FindIndex(event));
}

void InputField::OnEndDrag(const PointerEvent&) {
    isDragging = false;
}

/// While the pointer is held outside of the field, the selection keeps growing in that direction.
void InputField::ScrollByDrag() {
    constexpr double secondsPerStep = 0.05;
    // In a single-line field only the horizontal side counts, so a pointer straight above it
    // doesn't scroll. In a multi-line field the vertical side wins if both are set.
    const bool isVertical = editor.rules.IsMultiLine() && dragSide.y != 0;
    const float side = isVertical ? dragSide.y : dragSide.x;
    // Allows one step per 0.05 seconds, so at most 20 per second, however high the frame rate is.
    if (side == 0 || Clock::UnscaledTime() < nextScrollTime) return;
    nextScrollTime = Clock::UnscaledTime() + secondsPerStep;
    const auto forward = isVertical ? Up : Right;
    const auto backward = isVertical ? Down : Left;
    constexpr bool extendSelection = true;
    editor.Move(side > 0 ? forward : backward, extendSelection, &view->label->GetLayout().Lines());
    UpdateView();
}

// Returns whether the event was used. While the field is focused, a key passes the input method
// first, then the listeners of onKey, and reaches HandleKey if neither has claimed it.
bool InputField::OnKeyInput(const InputEvent& event) {
    if (!isFocused) return Selectable::OnKeyInput(event);
    switch (event.type) {
    case InputEvent::Type::Text:
        ApplyEdit(editor.Insert(event.text));
        return true;
    case InputEvent::Type::Composition:
        editor.Compose(event.text, event.cursor);
        UpdateView();
        return true;
    case InputEvent::Type::KeyDown:
        if (editor.IsComposing()) return true; // keys are meant for the input method
        if (IsHandledByListener(event.key)) return true;
        return HandleKey(event);
    default:
        return false;
    }
}

bool InputField::IsHandledByListener(Key key) const {
    bool isHandled = false;
    // Handlers get the flag by reference and set it to claim the key. Without handlers it stays
    // false.
    onKey(key, isHandled);
    return isHandled;
}

bool InputField::HandleKey(const InputEvent& event) {
    if (event.key == Key::Return) {
        if (GetLineType() == InputRules::LineType::MultiLineNewline) {
            ApplyEdit(editor.Insert("\n"));
        } else if (!event.repeated) {
            // A held Return submits once; its repeats are swallowed. In a field with newlines they
            // insert further lines.
            SubmitText();
        }
        return true;
    }
    if (event.key == Key::Escape || event.key == Key::Back) {
        Cancel();
        return true;
    }
    for (const KeyMove& move : keyMoves) {
        if (move.key != event.key) continue;
        // Shift extends the selection when moving, but has no influence on deleting.
        const auto step = event.control ? move.withControl : move.step;
        if (move.deletes) {
            ApplyEdit(editor.Delete(step));
        } else {
            editor.Move(step, event.shift, &view->label->GetLayout().Lines());
            UpdateView();
        }
        return true;
    }
    // Comes after the table, so that Control with an arrow key moves the caret and isn't looked up
    // as a shortcut.
    if (event.control) return HandleShortcut(event.key);
    // The characters themselves arrive as Text events. Claiming their keys here keeps them from
    // having another effect while the player types; Tab is left to others.
    return event.key != Key::Tab; // all other keys are for typing
}

bool InputField::HandleShortcut(Key key) {
    switch (key) {
    case Key::A:
        SetSelection(0, editor.Length());
        return true;
    case Key::C:
    case Key::X: {
        // SelectedText returns nothing for a password, so it can't be copied.
        const std::string selected = editor.SelectedText();
        // Without a selection the clipboard keeps its content, but the key still counts as used.
        if (selected.empty()) return true;
        Clipboard::Set(selected);
        if (key == Key::X) ApplyEdit(editor.Delete(Left)); // deletes the whole selection
        return true;
    }
    case Key::V:
        // Pasted text takes the same way through Insert as typed text, and replaces
        // onValueChanged's last reported value in the same manner.
        ApplyEdit(editor.Insert(Clipboard::Get()));
        return true;
    default:
        return false;
    }
}
