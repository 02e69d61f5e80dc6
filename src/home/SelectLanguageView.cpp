/*
 * Shows a button for each supported language and keeps the choice in two steps. A tap changes only
 * `chosenLocale`; OnConfirm copies it to `confirmedLocale`, switches the language and closes the
 * view. OnHided then reports `confirmedLocale`, which is how the caller learns the result.
 */
#include "home/SelectLanguageView.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/EventSystem.h"
#include "localization/LocalizationManager.h"

REFLECT(SelectLanguageView, BaseUIView) {
    FIELDS(btnLocale, btnConfirm);
    METHODS(OnConfirm);
}

void SelectLanguageView::OnBeforeShow(const LanguagePickerData& choice) {
    onChosenLocale = choice.onChosenLocale;
    chosenLocale = choice.defaultLocale.empty() ? LocalizationManager::CurrentLocale() : choice.defaultLocale;
    CommonUtil::ShowCachedViews(btnLocale, LocalizationManager::SupportedLanguages, btns,
                                [this](ButtonLanguage& entry, const char* code) {
                                    entry.Init(code, {this, &SelectLanguageView::OnSelectLocale});
                                    entry.Highlight(code == chosenLocale);
                                });
}

void SelectLanguageView::OnShown() {
    // Lets the player confirm with Return.
    EventSystem::Select(btnConfirm);
}

void SelectLanguageView::OnSelectLocale(ButtonLanguage* chosen) {
    chosenLocale = chosen->Locale();
    // Visits all entries, so that the earlier choice loses its highlight.
    for (const auto& entry : btns) entry->Highlight(entry == chosen);
    // Return should still confirm after the player has picked an entry.
    EventSystem::Select(btnConfirm);
}

void SelectLanguageView::OnConfirm() {
    confirmedLocale = chosenLocale;
    LocalizationManager::SwitchLanguage(chosenLocale);
    HideAndDestroy();
}

void SelectLanguageView::OnHided() {
    // Call this even if the player hasn't confirmed a language, because the start-up waits for it.
    const auto onChosen = std::exchange(onChosenLocale, {});
    // `onChosenLocale` is already empty here, so the same callback can't run again at a later
    // closing.
    onChosen(confirmedLocale);
}
