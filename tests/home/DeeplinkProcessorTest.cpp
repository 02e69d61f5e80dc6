/*
 * Feeds links into DeeplinkContainer and checks which screen DeeplinkProcessor opens and with what
 * data. A link waits in the container until the processor takes it in a later frame, so Follow()
 * runs a moment before anything is compared. Opened() puts the front screen's name and data into
 * one text, which lets a table of links cover valid and refused ones alike.
 */
#include "home/DeeplinkProcessor.h"

#include "UITest.h"
#include "app/kit/DeeplinkContainer.h"
#include "config/ViewNames.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "modes/tournaments/TournamentDetailViewData.h"
#include "ui/people/ProfileViewData.h"

#include <filesystem>
#include <fstream>

namespace {

class DeeplinkProcessorTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        // The container's links are static, so leftovers of an earlier test would be opened here.
        DeeplinkContainer::links.clear();
        SceneObject::Create("links")->AddComponent<DeeplinkProcessor>();
    }
    void TearDown() override {
        UITest::TearDown();
        std::filesystem::remove_all(folder);
    }

    /// Creates layouts for the screens that the links open.
    void Build() {
        for (const char* view : {ViewNames::BattleLog, ViewNames::Guild, ViewNames::TournamentDetail,
                                 ViewNames::Profile, "NewUI/Shelf"}) {
            const auto file = folder / "views" / (std::string(view) + ".xml");
            std::filesystem::create_directories(file.parent_path());
            std::ofstream(file) << "<view type=\"StoryView\"/>";
        }
        Resources::AddFolder(folder.string());
        Layout::ClearCache();
    }
    static void Follow(const std::string& link) {
        DeeplinkContainer::OnDeepLinkActivated(link);
        Run(0.1);
    }
    /// Returns the screen in front and the data that it was shown with, such as "NewUI/Guild teapots".
    static std::string Opened() {
        const BaseUIView* view = Manager().GetCurrentView();
        if (!view) return "";
        const Any& data = view->GetViewProperty().Data;
        std::string text = data.Get<std::string>();
        if (const auto* profile = data.As<ProfileViewData>()) text = profile->userId;
        if (const auto* tournament = data.As<TournamentDetailViewData>())
            text = std::to_string(tournament->id);
        for (const std::string& one : data.Get<std::vector<std::string>>()) text += one + ";";
        return view->GetViewProperty().Name + " " + text;
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("links" + std::to_string(getpid()));
};

TEST_F(DeeplinkProcessorTest, OpensValidLinksAndIgnoresOthers) {
    // Values are decoded before use, so "%20" becomes a space and "1f%0A" is refused for its line
    // break. The matchmaking screen stays closed however its path is written, and in a list of
    // screens it stops the whole link: the shelf in front of it isn't opened either.
    const std::pair<const char*, const char*> cases[] = {
        {"f=rpl&q=1f-2A", "CommonConfirmPopup "},
        {"f=gld&q=tea%20pots", "NewUI/Guild tea pots"},
        {"f=tour&q=42", "NewUI/TournamentDetail 42"},
        {"f=prf&q=0x12", "NewUI/Profile 0x12"},
        {"f=ui&q=NewUI/Shelf(gems, 2)", "NewUI/Shelf gems;2;"},
        {"f=ui&q=Home/MatchMaking()", "A "},
        {"f=ui&q=NewUI/Shelf(); Home/.//MatchMaking (PvP)", "A "},
        {"f=rpl&q=http%3A%2F%2Felsewhere.test", "A "},
        {"f=rpl&q=1f%0A", "A "},
        {"f=tour&q=final", "A "},
        {"f=gld&q=", "A "},
        {"f=prf", "A "},
        {"f=shop&q=1", "A "},
    };
    Build();
    for (const auto& [query, opened] : cases) {
        Manager().HideAll();
        // Puts a known screen in front, so that "A " means that the link opened nothing.
        Show("A");
        Follow(std::string("vexo://open?") + query);
        EXPECT_EQ(Opened(), opened) << query;
        // Ignored links have to be removed too, or they would be tried again.
        EXPECT_TRUE(DeeplinkContainer::links.empty());
    }
}

TEST_F(DeeplinkProcessorTest, ShowsAToastIfTheScreenIsMissing) {
    ASSERT_TRUE(Layout::Exists("views/UIManager")) << "exists, but isn't a screen";
    // Build() wasn't called, so the shelf has no layout at all. The second one has a layout, but
    // no screen in it.
    for (const char* query : {"f=ui&q=NewUI/Shelf()", "f=ui&q=UIManager()"}) {
        Follow(std::string("vexo://open?") + query);
        EXPECT_EQ(Seen(), "");
        ASSERT_NE(Seen("Toast"), "") << query;
        EXPECT_EQ(Manager().GetObject()->Find("Toast")->GetComponentInChildren<Label>()->GetText(),
                  "Opens soon!");
        Manager().HideAll(true);
    }
}

TEST_F(DeeplinkProcessorTest, OpensOnlyTheFirstPendingLink) {
    Build();
    // Both links arrive before the processor gets a frame, so it finds them together.
    DeeplinkContainer::OnDeepLinkActivated("vexo://open?f=prf&q=first");
    DeeplinkContainer::OnDeepLinkActivated("vexo://open?f=prf&q=second");
    Run(0.2);
    EXPECT_EQ(Opened(), "NewUI/Profile first");
}

} // namespace
