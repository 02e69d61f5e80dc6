/*
 * Runs the home scene against a practice server and reads the player's gold, gems, guild, team and
 * chest button from the scene's objects. The fixture signs Mila in before a test begins, and each
 * test then starts the scene and runs frames until the expected objects are there. The helpers
 * look objects up anew on each call, so they also work after a restart has replaced the scene.
 */
#include "../store/PracticeStoreTest.h"
#include "app/Installation.h"
#include "config/SceneNames.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"

namespace {

/// Mila, who has signed in, sees the greeting.
class PlayerSummaryTest : public PracticeStoreTest {
protected:
    PlayerSummaryTest() {
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Finish(StoreActions::GetGameProfiles({mila}));
    }

    static std::string TextOf(const char* id) { return Scenes::Find(id)->GetComponent<Label>()->GetText(); }
    /// "Plant 556 …"
    static std::string Team() {
        std::string all;
        for (SceneObject* entry : Scenes::Find("team")->GetChildren()) {
            // Inactive entries are left out, so only the visible members of the team count.
            if (!entry->IsActive()) continue;
            // Each text is followed by a space, the last one too, which is why the expected team
            // ends with a space.
            for (const char* id : {"class", "health"})
                all += entry->Find(id)->GetComponent<Label>()->GetText() + ' ';
        }
        return all;
    }
    /// None while no chest is ready.
    static SceneObject* OpenChest() { return Scenes::Find("openChest"); }
};

TEST_F(PlayerSummaryTest, OpensAChestAndRemembers) {
    const std::string team = "Plant 556 Beast 376 Aquatic 454 ";
    Scenes::Start(SceneNames::Home);
    ASSERT_TRUE(RunUntil([] { return OpenChest() && !Team().empty(); }));
    EXPECT_EQ(TextOf("gold"), "1,250");
    EXPECT_EQ(TextOf("gems"), "120");
    EXPECT_EQ(TextOf("guild"), "The Teapot Order");
    EXPECT_EQ(Team(), team);

    // No frame runs between the two clicks, so the second one comes before the scene can remove
    // the button.
    for (int i = 0; i < 2; ++i) OpenChest()->GetComponent<Button>()->Click();
    ASSERT_TRUE(RunUntil([] { return !OpenChest(); }));
    const std::string richer = TextOf("gold");
    EXPECT_NE(richer, "1,250");
    const std::string log = server.Ask("/practice/log").body;
    // The first and the last match are at the same place only if the log doesn't mention the path
    // twice.
    EXPECT_EQ(log.find("chests/open"), log.rfind("chests/open")) << "a double click opens one";
    for (int i = 0; i < 50; ++i) Frame::Run(); // what has changed is stored

    Frame::Shutdown();
    // From here on requests under /v1 get no answer, so the values below have to come from what
    // was stored before the shutdown.
    server.Command("faults", R"({"path": "/v1", "do": "hang", "times": 100})");
    GameServerAPI::TouchInstance();
    ASSERT_TRUE(RunUntil([] { return GameServerAPI::Instance()->IsInitialized(); }));
    Scenes::Start(SceneNames::Home);
    ASSERT_TRUE(RunUntil([] { return Scenes::Find("gold"); }));
    EXPECT_EQ(TextOf("gold"), richer);
    EXPECT_EQ(TextOf("guild"), "The Teapot Order");
    EXPECT_EQ(Team(), team);
    EXPECT_FALSE(OpenChest());
}

TEST_F(PlayerSummaryTest, OffersNoChestThatIsOpen) {
    Scenes::Start(SceneNames::Home);
    ASSERT_TRUE(RunUntil([] { return OpenChest() && TextOf("gold") == "1,250"; }));
    // The request for the chest is disturbed, yet the button must go and the gold must change.
    server.Command("faults", R"({"path": "/chests/open", "do": "cut"})");
    OpenChest()->GetComponent<Button>()->Click();
    EXPECT_TRUE(RunUntil([] { return !OpenChest() && TextOf("gold") != "1,250"; }));
}

} // namespace
