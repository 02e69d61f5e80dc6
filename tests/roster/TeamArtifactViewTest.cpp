/*
 * Checks that a team's artifact is shown as soon as it is chosen, then saved on the server, and
 * taken back if saving fails. SetUp replaces the inventory's layout with one whose view does
 * nothing but keep its opening data. Choose opens it through the team's button and calls the
 * callback in that data, as a player's pick would.
 */
#include "roster/TeamArtifactView.h"

#include "SignedIn.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "models/economy/ArtifactsData.h"
#include "ui/framework/BaseUIView.h"
#include "ui/goods/InventoryViewData.h"

#include <filesystem>
#include <fstream>

namespace {

/// Replaces the inventory, and keeps the arguments with which it was opened.
class SampleInventory : public BaseUIView {
public:
    static inline InventoryViewData opened;

protected:
    void OnBeforeShow(const Any& data) override { opened = data.Get<InventoryViewData>(); }
};

} // namespace

// Makes the class known by its name, which is how the XML written in SetUp refers to it.
REFLECT(SampleInventory, BaseUIView) {}

namespace {

class TeamArtifactViewTest : public SignedIn {
protected:
    void SetUp() override {
        const std::filesystem::path folder = std::filesystem::path(DataFolder::Path()) / "inventory";
        std::filesystem::create_directories(folder / "views/NewUI");
        // The temporary stream is closed at the end of this statement, so the file is complete
        // before its folder is added.
        std::ofstream(folder / "views/NewUI/Inventory.xml") << "<view type=\"SampleInventory\"/>";
        Resources::AddFolder(folder);
        Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    }
    // Otherwise a later test could get the replaced inventory from the cache.
    ~TeamArtifactViewTest() override { Layout::ClearCache(); }

    /// Opens the inventory, and picks the artifact with this ID, or none if the player doesn't have it.
    static void Choose(const char* id) {
        Find("teamArtifactView")->GetComponent<TeamArtifactView>()->OnClick();
        EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Panel), ViewNames::Inventory);
        SampleInventory::opened.onSelectArtifact(State().GetArtifacts()->Get(id));
        EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Panel), ViewNames::HomeCentre);
    }
    static std::string Saved() { return State().GetTeams()->GetTeamState("1")->artifact; }
};

TEST_F(TeamArtifactViewTest, SavesEachChoice) {
    EXPECT_EQ(TextOf("root"), "Plant");
    Choose("bug");
    EXPECT_EQ(TextOf("root"), "Bug");
    EXPECT_TRUE(RunUntil([] { return Saved() == "bug"; }));
    Choose("none");
    EXPECT_FALSE(Find("root"));
    EXPECT_TRUE(Find("emphasize"));
    EXPECT_TRUE(RunUntil([] { return Saved().empty(); }));

    // Everything after this length was logged later, so the search below looks at new requests
    // alone. Choosing nothing twice needs no second PUT.
    const std::string log = server.Ask("/practice/log").body;
    Choose("none");
    EXPECT_EQ(server.Ask("/practice/log").body.find("PUT", log.size()), std::string::npos);
}

TEST_F(TeamArtifactViewTest, ShowsTheOldArtifactIfSavingFails) {
    server.Command("faults",
                   R"({"path": "/me/teams", "do": "status", "status": 400, "body": {"message": "Not now"}})");
    Choose("bug");
    EXPECT_EQ(TextOf("root"), "Bug");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "Not now"; }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("root") == "Plant"; }));
}

} // namespace
