/*
 * Checks what the client keeps in its data folder between runs: preferences, secrets and the id of
 * the device. Each test has a folder of its own and moves DataFolder away and back, or to another
 * place, to act as a new run or a new installation. Preferences change in memory first and reach
 * their file with Save, while the tests of secrets and the id need no such call.
 */
#include "FreshFolder.h"

#include "engine/core/Log.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Secrets.h"

#include <algorithm>
#include <cmath>

namespace {

class StoredValuesTest : public FreshFolder {
protected:
    /// Makes Preferences read its file again, as the next run of the client does.
    void Restart() {
        // Preferences has to be used while the folder is a different one, so that it notices the
        // change and drops its values. The next access after switching back reads the file, and
        // unsaved changes are gone.
        DataFolder::Use("/nowhere");
        Preferences::Has("");
        DataFolder::Use(root);
    }
};

TEST_F(StoredValuesTest, SavedPreferencesSurviveARestart) {
    Preferences::SetText("name", "\"Ngọc\"\n");
    // The lowest 32-bit number. The values after it are edge cases too: 0.1f must return exactly,
    // and 3 must still be readable as a float although it has no fraction.
    Preferences::SetInt("count", -2147483648);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetFloat("whole", 3);
    // JSON can express neither NAN nor text that isn't valid UTF-8, so neither key may exist after
    // the restart.
    Preferences::SetFloat("no number", NAN);
    Preferences::SetText("no text", "\xff");
    Preferences::Save();
    Preferences::SetInt("unsaved", 1);
    Restart();

    EXPECT_EQ(Preferences::GetText("name"), "\"Ngọc\"\n");
    EXPECT_EQ(Preferences::GetInt("count"), -2147483648);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetFloat("whole"), 3);
    EXPECT_FALSE(Preferences::Has("no number"));
    EXPECT_FALSE(Preferences::Has("no text"));
    EXPECT_FALSE(Preferences::Has("unsaved"));

    // A value of another type isn't converted. The caller gets its own default, as if the key were
    // missing.
    EXPECT_EQ(Preferences::GetInt("name", 7), 7) << "the value is of another type";
    EXPECT_EQ(Preferences::GetText("count", "none"), "none");
    EXPECT_EQ(Preferences::GetFloat("missing", 0.5f), 0.5f);

    Preferences::Delete("name");
    Preferences::Save();
    Restart();
    EXPECT_FALSE(Preferences::Has("name"));
    EXPECT_TRUE(Preferences::Has("count"));
    Preferences::DeleteAll();
    Preferences::Save();
    Restart();
    EXPECT_FALSE(Preferences::Has("count"));
}

TEST_F(StoredValuesTest, BrokenPreferencesAreResetAndBackedUp) {
    // An object that is cut off, valid JSON that isn't an object, and bytes that aren't JSON. Each
    // must give defaults, log a single line for reading and saving together, and leave the old
    // content in the backup, which replaces that of the previous round.
    for (const std::string broken : {"{\"count\": 5", "[1, 2]", "\x01\x02"}) {
        Place("preferences.json", broken);
        Restart();
        const Log::Capture log;
        EXPECT_EQ(Preferences::GetInt("count", 1), 1);
        Preferences::SetInt("count", 2);
        Preferences::Save();
        EXPECT_EQ(std::ranges::count(log.Text(), '\n'), 1) << log.Text();
        EXPECT_EQ(Files::Read(root + "/preferences.json.broken"), broken);
    }
}

TEST_F(StoredValuesTest, SecretsAreOwnerOnlyAndNeverLogged) {
    const Log::Capture log;
    Secrets::Set("accountToken", "top secret");
    EXPECT_EQ(Secrets::Get("accountToken"), "top secret");
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(root + "/secrets").permissions(), perms::owner_all);
    EXPECT_EQ(std::filesystem::status(root + "/secrets/accountToken").permissions(),
              perms::owner_read | perms::owner_write);

    // Storing an empty text removes the file of the secret, so the folder is empty afterwards.
    Secrets::Set("accountToken", "");
    EXPECT_EQ(Secrets::Get("accountToken"), "");
    EXPECT_TRUE(Files::List(root + "/secrets").empty());

    Place("file", "");
    // A folder can't be created below a plain file, so Set fails. The message names the key but
    // not the value, and log has been capturing since the start of the test.
    DataFolder::Use(root + "/file"); // no files can be created here
    Secrets::Set("accountToken", "top secret");
    EXPECT_TRUE(log.Contains("accountToken"));
    EXPECT_FALSE(log.Contains("top secret"));
}

TEST_F(StoredValuesTest, TheDeviceKeepsItsId) {
    const std::string id = Device::UniqueId();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Device::UniqueId(), id);
    // The id belongs to the data folder, so another folder yields another id.
    DataFolder::Use(root + "/other");
    EXPECT_NE(Device::UniqueId(), id);
}

} // namespace
