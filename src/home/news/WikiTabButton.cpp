/*
 * Fills a tab button with its text, its chosen look and its click handler.
 */
#include "home/news/WikiTabButton.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"

REFLECT(WikiTabButton, Component) {
    FIELDS(filled);
    OPTIONAL(text);
}

void WikiTabButton::Show(const std::string& name, bool isChosen, const Callback<>& onClick) {
    CommonExtensions::SetText(text, LocText::Get(name));
    filled->SetActive(isChosen);
    auto& clicked = Inside<Button>(*this).onClick;
    // Show can run repeatedly on one button, so old handlers must go first. A chosen button gets
    // none and ignores taps.
    clicked.Clear();
    if (!isChosen) clicked.Add(onClick);
}
