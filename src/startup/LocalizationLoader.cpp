#include "startup/LocalizationLoader.h"

#include "app/constants/GameConstants.h"
#include "config/AppFlags.h"
#include "config/PrefKeys.h"
#include "config/ViewNames.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "home/LanguagePickerData.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

namespace LocalizationLoader {

namespace {

/// The packaged tables and, if there is one, a local file that overrides them. With it, writers can test
/// texts on the screens before the login.
std::vector<std::string> GetStartupTables() {
    std::vector<std::string> tables = LocalizationManager::GetPackagedTables();
    if (auto own = Files::Read(DataFolder::File(GameConstants::OverrideInitLocalization)))
        tables.push_back(std::move(*own));
    return tables;
}

/// Saves the language for the next start whenever the player switches to another one. Does nothing until the
/// player has chosen a language for the first time.
void SaveLanguageOnSwitch() {
    static const Callback<std::string, bool> save([](const std::string& locale, bool hasSucceeded) {
        if (hasSucceeded && Preferences::Has(PrefKeys::Language))
            Preferences::SetText(PrefKeys::Language, locale);
    });
    LocalizationManager::onSwitchedLanguage.Set(save);
}

/// The device's language if the game supports it, or else English.
std::string GetSystemLocale() {
    const auto& known = LocalizationManager::SupportedLanguages;
    const auto found = std::ranges::find(known, Device::Language());
    return found == known.end() ? "en" : *found;
}

} // namespace

void Init(Callback<> onLoaded) {
    const std::string stored =
        AppFlags::ActiveMutipleLanguages ? Preferences::GetText(PrefKeys::Language) : "en";
    const std::string locale = stored.empty() ? GetSystemLocale() : stored;
    LocalizationManager::Init(&GetStartupTables, locale);
    // The language is saved only if the player has chosen one. Otherwise the next start asks again.
    const auto finish = [onLoaded](const std::string& chosen) {
        if (!chosen.empty()) Preferences::SetText(PrefKeys::Language, chosen);
        SaveLanguageOnSwitch();
        onLoaded();
    };
    if (!stored.empty()) return finish(stored);
    const LanguagePickerData data{.onChosenLocale = finish, .defaultLocale = locale};
    const BaseUIView* question =
        UIManager::Instance()->Show(ViewNames::SelectLanguage, {.initData = data, .faderAlpha = 0.4f});
    if (!question) finish("");
}

} // namespace LocalizationLoader
