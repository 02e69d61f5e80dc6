/*
 * Checks which guild Vexos the filter's parameters let through, and which parameters the filter
 * view hands back to its opener. Matching is tested directly on Vexos built in memory, while the
 * view is tested by taps, with a callback that records the result.
 */
#include "SignedIn.h"
#include "engine/ui/Toggle.h"
#include "models/creatures/GenesEncoder.h"
#include "social/guild/vexos/GuildVexoFilterParams.h"

namespace {

class GuildVexoFilterTest : public SignedIn {
protected:
    /// Creates a Vexo of the class bird. With `contribution` 3, it is in the collection "Meo II".
    static GuildVexo Make(GuildVexoStatus status, const std::string& owner, const std::string& borrower,
                          int contribution = 0) {
        // Class and contribution are written into genes and read back by FromGenes, so the filter
        // sees them as decoded from a Vexo's genes.
        VexoBodyStructure body;
        body.characterClass = CharacterClass::bird;
        body.contribution = contribution;
        return {.fighterID = 1,
                .ownerID = owner,
                .borrowerID = borrower,
                .status = status,
                .vexo = VexoData::FromGenes(GenesEncoder::Write(body), 1)};
    }
};

TEST_F(GuildVexoFilterTest, EachCriterionSelectsMatchingVexos) {
    using enum GuildVexoStatus;
    const std::string greta = "0x0000000000000000000000000000000000001001";
    const GuildVexo borrowed = Make(wait_to_renew, greta, mila), lent = Make(supporting, mila, greta);
    const GuildVexo rare = Make(GuildVexoStatus::free, greta, "", 3);
    // Values within a criterion are alternatives, but all criteria must fit. In the last row the
    // rare Vexo passes with "meo ii" although it isn't in "Mystic", while the borrowed one is a
    // bird and still fails for its collection. The statuses depend on the player's side: a loan to
    // the player counts as "getting_support" even in wait_to_renew.
    const struct {
        const char* what;
        GuildVexoFilterParams params;
        bool fitsBorrowed, fitsLent, fitsRare;
    } cases[] = {{"nothing", {}, true, true, true},
                 {"helping the player", {.statuses = {"getting_support"}}, true, false, false},
                 {"helping others", {.statuses = {"supporting"}}, false, true, false},
                 {"a class", {.classes = {CharacterClass::beast}}, false, false, false},
                 {"a collection, however it is written", {.collections = {"Meo Ii"}}, false, false, true},
                 {"a class and a collection",
                  {.classes = {CharacterClass::bird}, .collections = {"Mystic", "meo ii"}},
                  false,
                  false,
                  true}};
    for (const auto& one : cases) {
        EXPECT_EQ(one.params.Match(borrowed), one.fitsBorrowed) << one.what;
        EXPECT_EQ(one.params.Match(lent), one.fitsLent) << one.what;
        EXPECT_EQ(one.params.Match(rare), one.fitsRare) << one.what;
    }
}

TEST_F(GuildVexoFilterTest, OnlyAppliedFiltersAreReported) {
    // Declared before the callback that refers to it, and empty until a filter is reported.
    GuildVexoFilterParams told;
    const GuildVexoFilterData data{
        .withStatus = true,
        .paras = {.statuses = {"free"}, .classes = {CharacterClass::bird}, .collections = {"Meo II"}},
        .callback = [&](const GuildVexoFilterParams& params) { told = params; }};
    Show(ViewNames::GuildVexoFilter, {.initData = data});
    EXPECT_TRUE(Find("Meo II")->GetComponent<Toggle>()->GetValue());
    Tap("clear");
    Press(Key::Escape);
    // Leaving with Escape mustn't report the starting filters, which would fill told.
    EXPECT_TRUE(told.IsEmpty());

    // Opens with the same data again; the count of 1 shows that the earlier clearing wasn't kept.
    Show(ViewNames::GuildVexoFilter, {.initData = data});
    EXPECT_EQ(TextOf("tmpStatuses"), "Status <color=accent-dark>(1)</color>");
    Tap("leaving");
    EXPECT_EQ(TextOf("tmpStatuses"), "Status <color=accent-dark>(2)</color>");
    Tap("clearClasses");
    // The button to clear the classes goes away once none is selected.
    EXPECT_FALSE(Find("clearClasses"));
    Tap("apply");
    // The starting status and the added one are both reported, the cleared class is not, and the
    // untouched collection stays.
    EXPECT_EQ(told.statuses, (std::vector<std::string>{"free", "leaving"}));
    EXPECT_TRUE(told.classes.empty());
    EXPECT_EQ(told.collections, std::vector<std::string>{"Meo II"});
}

} // namespace
