/*
 * Checks that the chosen quick mode is kept in the preferences and that exactly its panel and pin
 * are shown. The fixture writes a minimal layout with three panels and three radio buttons, and
 * Shown() turns their state into a short text, so that one comparison covers all three modes.
 */
#include "home/ChooseGameMode.h"

#include "UITest.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Toggle.h"

#include <filesystem>
#include <fstream>

namespace {

class ChooseGameModeTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        DataFolder::Use(folder);
        std::filesystem::create_directories(folder + "/views");
        std::ofstream(folder + "/views/Modes.xml")
            << "<view><rect type=\"ChooseGameMode\"><rect id=\"quickModes\"><rect/><rect/><rect/></rect>"
               "<rect id=\"pinButtons\"><radio/><radio/><radio/></rect></rect></view>";
        Resources::AddFolder(folder);
    }
    // Preferences are deleted while the data folder is still the test's own; only then is the
    // folder given up and removed.
    void TearDown() override {
        UITest::TearDown();
        Preferences::DeleteAll();
        DataFolder::Use("");
        std::filesystem::remove_all(folder);
    }

    /// Returns two characters per mode: whether its panel is visible, and whether its pin is on. For example,
    /// "-- -- ## " if the third mode is pinned.
    static std::string Shown() {
        std::string shown;
        const SceneObject* modes =
            Manager().GetObject()->GetComponentInChildren<ChooseGameMode>()->GetObject();
        for (std::size_t i = 0; i < 3; ++i) {
            shown += modes->Find("quickModes")->GetChildren()[i]->IsActive() ? '#' : '-';
            shown += PinOf(i)->GetValue() ? "# " : "- ";
        }
        return shown;
    }
    // Counts through the toggles below the manager, so the pins must be the first ones there.
    static Toggle* PinOf(std::size_t index) {
        return Manager().GetObject()->GetComponentsInChildren<Toggle>()[index];
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("modes" + std::to_string(getpid()));
};

TEST_F(ChooseGameModeTest, RemembersThePinnedMode) {
    // Set before the screen is shown, because the mode is picked up on opening. Modes count from
    // 0, so 2 is the third.
    Preferences::SetInt("selectedQuickMode", 2);
    Show("Modes");
    EXPECT_EQ(Shown(), "-- -- ## ");
    PinOf(1)->Click();
    EXPECT_EQ(Shown(), "-- ## -- ");
    EXPECT_EQ(Preferences::GetInt("selectedQuickMode"), 1);
    // Valid modes are 0 to 2.
    ChooseGameMode::PinQuickMode(4);
    EXPECT_EQ(Shown(), "## -- -- ") << "an unknown mode counts as the first";
}

} // namespace
