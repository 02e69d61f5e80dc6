/*
 * Starts the localization with an empty data folder, so that the view asks for a language, and
 * then chooses one by clicks, taps or keys. The counter "loaded" tells when the start goes on: it
 * stays at 0 while the view is open and rises once per finished Init. Selecting an entry changes
 * nothing but the mark in the list, and the current locale follows when the choice is confirmed.
 */
#include "home/SelectLanguageView.h"

#include "UITest.h"
#include "config/AppFlags.h"
#include "config/PrefKeys.h"
#include "config/ViewNames.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Preferences.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Button.h"
#include "localization/LocalizationManager.h"
#include "startup/LocalizationLoader.h"

#include <SDL_hints.h>

#include <filesystem>

namespace {

/// Simulates the very first start on a Japanese device, with the choice of languages enabled.
class SelectLanguageViewTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        DataFolder::Use(folder);
        AppFlags::ActiveMutipleLanguages = true;
        SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, "ja_JP"); // SDL may read LANG only when it starts
        // The callback is kept until the player has confirmed or closed the view, which is why
        // "loaded" is still 0 when a test begins.
        LocalizationLoader::Init([this] { ++loaded; });
        Run(0.4);
    }
    void TearDown() override {
        // The hint, the flag and the data folder are global, so they are put back for the tests
        // that follow. The folder is deleted last, when it is no longer in use.
        SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, nullptr);
        AppFlags::ActiveMutipleLanguages = false;
        UITest::TearDown();
        Preferences::DeleteAll();
        DataFolder::Use("");
        std::filesystem::remove_all(folder);
    }

    static std::vector<ButtonLanguage*> Entries() {
        return Manager().GetObject()->GetComponentsInChildren<ButtonLanguage>();
    }
    static void Click(const std::string& name) {
        Manager().GetObject()->Walk(false, [&](const SceneObject& one) {
            if (one.name == name) one.GetComponent<Button>()->Click();
            return one.name == name;
        });
        Run(0.2);
    }
    /// Returns the languages in the order of their buttons, with the selected one in brackets.
    static std::string Shown() {
        std::string shown;
        for (const ButtonLanguage* entry : Entries()) {
            const bool isChosen = entry->GetObject()->Find("bg")->IsActive();
            shown += isChosen ? "[" + entry->Locale() + "]" : entry->Locale();
        }
        return shown;
    }

    int loaded = 0;
    // The process id keeps test programs that run at the same time out of each other's folders.
    const std::string folder =
        std::filesystem::temp_directory_path() / ("language" + std::to_string(getpid()));
};

TEST_F(SelectLanguageViewTest, StartsWithTheDevicesLanguage) {
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "ja");
    // The locales are joined without a separator: en, es, zh, ja and vi, with ja selected. So
    // Entries()[1] is es and Entries()[4] is vi.
    EXPECT_EQ(Shown(), "eneszh[ja]vi");
    EXPECT_EQ(loaded, 0);
    Click("btnConfirm");
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(Preferences::GetText(PrefKeys::Language), "ja");
    EXPECT_EQ(Seen(), "");

    // With a saved choice, Init calls back before it returns, so no frames have to run here.
    LocalizationLoader::Init([this] { ++loaded; });
    EXPECT_EQ(loaded, 2) << "the choice is saved";

    Manager().Show(ViewNames::SelectLanguage);
    EXPECT_EQ(Shown(), "eneszh[ja]vi") << "the current language is selected";
}

TEST_F(SelectLanguageViewTest, ConfirmsTheLastSelection) {
    // Selects es and then vi. The second selection replaces the first, and ja stays in use until
    // the button is clicked.
    Entries()[1]->OnClickMe();
    Entries()[4]->OnClickMe();
    EXPECT_EQ(Shown(), "eneszhja[vi]");
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "ja");
    Click("btnConfirm");
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "vi");
    EXPECT_EQ(Preferences::GetText(PrefKeys::Language), "vi");
    EXPECT_EQ(loaded, 1);
}

TEST_F(SelectLanguageViewTest, CanBeUsedWithTheKeyboard) {
    // Moves from the button up to the first language, selects it, moves back and confirms.
    using enum Key;
    // From the button, five steps up pass vi, ja, zh and es and end at en. The first Return
    // selects en, five Tabs lead back to the button, and the second Return confirms. The check
    // before each key proves that the first Return didn't confirm already.
    for (const Key key : {Up, Up, Up, Up, Up, Return, Tab, Tab, Tab, Tab, Tab, Return}) {
        EXPECT_EQ(loaded, 0);
        Stage::Inject({.type = InputEvent::Type::KeyDown, .key = key});
        Run(0.1);
    }
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "en");
}

TEST_F(SelectLanguageViewTest, ReturnConfirmsTheTappedLanguage) {
    Tap(PlaceOf(*Entries()[4]->GetObject()));
    // After a tap, Return confirms at once, while on a language reached with the keys it selects.
    Press(Key::Return);
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "vi");
    EXPECT_EQ(loaded, 1);
}

TEST_F(SelectLanguageViewTest, ClosingWithoutConfirmingKeepsTheLanguage) {
    Entries()[1]->OnClickMe();
    Tap({5, 5}); // outside the view
    Run(0.5);
    EXPECT_EQ(Seen(), "");
    // Closing the view lets the start go on with the device's language, but saves no choice. The
    // next Init therefore waits again until the view is closed.
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "ja");

    LocalizationLoader::Init([this] { ++loaded; });
    Run(0.4);
    EXPECT_EQ(loaded, 1) << "the next start asks again";
    Press(Key::Escape);
    Run(0.5);
    EXPECT_EQ(loaded, 2);
}

} // namespace
