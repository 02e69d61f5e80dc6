/*
 * Checks when GuildService answers from the store's copy, when it asks the server and how often.
 * Most tests pass a callback, run frames until it has been called, and compare the number of
 * requests the server has counted before and after. The callbacks of Note write to one shared
 * list, so its order shows who was told first. Some tests must first load the player's guild into
 * the store, because the service picks its path or skips the request by it.
 */
#include "social/guild/GuildService.h"

#include "SignedIn.h"
#include "store/actions/GuildActions.h"
#include "store/slices/AllUserGuildReducer.h"

namespace {

using namespace GuildService;
using testing::ElementsAre;

/// Mila is a member of the guild "teapot", which Otto leads.
class GuildServiceTest : public SignedIn {
protected:
    /// Returns a callback that adds the guild's name, or "none" for null, to `told`.
    Callback<const Guild&> Note(const std::string& caller = "") {
        // The caller's text is copied, but the list is reached through the fixture, so an answer
        // that arrives later in the test still finds both.
        const auto note = [this, caller](const Guild& guild) {
            told.push_back(caller + (guild ? guild->name : "none"));
        };
        return Callback<const Guild&>(note);
    }
    // More calls than expected also end the wait, so a test that needs an exact number has to
    // compare the size or the content itself.
    bool AreTold(std::size_t count) {
        return RunUntil([&] { return told.size() >= count; });
    }

    std::vector<std::string> told;
};

// Three calls give four entries. With no copy in the store, Twice tells its callback null at once
// and the guild later, while Auto waits for the answer. Both callers of "teapot" are served by a
// single request.
TEST_F(GuildServiceTest, SimultaneousCallsShareOneRequest) {
    GetGuild("teapot", Note("a "), FetchMode::Auto);
    GetGuild("teapot", Note("b "), FetchMode::Twice);
    GetGuild("nappers", Note("c "), FetchMode::Auto);
    ASSERT_TRUE(AreTold(4));
    EXPECT_EQ(told[0], "b none") << "at once";
    told.erase(told.begin());
    // The two guilds are separate requests and may finish in either order. The stable sort moves
    // the entry of "c" to the end but keeps "a" before "b", so the order of callers within one
    // request is still checked.
    std::ranges::stable_sort(told, {}, [](const std::string& one) { return one[0] == 'c'; });
    EXPECT_THAT(told, ElementsAre("a The Teapot Order", "b The Teapot Order", "c Professional Nappers"));
    EXPECT_EQ(CountRequests("/v1/guilds/teapot"), 1);
}

TEST_F(GuildServiceTest, TheModeDecidesWhetherTheCopyIsUsed) {
    EXPECT_FALSE(GetGuild("teapot", Note(), FetchMode::Get));
    EXPECT_THAT(told, ElementsAre("none"));
    // From here on the store has a copy, which the table below relies on.
    Finish(StoreActions::Guild_Get("teapot"));

    const struct {
        FetchMode mode;
        std::size_t toldAtOnce;
        long asked;
    } cases[] = {
        {FetchMode::Get, 1, 0}, {FetchMode::Auto, 1, 0}, {FetchMode::Twice, 1, 0}, {FetchMode::Fetch, 0, 1}};
    for (const auto& [mode, toldAtOnce, asked] : cases) {
        told.clear();
        const long before = CountRequests("/v1/guilds/teapot");
        GetGuild("teapot", Note(), mode);
        // Checked before the test runs another frame, so this counts the callbacks made during the
        // call itself. Fetch has told nobody yet, although a copy exists.
        EXPECT_EQ(told.size(), toldAtOnce) << static_cast<int>(mode);
        ASSERT_TRUE(AreTold(1));
        EXPECT_EQ(CountRequests("/v1/guilds/teapot") - before, asked) << static_cast<int>(mode);
    }
}

TEST_F(GuildServiceTest, AFailedRequestReturnsTheCopy) {
    Break("/v1/guilds/teapot", "status", 2);
    GetGuild("teapot", Note(), FetchMode::Auto);
    ASSERT_TRUE(AreTold(1));
    EXPECT_EQ(told.back(), "none");
    // Each call waits for the one before. If they overlapped, they would share a request, as in
    // the first test, and no new one would be sent.
    GetGuild("teapot", Note(), FetchMode::Auto);
    ASSERT_TRUE(AreTold(2)) << "later calls send a new request";
    GetGuild("teapot", Note(), FetchMode::Auto);
    ASSERT_TRUE(AreTold(3));
    // The third call has to get the guild's name. What the second one was told isn't checked.
    EXPECT_EQ(told.back(), "The Teapot Order");
}

TEST_F(GuildServiceTest, ListenersArentCalledAfterQuitting) {
    GetGuild("teapot", Note(), FetchMode::Auto);
    Frame::Quit();
    // The wait shows that the answer did arrive and reach the store. Without it, the empty list
    // would prove nothing.
    EXPECT_TRUE(RunUntil([] { return State().GetAllGuilds()->Get("teapot") != nullptr; }));
    EXPECT_THAT(told, testing::IsEmpty());
}

TEST_F(GuildServiceTest, TheOwnGuildsMembersHaveTheirOwnAddress) {
    // The service has to know the player's guild first, since the path for "teapot" depends on it.
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    for (const auto& [guild, path] :
         {std::pair("teapot", "/v1/guild/users"), std::pair("nappers", "/v1/guilds/nappers/users")}) {
        const long asked = CountRequests(path);
        std::size_t count = 0;
        const auto take = [&](const Members& members) { count = members->items.size(); };
        GetMembers(guild, Callback<const Members&>(take), FetchMode::Auto);
        EXPECT_TRUE(RunUntil([&] { return count > 0; })) << guild;
        EXPECT_EQ(CountRequests(path) - asked, 1) << guild;
    }
}

TEST_F(GuildServiceTest, DonationsCoverAllMembers) {
    int answers = 0;
    // Null answers add nothing, so a count of 2 means that both callers got data.
    const Callback<const Donations&> take([&](const Donations& all) { answers += all != nullptr; });
    GetDonations(take, FetchMode::Auto);
    GetDonations(take, FetchMode::Auto);
    EXPECT_TRUE(RunUntil([&] { return answers == 2; }));
    EXPECT_EQ(CountRequests("/v1/players/donate-currency-status"), 1);
    EXPECT_EQ(State().GetGuildDonations()->items.size(), 5);
}

TEST_F(GuildServiceTest, ThePoolIsLoadedOnceAndAgainIfForced) {
    std::vector<std::size_t> counts;
    const Callback<const Vexos&> take([&](const Vexos& pool) { counts.push_back(pool->items.size()); });
    const auto read = [&](bool isForced) { GetVexos(take, isForced); };
    read(false);
    EXPECT_THAT(counts, ElementsAre(0)) << "without a guild";
    EXPECT_EQ(CountRequests("/v1/guild/vexos"), 0);

    Finish(StoreActions::Guild_CheckUserGuild(mila));
    // One of these two reads is answered at once and the other when the request ends, so the count
    // goes from 1 to 2 and then to 3.
    read(false);
    read(false);
    EXPECT_EQ(counts.size(), 2) << "the copy is returned during the request";
    ASSERT_TRUE(RunUntil([&] { return counts.size() == 3; }));
    EXPECT_GT(counts.back(), 0);
    const long asked = CountRequests("/v1/guild/vexos");
    read(false);
    EXPECT_EQ(counts.size(), 4);
    EXPECT_EQ(CountRequests("/v1/guild/vexos"), asked);
    read(true);
    EXPECT_TRUE(RunUntil([&] { return counts.size() == 5; }));
    EXPECT_GT(CountRequests("/v1/guild/vexos"), asked);
}

TEST_F(GuildServiceTest, TheLastSeasonIsReturnedIfLoadingFails) {
    const auto read = [](bool isForced) {
        const auto reading = GetSeason(isForced);
        EXPECT_TRUE(RunUntil([&] { return reading.IsDone(); }));
        return reading.GetResult().season;
    };
    // This forced read also leaves the season that the last read falls back on when its request
    // fails.
    EXPECT_EQ(read(true), 5);
    const long asked = CountRequests("/v1/guild-seasons");
    EXPECT_EQ(read(false), 5);
    EXPECT_EQ(CountRequests("/v1/guild-seasons"), asked);
    Break("/v1/guild-seasons", "status");
    EXPECT_EQ(read(true), 5);
    EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup));
}

// The player must outrank the member and be in the same guild. Equal ranks, the player's own entry
// and an unknown role such as "emperor" are refused, even for an owner.
TEST_F(GuildServiceTest, OnlyHigherRanksCanRemoveMembersOrChangeRoles) {
    constexpr const char *mine = "teapot", *other = "nappers";
    const struct {
        const char* role;
        GuildMember member;
        bool may;
    } cases[] = {
        {"owner", {mine, otto, "commander"}, true},      {"owner", {mine, mila, "commander"}, false},
        {"commander", {mine, otto, "commander"}, false}, {"commander", {mine, otto, "owner"}, false},
        {"commander", {mine, otto, "intern"}, true},     {"commander", {other, otto, "intern"}, false},
        {"member", {mine, otto, "intern"}, false},       {"owner", {mine, otto, "emperor"}, false},
    };
    for (const auto& [role, member, may] : cases) {
        // The role is written straight into the store, so no server answer is needed and the cases
        // don't depend on each other.
        AllUserGuildData all;
        all.map[mila] = {.guildID = mine, .role = role};
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(AllUserGuildReducer::Name(), JsonRecord::ToText(all)));
        EXPECT_EQ(ICanKick(member), may) << role << " and " << member.role;
        EXPECT_EQ(ICanChangeRole(member), may) << role << " and " << member.role;
    }
}

} // namespace
