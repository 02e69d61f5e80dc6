#include "ui/widgets/texts/AutoSizeMultiLineInputField_Legacy.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <utility>

REFLECT(AutoSizeMultiLineInputField_Legacy, Component) {
    OPTIONAL(inputField);
    FIELDS(minHeight, maxHeight, padding, onEndEdit);
    METHODS(ForceSubmit);
}

void AutoSizeMultiLineInputField_Legacy::OnFirstFrame() {
    if (!inputField) inputField = GetComponentInChildren<InputField>();
    if (!inputField) return;
    LayoutUtil::SetPivotKeepPosition(*inputField->GetRectTransform(), {0.5f, 0});
    inputField->SetLineType(InputRules::LineType::MultiLineNewline);
    inputField->onValueChanged.Set(this, &AutoSizeMultiLineInputField_Legacy::ResizeToText);
    inputField->onKey.Set(this, &AutoSizeMultiLineInputField_Legacy::OnKey);
    inputField->onEndEdit.Clear();
}

void AutoSizeMultiLineInputField_Legacy::ResizeToText(const std::string& text) {
    const Label& label = *inputField->view->label;
    const float height = label.Measure(text, label.GetRectTransform()->GetSize().x).y + padding;
    const float fitting = std::min(maxHeight, std::max(minHeight, height));
    inputField->GetRectTransform()->SetSize(1, fitting);
}

void AutoSizeMultiLineInputField_Legacy::OnKey(Key key, bool& isUsed) {
    if (key == Key::Return) {
        const bool sends = !isUsed && IsActiveAndEnabled() && !Input::IsShiftHeld();
        // OnFrame sends it when the key is released.
        pendingText = sends ? std::optional(inputField->GetText()) : std::nullopt;
        if (sends) isUsed = true; // or the field would start a new line
    }
    if ((key == Key::Escape || key == Key::Back) && !isUsed) {
        inputField->Deactivate(); // unlike the field's own reaction, this keeps the text
        isUsed = true;
    }
}

void AutoSizeMultiLineInputField_Legacy::OnFrame() {
    // Sends the text from when Return was pressed. By now, the player may already be typing the next message,
    // and holding Shift for it.
    if (!Input::WasReleased(Key::Return)) return;
    const std::optional<std::string> text = std::exchange(pendingText, std::nullopt);
    if (text) Submit(*text);
}

void AutoSizeMultiLineInputField_Legacy::ForceSubmit() {
    if (inputField) Submit(inputField->GetText());
}

void AutoSizeMultiLineInputField_Legacy::Submit(std::string text) {
    std::ranges::replace(text, '\v', '\n');
    if (!text.empty()) InvokeEndEdit(text);
}
