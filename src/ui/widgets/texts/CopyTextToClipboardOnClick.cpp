/*
 * Copies a label's text to the clipboard on a click and confirms it with a toast. Other code can
 * call the static CopyToClipboard to do the same with its own text.
 */
#include "ui/widgets/texts/CopyTextToClipboardOnClick.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Label.h"
#include "ui/framework/ToastHelper.h"

REFLECT(CopyTextToClipboardOnClick, TextLinks) {
    OPTIONAL(sourceText);
}

void CopyTextToClipboardOnClick::OnFieldsSet() {
    if (!sourceText) sourceText = GetComponentInChildren<Label>(true);
}

void CopyTextToClipboardOnClick::OnPointerClick(const PointerEvent& event) {
    if (!sourceText) return;
    // The layout holds UTF-16, so the text is converted first.
    CopyToClipboard(Utf16::ToUtf8(sourceText->GetLayout().Text()));
    PassToParent(event);
}

void CopyTextToClipboardOnClick::CopyToClipboard(const std::string& text) {
    CommonUtil::CopyToClipboard(text);
    ToastHelper::Show("locid.text_copied");
}
