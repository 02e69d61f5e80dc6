/*
 * Opens the news from the home screen and from the banner, and checks tabs, pages, pictures and
 * the dot for unread news. Configure has to come before ShowHome, because the buttons depend on
 * the downloaded configuration. The helpers read the state from the scene objects themselves, such
 * as the "filled" mark of a selected button, and tap by position as a player would.
 */
#include "../screens/SignedIn.h"

#include "engine/platform/Preferences.h"
#include "engine/ui/RawImage.h"
#include "store/config/WikiConfig.h"

namespace {

class NewsTest : public SignedIn {
protected:
    // Clears what a test has stored, so that the next one starts with unread news again.
    ~NewsTest() override { Preferences::DeleteAll(); }

    // The changes are pasted in as raw JSON, so they must be a complete object. The default gives
    // {"configuration": {"config": {}}}.
    void Configure(const std::string& changes = "{}") const {
        server.Command("config", R"({"configuration": {"config": )" + changes + "}}");
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
    }
    static void ShowHome() { Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false}); }
    static bool HasDot() {
        // The dot is only read after a frame, so that it reflects the latest change.
        Frame::Run();
        return Find("news")->Find("alert")->IsActive();
    }
    static bool SeesPicture() {
        return RunUntil([] { return Find("fullPage")->GetComponent<RawImage>()->IsEnabled(); });
    }
    /// Returns the index of the selected button in a row; -1 if the row is hidden.
    static int ChosenOf(const char* row) {
        const SceneObject* buttons = Find(row);
        if (!buttons) return -1;
        int chosen = 0;
        for (const SceneObject* button : buttons->GetChildren()) {
            if (button->Find("filled")->IsActive()) return chosen;
            ++chosen;
        }
        // No button is filled, so this returns the number of buttons, which is no valid index and
        // can't be mistaken for a selection.
        return chosen;
    }
    static void Choose(const char* row, std::size_t index) {
        // Input may still be paused by a view that is opening or closing, and the tap has to
        // arrive.
        RunUntil([] { return !EventSystem::IsPaused(); });
        const SceneObject* buttons = Find(row);
        // A failure here only leaves this helper, and the calling test goes on.
        ASSERT_TRUE(buttons) << row;
        Hands::Tap(PlaceOf(*buttons->GetChildren()[index]));
        Frame::Run();
    }
};

TEST_F(NewsTest, TheDotDisappearsWithTheLastUnreadNews) {
    Configure();
    ShowHome();
    EXPECT_TRUE(HasDot());
    Tap("news");
    ASSERT_TRUE(Sees(ViewNames::HomNewsView));
    EXPECT_TRUE(SeesPicture());
    EXPECT_FALSE(Find("pageButtons")) << "a single page needs no dots";
    Tap("close");
    EXPECT_TRUE(HasDot()) << "the second news is still unread";
    Tap("news");
    ASSERT_TRUE(Sees(ViewNames::HomNewsView));
    // The second news counts as read once its own tab has been opened. Closing the view alone left
    // the dot on.
    Choose("subTabButtons", 1);
    EXPECT_TRUE(SeesPicture());
    Tap("close");
    EXPECT_FALSE(HasDot());
}

TEST_F(NewsTest, TheSelectionStaysInRange) {
    Configure();
    ShowHome();
    Tap("news");
    ASSERT_TRUE(Sees(ViewNames::HomNewsView));
    Choose("mainTabButtons", 1);
    EXPECT_EQ(ChosenOf("subTabButtons"), -1);
    // The fourth page is chosen on purpose: the first main tab has a single page, so going back
    // with index 3 would point past its end.
    Choose("pageButtons", 3);
    EXPECT_EQ(ChosenOf("pageButtons"), 3);
    EXPECT_TRUE(SeesPicture());
    Choose("mainTabButtons", 0);
    EXPECT_EQ(ChosenOf("pageButtons"), -1);
    EXPECT_TRUE(SeesPicture());
    Tap("close");

    // When the view is shown again, there may be fewer tabs than before, or an empty one.
    Show(ViewNames::HomNewsView, {.initData = WikiConfig{{{.id = "empty"}}}});
    EXPECT_FALSE(Find("fullPage")->GetComponent<RawImage>()->IsEnabled());
    Tap("close");
}

TEST_F(NewsTest, ManyTabsCanBeScrolled) {
    WikiConfig many{{{.id = "guides"}, {.id = "more"}}};
    for (int i = 0; i < 12; ++i) many.mainTabs[0].subTabs.push_back({.name = "Part " + std::to_string(i)});
    Show(ViewNames::HomNewsView, {.initData = many});
    const SceneObject* tabs = Find("subTabButtons");
    const Vec2 first = PlaceOf(*tabs->GetChildren().front()), last = PlaceOf(*tabs->GetChildren().back());
    // Each drag covers 300 units in y. The last tab has to move further than a single drag does.
    Drag(first + Vec2{0, -300}, first);
    Drag(first + Vec2{0, -300}, first);
    EXPECT_GT(PlaceOf(*tabs->GetChildren().back()).y, last.y + 300);
}

TEST_F(NewsTest, FailedPicturesCanBeLoadedAgain) {
    Configure();
    // The fault must be used up by the first download, since the retry is expected to succeed.
    Break("/news/festival.png", "status");
    ShowHome();
    Tap("news");
    ASSERT_TRUE(RunUntil([] { return Find("retry") != nullptr; }));
    Tap("retry");
    EXPECT_TRUE(SeesPicture());
    EXPECT_FALSE(Find("retry"));
}

TEST_F(NewsTest, TheButtonIsHiddenWithoutPages) {
    // Null removes the pages of both entries, and with them both buttons.
    Configure(R"({"wiki": null, "banner": null})");
    ShowHome();
    EXPECT_FALSE(Find("news"));
    EXPECT_FALSE(Find("banner"));
}

TEST_F(NewsTest, TheBannerOpensItsOwnPages) {
    Configure();
    ShowHome();
    ASSERT_TRUE(RunUntil([] { return Find("banner") != nullptr; }));
    Tap("banner");
    ASSERT_TRUE(Sees(ViewNames::HomNewsView));
    EXPECT_TRUE(SeesPicture());
    EXPECT_FALSE(Find("mainTabButtons"));
}

} // namespace
