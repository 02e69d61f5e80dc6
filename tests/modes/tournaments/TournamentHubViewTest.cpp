/*
 * Checks the list of tournaments: its order, filters, search, pages and recovery from failed
 * loads. The tests read the titles of the visible entries in sequence and compare them with an
 * expected string, polling because the list is filled asynchronously. One test fills the server
 * with many tournaments to measure how much work each typed letter causes.
 */
#include "modes/tournaments/TournamentHubView.h"

#include "SignedIn.h"
#include "engine/ui/Dropdown.h"

#include <ctime>

namespace {

/// Mila takes part in "Sunday Stumble", which is running, and "The Grand Muddle", which is over.
class TournamentHubViewTest : public SignedIn {
protected:
    // Hidden labels are skipped, as the scene may hold entries that aren't in use. Each name is
    // followed by a comma and a space, the last one too, so expected strings must end that way.
    static std::string GetNames() {
        std::string names;
        for (const Label* label : Scenes::FindComponents<Label>()) {
            if (label->GetObject()->name == "tmpName" && label->IsActiveAndEnabled())
                names += label->GetText() + ", ";
        }
        return names;
    }
    static bool ShowsTournaments(const std::string& names) {
        return RunUntil([&] { return GetNames() == names; });
    }
    static void Filter(int index) { Find("dropdownFilter")->GetComponent<Dropdown>()->SetValue(index); }
};

TEST_F(TournamentHubViewTest, OwnTournamentsComeFirstAndFiltersNarrowTheList) {
    Show(ViewNames::TournamentHub);
    const char* all = "#2: Sunday Stumble, #3: The Grand Muddle, #1: Puddle Cup, #6: Four O'Clock Sharp, "
                      "#5: Marmalade Society, #4: Kites in the Cellar, ";
    EXPECT_TRUE(ShowsTournaments(all)) << GetNames();

    const std::pair<int, const char*> filters[] = {
        {1, "#6: Four O'Clock Sharp, "},
        {2, "#1: Puddle Cup, #6: Four O'Clock Sharp, #5: Marmalade Society, "},
        {3, "#2: Sunday Stumble, "},
        {5, "#3: The Grand Muddle, "},
    };
    for (const auto& [filter, names] : filters) {
        Filter(filter);
        EXPECT_TRUE(ShowsTournaments(names)) << filter << ": " << GetNames();
        EXPECT_TRUE(Find("iconFilter"));
    }
    // Index 0 shows all tournaments again, so the search below isn't narrowed by the last filter.
    Filter(0);
    Tap("inputSearch");
    // The capitals also show that case doesn't matter.
    Type("WET feet"); // part of a description
    EXPECT_TRUE(ShowsTournaments("#1: Puddle Cup, ")) << GetNames();
    // Adds to the text already typed, and nothing contains "WET feet?".
    Type("?");
    EXPECT_TRUE(ShowsTournaments("")) << GetNames();
    EXPECT_NE(TextOf("message").find("No tournament fits"), std::string::npos);
}

TEST_F(TournamentHubViewTest, SearchesAThousandTournamentsWhileTyping) {
    server.Command("fill", R"({"tournaments": 1000})");
    Show(ViewNames::TournamentHub);
    // The 1000 new tournaments and the six others fill 101 pages of ten.
    ASSERT_TRUE(RunUntil([] { return TextOf("tmpPage") == "1/101"; })) << TextOf("tmpPage");
    Tap("buttonNext");
    EXPECT_EQ(TextOf("tmpPage"), "2/101");

    Tap("inputSearch");
    const std::clock_t start = std::clock(); // CPU time, since other programs may be running, too
    const std::string word = "velvet umbrella";
    // Typing letter by letter makes the search run for every prefix, 15 times in all. The limit
    // below applies to the average.
    for (const char letter : word) Type(std::string(1, letter));
    const double took = 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    RecordProperty("millisecondsPerLetter", std::to_string(took / static_cast<double>(word.size())));
    EXPECT_LT(took / static_cast<double>(word.size()), 100); // by then, a fast typist types the next letter
    // The search began on page 2 and has to return to the first page of its results.
    EXPECT_TRUE(RunUntil([] { return TextOf("tmpPage").starts_with("1/"); }));
    EXPECT_NE(GetNames().find("Velvet Umbrella"), std::string::npos);
    EXPECT_EQ(GetNames().find("Soggy"), std::string::npos);
}

TEST_F(TournamentHubViewTest, FailedListsCanBeRetried) {
    Break("/tournaments", "status", 2); // both lists: all tournaments and the player's own
    Show(ViewNames::TournamentHub);
    ASSERT_TRUE(RunUntil([] { return Find("retry") != nullptr; }));
    // Both faults are used up by now, so this attempt gets both lists. Mila's own tournament in
    // first place shows that hers was loaded, too.
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return GetNames().starts_with("#2: Sunday Stumble"); })) << GetNames();
}

} // namespace
