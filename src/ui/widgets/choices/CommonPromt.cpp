#include "ui/widgets/choices/CommonPromt.h"

#include "app/util/CommonExtensions.h"
#include "app/util/LayoutUtil.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"

#include <algorithm>

using namespace CommonExtensions;

REFLECT(CommonPromt, BaseUIView) {
    FIELDS(buttonClose, inputField, titleText, messageText, warningText, buttonText);
    FIELDS(lineHeight);
    METHODS(OnSubmit, testHigh);
}

static void ShowUnlessEmpty(Label* label, const std::string& text) {
    SetText(label, text);
    SetActive(label, !text.empty());
}

void CommonPromt::OnEnabled() {
    LayoutUtil::RebuildLayout_ForChildren(this);
}

void CommonPromt::OnBeforeShow(const ViewData& data) {
    ++showCount;
    Setup(data);
}

void CommonPromt::OnShown() {
    inputField->Activate();
}

void CommonPromt::Setup(const ViewData& data) {
    viewData = data;
    SetActive(buttonClose, data.closable);
    SetText(titleText, data.title);
    SetActive(titleText->GetObject()->GetParent(), !data.title.empty());
    ShowUnlessEmpty(messageText, data.message);
    ShowUnlessEmpty(warningText, data.warning);
    SetText(buttonText, data.button);
    inputField->SetPlaceholder(data.placeholder);
    inputField->SetCharacterLimit(data.characterLimit);
    // Mark the field only if it contains a wrong answer. When the player is first asked, there may be a
    // warning, too, but no answer yet.
    inputField->SetWrong(!data.warning.empty() && !data.defaultValue.empty());
    ApplyLineCount();
    // The text comes last, since the new limit and line type apply to it.
    inputField->SetText(data.defaultValue);
    // Activating the field selects a single line, so that typing replaces the wrong answer.
    if (!data.warning.empty() && IsActive()) inputField->Activate();
}

void CommonPromt::ApplyLineCount() {
    using LineType = InputRules::LineType;
    const bool isSingle = viewData.lines == 1;
    inputField->SetLineType(isSingle ? LineType::SingleLine : LineType::MultiLineNewline);
    for (Label* text : {inputField->view->label.Get(), inputField->view->placeholder.Get()}) {
        text->Set<&TextStyle::align>(isSingle ? TextAlign::Center : TextAlign::Left);
        text->Set<&TextStyle::vertical>(isSingle ? TextVerticalAlign::Middle : TextVerticalAlign::Top);
    }
    constexpr float maxHeight = 560; // what fits on the screen; longer texts scroll
    const float height = lineHeight * static_cast<float>(viewData.lines);
    inputField->GetRectTransform()->SetSize(1, std::min(height, maxHeight));
    LayoutUtil::RebuildLayout_ForChildren(this);
}

void CommonPromt::testHigh(int lines) {
    viewData = {.lines = lines};
    ApplyLineCount();
}

void CommonPromt::OnSubmit() {
    const int showCountBefore = showCount;
    const ViewData question = viewData; // a copy, as the callback may replace it
    question.onSubmit(inputField->GetText());
    // The callback may have shown the next question, which must stay open.
    const bool isSameQuestion = showCount == showCountBefore;
    if (viewData.hideOnSubmit && isSameQuestion) Hide();
}
