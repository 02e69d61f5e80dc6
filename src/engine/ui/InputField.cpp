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
    PROPERTY(text, GetText, SetTextSilently);
    PROPERTY(wrong, IsWrong, SetWrong);
    PROPERTY(placeholder, GetPlaceholder, SetPlaceholder).Open();
    PROPERTY(size, GetSize, SetSize).Open();
    FIELDS(onValueChanged, onSubmit, onEndEdit, onSelect, onDeselect);
    METHODS(Activate, Deactivate);
}

namespace {

/// A field consists of a frame and, behind a mask, the view with the text.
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
    view->label->Set<&TextStyle::markup>(false);
    object.GetComponent<InputField>()->view = view;
});

/// Where keys lead, alone and together with control. For deletion it is how far it reaches.
struct Way {
    Key key;
    TextEditor::Step step;
    TextEditor::Step withControl;
    bool deletes = false;
};
using enum TextEditor::Step;
constexpr Way ways[] = {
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

InputField::InputField() {
    editor.mask = u'•';
    hoverTint = pressedTint = {};
}

void InputField::SetText(const std::string& value) {
    Update(editor.SetText(value));
}

void InputField::SetTextSilently(const std::string& value) {
    editor.SetText(value);
    Update(false);
}

void InputField::SetSelection(int anchor, int focus) {
    editor.Select(anchor, focus);
    Update(false);
}

void InputField::SetContentType(InputRules::ContentType type) {
    if (type == GetContentType()) return;
    editor.rules.SetContentType(type);
    Update(false);
}

void InputField::SetLineType(InputRules::LineType type) {
    if (type == GetLineType()) return;
    editor.rules.SetLineType(type);
    Update(false);
}

void InputField::SetWrong(bool value) {
    isWrong = value;
    Refresh();
}

// While a copy is being made its view has no labels yet. Theirs are copied by themselves.
std::string InputField::GetPlaceholder() const {
    return view && view->placeholder ? view->placeholder->GetText() : std::string();
}

void InputField::SetPlaceholder(const std::string& text) {
    if (view && view->placeholder) view->placeholder->SetText(text);
}

float InputField::GetSize() const {
    return view && view->label ? view->label->Get<&TextStyle::size>() : 0;
}

void InputField::SetSize(float size) {
    if (!view) return;
    for (Label* label : {view->label.Get(), view->placeholder.Get()}) {
        if (label) label->Set<&TextStyle::size>(size);
    }
}

std::string InputField::GetSpriteName(const std::string& own) const {
    return isWrong ? own + "-wrong" : isFocused ? own + "-focused" : own;
}

void InputField::Update(bool isChanged) {
    if (IsActiveAndEnabled() && view) {
        isViewOld = false;
        view->Show(editor, isFocused);
        // The input method's list stays where composing began.
        const Rect line = view->GetCaretOnScreen();
        if (isFocused && Stage::IsOpen() && !editor.IsComposing() && line != inputLine)
            Stage::GetWindow().StartTextInput(inputLine = line);
    }
    if (isChanged) onValueChanged(GetText());
}

void InputField::OnEnabled() {
    Selectable::OnEnabled();
    isViewOld = true;
}

void InputField::OnDisabled() {
    Deactivate();
    Selectable::OnDisabled();
}

void InputField::OnResized() {
    isViewOld = true;
}

void InputField::OnLateFrame() {
    if (std::exchange(isActivating, false) && IsUsable()) StartEditing();
    if (isDragging) ScrollByDrag();
    if (isViewOld) Update(false);
}

void InputField::Activate() {
    isActivating = IsActiveAndEnabled();
}

void InputField::StartEditing() {
    if (isFocused) return;
    isFocused = true;
    wasCanceled = false;
    textBefore = GetText();
    inputLine = {};
    EventSystem::Select(GetObject());
    if (editor.rules.IsMultiLine()) {
        editor.Select(editor.Length(), editor.Length());
    } else {
        editor.SelectAll();
    }
    Refresh();
    Update(false);
}

void InputField::Cancel() {
    wasCanceled = isFocused;
    Deactivate();
}

void InputField::Deactivate() {
    isActivating = false;
    isDragging = false;
    if (!std::exchange(isFocused, false)) return;
    if (Stage::IsOpen()) Stage::GetWindow().StopTextInput();
    const std::string composed = wasCanceled || editor.rules.IsPassword() ? "" : editor.Composition();
    editor.Compose("");
    const bool isChanged = wasCanceled ? editor.SetText(textBefore) : editor.Insert(composed);
    editor.Select(0, 0);
    Refresh();
    Update(isChanged);
    if (IsInteractable()) onEndEdit(GetText());
}

void InputField::Finish() {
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
    Deactivate();
    onDeselect(GetText());
}

void InputField::OnSubmit() {
    if (!isFocused) Activate();
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    // Only a press after the one that brings the focus places the caret, and may select.
    isSelecting = isFocused;
    if (!isFocused) return Activate();
    const int index = view->FindIndex(event);
    if (event.clickCount == 2) {
        editor.SelectWord(index);
    } else if (event.clickCount > 2) {
        editor.SelectAll();
    } else {
        editor.Select(index, index);
    }
    Update(false);
}

void InputField::OnBeginDrag(const PointerEvent& event) {
    isDragging = isSelecting;
    OnDrag(event);
}

void InputField::OnDrag(const PointerEvent& event) {
    if (!isDragging) return;
    dragSide = view->FindSide(event);
    if (dragSide == Vec2()) SetSelection(editor.Anchor(), view->FindIndex(event));
}

void InputField::OnEndDrag(const PointerEvent&) {
    isDragging = false;
}

/// While the pointer is held outside, the selection grows that way by and by.
void InputField::ScrollByDrag() {
    const Vec2 side =
        editor.rules.IsMultiLine() && dragSide.y != 0 ? Vec2{0, dragSide.y} : Vec2{dragSide.x, 0};
    if (side == Vec2() || Clock::UnscaledTime() < nextScroll) return;
    nextScroll = Clock::UnscaledTime() + 0.05;
    const auto step = side.y > 0 ? Up : side.y < 0 ? Down : side.x > 0 ? Right : Left;
    editor.Move(step, true, &view->label->GetLayout().Lines());
    Update(false);
}

bool InputField::OnKeyInput(const InputEvent& event) {
    if (!isFocused) return Selectable::OnKeyInput(event);
    switch (event.type) {
    case InputEvent::Type::Text:
        Update(editor.Insert(event.text));
        return true;
    case InputEvent::Type::Composition:
        editor.Compose(event.text, event.cursor);
        Update(false);
        return true;
    case InputEvent::Type::KeyDown:
        // While the input method composes, keys are meant for it.
        return editor.IsComposing() || IsKeyTaken(event.key) || PressKey(event);
    default:
        return false;
    }
}

bool InputField::IsKeyTaken(Key key) const {
    bool isTaken = false;
    onKey(key, isTaken);
    return isTaken;
}

bool InputField::PressKey(const InputEvent& event) {
    if (event.key == Key::Return) {
        if (GetLineType() == InputRules::LineType::MultiLineNewline) {
            Update(editor.Insert("\n"));
        } else if (!event.repeated) {
            Finish();
        }
        return true;
    }
    if (event.key == Key::Escape || event.key == Key::Back) {
        Cancel();
        return true;
    }
    for (const Way& way : ways) {
        if (way.key != event.key) continue;
        const auto step = event.control ? way.withControl : way.step;
        if (way.deletes) {
            Update(editor.Delete(step));
        } else {
            editor.Move(step, event.shift, &view->label->GetLayout().Lines());
            Update(false);
        }
        return true;
    }
    if (event.control) return PressShortcut(event.key);
    return event.key != Key::Tab;
}

bool InputField::PressShortcut(Key key) {
    switch (key) {
    case Key::A:
        SetSelection(0, editor.Length());
        return true;
    case Key::C:
    case Key::X: {
        // A password has no text to give away.
        const std::string selected = editor.SelectedText();
        if (selected.empty()) return true;
        Clipboard::Set(selected);
        if (key == Key::X) Update(editor.Delete(Left));
        return true;
    }
    case Key::V:
        Update(editor.Insert(Clipboard::Get()));
        return true;
    default:
        return false;
    }
}
