/*
 * Works the developer console inside a signed-in game: opening it by keys, reading its log,
 * running commands, refusing bad values, exchanging text files and keeping keys from the game. Run
 * uses Look to open the command page and find a row by its label, fills the row's fields in order
 * and runs it. Commands such as Playground ON close the console, while refused values leave it
 * open, so IsOpen also tells whether a command went through.
 */
#include "console/Console.h"
#include "SignedIn.h"

#include "app/kit/DeeplinkContainer.h"
#include "battle/hud/playground/BattleDebugLayer.h"
#include "config/EnvironmentProfiles.h"
#include "console/CommandRow.h"
#include "console/FileBrowserHelper.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "models/PlayerStatData.h"
#include "startup/RemoteConfigController.h"
#include "store/slices/PlayerStatReducer.h"
#include "ui/widgets/choices/EnumSelector.h"
#include "ui/widgets/choices/TabPages.h"

#include <cstdlib>
#include <filesystem>
#include <optional>

namespace {

class ConsoleTest : public SignedIn {
protected:
    // Shown relies on finding the console, so it must be started before a test begins.
    ConsoleTest() { Console::Start(); }

    static Console& Shown() { return *Scenes::FindComponent<Console>(); }
    static bool IsOpen() { return Scenes::Find("Console/window"); }

    /// Opens the console and returns the row of this command.
    static CommandRow& Look(const std::string& name) {
        Shown().Open();
        Shown().GetComponentInChildren<TabPages>()->Open("Commands");
        Frame::Run(0.01);
        for (CommandRow* row : Shown().GetComponentsInChildren<CommandRow>()) {
            if (row->GetComponentInChildren<Label>()->GetText() == name) return *row;
        }
        throw std::out_of_range("there is no command \"" + name + "\"");
    }
    // ASSERT_EQ needs a function that returns void. With a wrong number of values it leaves Run
    // before the command is run, and the test goes on.
    static void Run(const std::string& name, const std::vector<std::string>& values = {}) {
        CommandRow& row = Look(name);
        const auto inputs = row.GetComponentsInChildren<InputField>();
        ASSERT_EQ(inputs.size(), values.size()) << name;
        for (std::size_t i = 0; i < values.size(); ++i) inputs[i]->SetTextSilently(values[i]);
        row.OnRun();
        Frame::Run(0.01);
    }
};

TEST_F(ConsoleTest, TwoPressesOfEscapeOpenItAndOneClosesIt) {
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen());
    Press(Key::Escape);
    EXPECT_TRUE(IsOpen());
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen());
    Press(Key::Escape);
    EXPECT_FALSE(IsOpen()) << "the press that closed it isn't the first of two";
}

TEST_F(ConsoleTest, ShowsTheLog) {
    for (int i = 0; i < 3; ++i) Log::Warning("Again");
    Shown().Open();
    Frame::Run(0.01);
    auto* list = Shown().GetComponentInChildren<RecyclingList>();
    const int all = list->GetCount();
    // Equal lines are merged: the three warnings become one, which makes the list two shorter.
    Shown().OnCollapse(true);
    EXPECT_EQ(list->GetCount(), all - 2);
    Shown().OnClear();
    EXPECT_EQ(list->GetCount(), 0);

    // After a visit to another page, the log shows its latest lines.
    for (int i = 0; i < 100; ++i) Log::Info("{}", i);
    Frame::Run(0.01);
    for (const char* page : {"Commands", "Log"}) {
        Shown().GetComponentInChildren<TabPages>()->Open(page);
        for (int i = 0; i < 2; ++i) {
            // Two lines are written while the log is hidden and two while it is shown. With the
            // 100 above, that makes 104.
            Log::Info("{} {}", page, i);
            Frame::Run(0.01);
        }
    }
    EXPECT_EQ(list->GetEnd(), 104);
}

TEST_F(ConsoleTest, RunsCommands) {
    Run("Playground ON");
    EXPECT_EQ(Preferences::GetInt("test_playground"), 1);
    EXPECT_FALSE(IsOpen());
    Run("Playground OFF");
    EXPECT_EQ(Preferences::GetInt("test_playground"), 0);
    Preferences::SetText("myAddress", "0x123"); // as after signing in
    EXPECT_EQ(Look("Inject My Address").GetComponentInChildren<InputField>()->GetText(), "0x123");
    Run("Inject My Address", {"0xabc"});
    EXPECT_EQ(Preferences::GetText("myAddress"), "0xabc");

    Look("Profile/Change Profile").GetComponentInChildren<EnumSelector>()->ClickRight();
    // No values are passed, since this row has a selector instead of a text field. Run looks the
    // row up again, so the choice just made must survive that.
    Run("Profile/Change Profile");
    EXPECT_EQ(EnvironmentProfiles::Load(""), "dev");
    EXPECT_TRUE(IsOpen()) << "profile commands leave it open";
    Run("Profile/Delete Profile");
    EXPECT_EQ(EnvironmentProfiles::Load(""), "");

    // Captures from here on. The log has to identify the player by ID, but must not contain either
    // of the player's tokens.
    const Log::Capture log;
    Run("Log User Profile");
    EXPECT_TRUE(log.Contains(State().GetLoginData()->userId));
    EXPECT_FALSE(log.Contains(State().GetLoginData()->accountToken));
    EXPECT_FALSE(log.Contains(State().GetLoginData()->gameToken));
}

TEST_F(ConsoleTest, RunsCommandsThatAffectTheGame) {
    Run("Activate Deeplink", {"https://vexo.example/?f=prf&q=0xabc"});
    // Stops here if there is no link, because back() of an empty container is undefined.
    ASSERT_FALSE(DeeplinkContainer::links.empty());
    EXPECT_EQ(DeeplinkContainer::links.back()["q"].Text(), "0xabc");
    DeeplinkContainer::links.clear();

    const auto getTier = [] { return State().GetPlayerStat()->ranking.tier; };
    Finish(StoreActions::GetPlayerStats());
    Finish(StoreActions::Persist<PlayerStatReducer>());
    const std::string tier = getTier();
    // Overwrites the slice in memory but not the copy persisted above, from which the command must
    // then bring back the tier. The assertion below proves that there is something to restore.
    Finish(StoreActions::RestoreData(PlayerStatReducer::Name(), "{}"));
    ASSERT_NE(getTier(), tier);
    Run("Restore State", {PlayerStatReducer::Name()});
    EXPECT_TRUE(RunUntil([&] { return getTier() == tier; }));

    EnvironmentConfig::Profile = "dev"; // other profiles don't allow debugging
    Run("DebugBattle ON");
    EXPECT_TRUE(BattleDebugLayer::IsDebugPanelEnabled());
    Run("DebugBattle OFF");
    EXPECT_FALSE(BattleDebugLayer::IsDebugPanelEnabled());
    // The profile is static, so it would otherwise stay dev for later tests.
    EnvironmentConfig::Profile = "production";

    const std::string file = "/content/vexo-app-config-base-dev.json";
    Run("Override Remote Config", {server.Address() + file});
    EXPECT_TRUE(RunUntil([&] { return CountRequests(file) == 1; }));
    EXPECT_FALSE(IsOpen());
}

TEST_F(ConsoleTest, RejectsInvalidValues) {
    Run("Schedule Notification", {"Hello", "", "soon"});
    EXPECT_TRUE(IsOpen());
    Run("Override Remote Config", {"http://somewhere.test/config.json"});
    EXPECT_EQ(Preferences::GetText(RemoteConfigController::OverrideRemoteConfigKey()), "");
}

/// A script replaces the system's file dialog and returns a file of our choice.
TEST_F(ConsoleTest, SavesAndLoadsTextFiles) {
    const std::string folder = DataFolder::Path() + "/kept";
    const std::string dialog = folder + "/bin/zenity";
    // Copied, because setenv may invalidate the pointer that getenv returns.
    const std::string usualPath = getenv("PATH");
    // The script's folder comes first, so this zenity is found before an installed one.
    setenv("PATH", (folder + "/bin:" + usualPath).c_str(), 1);
    const auto answer = [&](const std::string& chosen) {
        Files::Write(dialog, "#!/bin/sh\necho '" + chosen + "'\n");
        std::filesystem::permissions(dialog, std::filesystem::perms::owner_all);
    };
    // Tells no answer yet from the empty text that a cancelled dialog yields.
    std::optional<std::string> read;
    const auto readAgain = [&] {
        read.reset();
        FileBrowserHelper::GetData("notes.txt", [&](const std::string& text) { read = text; });
        return RunUntil([&] { return read.has_value(); });
    };
    bool isSaved = false;
    answer(folder); // if the player chooses a folder, the file is saved in it
    FileBrowserHelper::SaveFile("notes.txt", "Hello", [&] { isSaved = true; });
    EXPECT_TRUE(RunUntil([&] { return isSaved; }));
    EXPECT_EQ(FileBrowserHelper::GetDefaultPath("other.txt"), folder + "/other.txt");
    answer(folder + "/notes.txt");
    EXPECT_TRUE(readAgain());
    EXPECT_EQ(read, "Hello");
    answer("");
    EXPECT_TRUE(readAgain());
    EXPECT_EQ(read, "") << "cancelled";
    setenv("PATH", usualPath.c_str(), 1);
}

/// Return mustn't close a message behind the console.
TEST_F(ConsoleTest, TheGameGetsNoKeysWhileItIsOpen) {
    Show(ViewNames::Settings);
    UIManager::Instance()->ShowMessagePopup("", "Read me");
    // Keys are ignored while input is paused, which would make the check below pass for the wrong
    // reason.
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    EventSystem::Select(nullptr);
    Shown().Open();
    Frame::Run(0.01);
    Press(Key::Return);
    EXPECT_NE(Seen(), ViewNames::Settings) << "the message is still open";
    Shown().Close();
    // The same key now closes the message, so it was the console that held it back.
    Press(Key::Return);
    EXPECT_EQ(Seen(), ViewNames::Settings);
}

} // namespace
