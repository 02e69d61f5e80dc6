/*
 * Works the filter page by taps and typing, and checks what reaches the shared VexoFilterQuery.
 * Choices count once apply is tapped, and leaving with Escape drops them. The saved filter
 * outlives the page and belongs to the signed-in player.
 */
#include "roster/VexoFilterView.h"

#include "SignedIn.h"
#include "roster/VexoFilterQuery.h"

namespace {

class VexoFilterViewTest : public SignedIn {
protected:
    /// The filter is stored on the device, so reset it for the next test.
    ~VexoFilterViewTest() override { VexoFilterQuery().Save(); }

    static void Open() { Show(ViewNames::VexoFilter); }
    /// Searches for these words, and taps the part with this ID.
    static void TapPart(const std::string& words, const std::string& id) {
        Tap("searchPartInput");
        // Deletes the words of the previous search; the longest here has ten letters, so twenty
        // presses are enough.
        for (int i = 0; i < 20; ++i) Press(Key::Backspace);
        Type(words);
        Frame::Run(0.1);
        Tap(id);
    }
    static const VexoFilterQuery& Query() { return VexoFilterQuery::Instance(); }
};

TEST_F(VexoFilterViewTest, OnlyAppliedFiltersAreSaved) {
    Open();
    Tap("mysticCheckbox");
    Tap("originCheckbox");
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::VexoFilter; }));
    EXPECT_TRUE(Query().IsDefault());

    Open();
    // If the cancelled choices were still ticked, these taps would untick them and the check of
    // collections would fail.
    Tap("mysticCheckbox");
    Tap("originCheckbox");
    Tap("apply");
    EXPECT_EQ(Query().collections, std::vector<std::string>{"origin"});
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::VexoFilter; }));

    Open();
    Tap("clear");
    Tap("apply");
    EXPECT_TRUE(Query().IsDefault());
}

TEST_F(VexoFilterViewTest, AllowsOnePartPerType) {
    Open();
    TapPart("wave grin", "mouth-wave-grin");
    // The second mouth replaces the first, which leaves one entry instead of two.
    TapPart("growl", "mouth-growl");
    TapPart("switchback", "tail-switchback"); // contains "back", but is a tail
    Tap("apply");
    ASSERT_TRUE(Query().parts);
    EXPECT_EQ(Query().parts->mouth.size(), 1u);
    EXPECT_THAT(Query().parts->mouth, testing::Each(testing::StartsWith("beast-mouth-")));
    EXPECT_EQ(Query().parts->tail.size(), 1u);
    EXPECT_TRUE(Query().parts->back.empty());
}

TEST_F(VexoFilterViewTest, EachPlayerHasTheirOwnFilter) {
    VexoFilterQuery birds;
    birds.classes = {"bird"};
    birds.Save();
    // Saving a separate query also changes the shared one.
    EXPECT_FALSE(Query().IsDefault());
    SignIn("curious@practice.test");
    EXPECT_TRUE(Query().IsDefault());
    SignIn("player@practice.test");
    EXPECT_EQ(Query().classes, birds.classes);
}

} // namespace
