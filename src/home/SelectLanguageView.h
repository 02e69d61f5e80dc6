#pragma once

#include "home/ButtonLanguage.h"
#include "home/LanguagePickerData.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

/// Lets the player choose a language. Appears at the very first start, in the device's language. Closing it
/// without confirming keeps the current language.
class SelectLanguageView : public ViewOf<LanguagePickerData> {
public:
    // Called by the layout's button.
    void OnConfirm();

protected:
    void OnBeforeShow(const LanguagePickerData& choice) override;
    void OnShown() override;
    void OnHided() override;

private:
    friend Reflection;

    void OnSelectLocale(ButtonLanguage* chosen);

    /// The template of all entries.
    Ref<ButtonLanguage> btnLocale;
    std::vector<Ref<ButtonLanguage>> btns;
    Ref<SceneObject> btnConfirm;

    Callback<std::string> onChosenLocale;
    std::string chosenLocale; ///< selected, but not yet confirmed
    std::string confirmedLocale;
};
