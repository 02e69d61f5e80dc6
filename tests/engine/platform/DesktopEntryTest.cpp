/*
 * Checks that installing a desktop entry also makes the program the handler of its link scheme,
 * without overriding choices of the user. The fixture points the XDG folders into a fresh folder,
 * so the real settings stay untouched, and unsets both variables at the end. Tests call Install,
 * then compare the entry and the list of defaults on disk.
 */
#include "engine/platform/DesktopEntry.h"
#include "FreshFolder.h"

#include "engine/core/Log.h"

namespace {

class DesktopEntryTest : public FreshFolder {
protected:
    DesktopEntryTest() {
        setenv("XDG_DATA_HOME", (root + "/data").c_str(), 1);
        setenv("XDG_CONFIG_HOME", (root + "/config").c_str(), 1);
    }
    ~DesktopEntryTest() override {
        unsetenv("XDG_DATA_HOME");
        unsetenv("XDG_CONFIG_HOME");
    }

    /// Installs the entry, and returns its lines that contain the program's path.
    std::string Install(const std::string& program) const {
        DesktopEntry::Install(
            {.id = "game", .name = "A Game", .program = program, .icon = "", .scheme = "play"});
        const std::string text = Files::Read(entry).value_or("");
        // The newline in "\nExec=" avoids a match within "TryExec=", and adding 1 steps over it to
        // find the end of that line. If "TryExec=" is missing, the whole text is returned, so a
        // failure shows what was written.
        const std::size_t first = text.find("TryExec="), end = text.find('\n', text.find("\nExec=") + 1);
        return first < end ? text.substr(first, end - first) : text;
    }

    const std::string entry = root + "/data/applications/game.desktop";
    const std::string defaults = root + "/config/mimeapps.list";
    const std::string ours = "x-scheme-handler/play=game.desktop\n";
};

TEST_F(DesktopEntryTest, IsWrittenOnceAndWhenTheProgramHasMoved) {
    EXPECT_EQ(Install("/games/client"), "TryExec=/games/client\nExec=/games/client %u");
    EXPECT_EQ(Files::Read(defaults), "[Default Applications]\n" + ours);

    // Changes by the user are kept.
    const std::string edited = *Files::Read(entry) + "NoDisplay=true\n";
    Files::Write(entry, edited);
    // With an unchanged program, Install must leave even a deleted list of defaults alone.
    Files::Delete(defaults);
    Install("/games/client");
    EXPECT_EQ(Files::Read(entry), edited);
    EXPECT_FALSE(Files::Exists(defaults));

    // TryExec only doubles backslashes. Exec also quotes the path, doubles the percent sign and
    // escapes twice: a quote becomes \" and then \\", and a backslash ends up as four.
    EXPECT_EQ(Install(R"(/my games/100%/"$a\b)"), R"(TryExec=/my games/100%/"$a\\b
Exec="/my games/100%%/\\"\\$a\\\\b" %u)");
}

TEST_F(DesktopEntryTest, TheUsersOtherChoicesStay) {
    // The entry under "Added Associations" names no default, so ours is still added, right below
    // the header of the proper group.
    const std::string others = "# mine\n[Added Associations]\nx-scheme-handler/play=a.desktop\n"
                               "[Default Applications]\ntext/html=b.desktop\n[Removed Associations]\n";
    Place("elsewhere", others);
    std::filesystem::create_directories(root + "/config");
    // The list must be written through the link, as replacing the link would detach the user's own
    // file.
    std::filesystem::create_symlink(root + "/elsewhere", defaults);
    Install("/games/client");
    const std::string group = "[Default Applications]\n";
    std::string expected = others;
    expected.insert(expected.find(group) + group.size(), ours);
    EXPECT_EQ(Files::Read(defaults), expected);
    EXPECT_TRUE(std::filesystem::is_symlink(defaults));

    const std::string chosen = "[Default Applications]\nx-scheme-handler/play=other.desktop;\n";
    Files::Write(defaults, chosen);
    Install("/new/client");
    EXPECT_EQ(Files::Read(defaults), chosen);

    Files::Delete(defaults);
    // A choice in the data folder counts as well, so no list is created in the config folder.
    Place("data/applications/mimeapps.list", chosen);
    Install("/newest/client");
    EXPECT_FALSE(Files::Exists(defaults));
}

TEST_F(DesktopEntryTest, WhereNothingCanBeWrittenOnlyTheLogTells) {
    // A file in place of the data folder makes it impossible to create the folders below it.
    Place("data", "no folder");
    const Log::Capture log;
    EXPECT_EQ(Install("/games/client"), "");
    EXPECT_TRUE(log.Contains("game.desktop")) << log.Text();
}

} // namespace
