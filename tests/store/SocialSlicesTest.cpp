/*
 * Feeds actions with prepared answers through the store and checks what the social slices make of
 * them: friends, blocked players, guilds, members, lent creatures and donations. The fixture's
 * helpers turn a slice into a short line of text, so that one comparison also reveals extra,
 * missing or reordered entries. The signed-in player has the ID "me". Steps within a test build on
 * the state left by the earlier ones, so their order matters. Several tests also keep an old list
 * to show that reducers replace shared data instead of changing it.
 */
#include "AnsweredStoreTest.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/ItemListState.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "models/social/AllGuildData.h"
#include "models/social/AllGuildMembersData.h"
#include "models/social/AllUserGuildData.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/FriendActions.h"
#include "store/actions/GatewayConfig.h"
#include "store/actions/GuildActions.h"
#include "store/slices/AllGuildMembersReducer.h"
#include "store/slices/AllGuildReducer.h"
#include "store/slices/AllUserGuildReducer.h"
#include "store/slices/FriendStateReducer.h"
#include "store/slices/GuildDelegatedVexosReducer.h"
#include "store/slices/GuildDonationsStateReducer.h"
#include "store/slices/GuildVexosStateReducer.h"

#include <gmock/gmock.h>

using namespace StoreActions;

namespace {

class SocialSlicesTest : public AnsweredStoreTest {
protected:
    /// Applies the action and lists the friends with their status. Ends with "!" if the list is outdated.
    std::string Friends(const ActionPtr& action, const std::string& answer = "{}") {
        Reduce(action, answer);
        std::string text;
        // The status directly follows the ID, so "0xa1" means the player 0xa with status 1.
        for (const FriendEntry& one : State().GetFriends()->entries)
            text += fmt::format("{}{} ", one.clientId, one.status);
        return text + (State().GetFriends()->IsOutdated() ? "!" : "");
    }

    /// Applies the action and describes each player's guild and role, each guild's number of members, and its
    /// list of members.
    std::string Guilds(const ActionPtr& action, const std::string& answer = "{}") {
        Reduce(action, answer);
        return Guilds();
    }
    // Describes the current state without applying an action, for use after several calls of
    // Reduce().
    static std::string Guilds() {
        std::string text;
        // A player who has left a guild stays in this map with an empty guild ID, and is then
        // shown as "bo:/intern".
        for (const auto& [id, guild] : State().GetAllUserGuild()->map)
            text += fmt::format("{}:{}/{} ", id, guild.guildID, guild.role);
        for (const auto& [id, guild] : State().GetAllGuilds()->map)
            text += fmt::format("| {} {} ", id, guild->memberCounts);
        for (const auto& [id, members] : State().GetAllGuildMembers()->map) {
            text += fmt::format("| {}", id);
            for (const GuildMember& one : members->items)
                text += fmt::format(" {}/{}{}", one.clientID, one.role, one.IsMuted() ? "/muted" : "");
        }
        return text;
    }

    /// Lists the creatures of a pool. A "+" marks those whose genes are known.
    static std::string Vexos(const auto& pool) {
        std::string text;
        for (const auto& one : pool->items) text += std::to_string(one.fighterID) + (one.vexo ? "+ " : " ");
        return text;
    }
};

TEST_F(SocialSlicesTest, FriendsAreListedOnce) {
    // The player's own ID is written in different cases on purpose. It must still be recognized,
    // or the player would be listed as their own friend.
    const auto friendship = [](const char* other, int status) {
        return Json{
            {"clientID_1", "ME"}, {"clientID_2", other}, {"fromClientID", "Me"}, {"friendStatus", status}};
    };
    // The empty object has no players and must be skipped.
    const Json list{{"_items", Json::List({friendship("0xA", 1), friendship("0xB", 0), Json::Object()})}};
    EXPECT_EQ(Friends(GetFriends(0, 20), list.ToText()), "0xa1 0xb0 ");
    const auto before = State().GetFriends();
    EXPECT_TRUE(before->entries[0].isMineRequest);

    // The new friend is added at once, but the list now counts as outdated until it is loaded
    // again.
    EXPECT_EQ(Friends(AddFriend("0xC"), friendship("0xC", 0).ToText()), "0xa1 0xb0 0xc0 !");
    EXPECT_EQ(Friends(AcceptFriend("0xB"), friendship("0xB", 1).ToText()), "0xa1 0xb1 0xc0 !");
    // The ID's prefix and digits are in upper case, and the entry 0xa must be found nevertheless.
    EXPECT_EQ(Friends(RemoveFriend("0XA")), "0xb1 0xc0 !");
    // Blocking a player also ends the friendship.
    EXPECT_EQ(Friends(BlockFriend("0xC")), "0xb1 !");
    EXPECT_EQ(before->entries.size(), 2) << "a list that was kept doesn't change";
    // A failed request must leave the friend in the list.
    Fail(RemoveFriend("0xB"));
    EXPECT_TRUE(State().GetFriends()->Contains("0xB"));
    EXPECT_TRUE(SurvivesSaving<FriendStateReducer>());
}

TEST_F(SocialSlicesTest, IncompleteAnswersStillUpdateFriendships) {
    // None of these answers says what became of the request. The reducer has to rely on the
    // action's own ID and assume status 0, sent by the player.
    for (const char* answer : {"null", R"({"success": true})", R"({"id": 7, "friendStatus": null})",
                               R"({"clientID_1": "me", "clientID_2": "0xA"})"}) {
        // Loading the list anew removes 0xA, so each answer starts from the same state. The entry
        // has no status, which counts as 0.
        Reduce(GetFriends(0, 20), R"({"_items": [{"clientID_1": "0xB", "clientID_2": "me"}]})");
        EXPECT_EQ(Friends(AddFriend("0xA"), answer), "0xb0 0xa0 !") << answer;
        EXPECT_TRUE(State().GetFriends()->Get("0xa")->IsSent()) << answer;
    }
    // Continues with the list from the loop's last round. The accepted friend gets status 1
    // although the answer doesn't mention it.
    EXPECT_EQ(Friends(AcceptFriend("0xB"), R"({"id": 7})"), "0xb1 0xa0 !");
}

TEST_F(SocialSlicesTest, TracksBlockedPlayers) {
    const auto blocked = [](const StoreState& state) { return state.GetBlockedFriends()->entries; };
    Reduce(GetBlockedFriends(0, 20), R"({"_items": [{"blockedID": "0xA"}, {"blockedID": ""}]})");
    EXPECT_FALSE(State().GetBlockedFriends()->IsOutdated());
    // Blocking the same player twice must not list them twice.
    for (int i = 0; i < 2; ++i) Reduce(BlockFriend("0xb"));
    EXPECT_THAT(blocked(State()), testing::ElementsAre("0xa", "0xb"));
    Reduce(UnblockFriend("0xb"));
    EXPECT_THAT(blocked(State()), testing::ElementsAre("0xa"));
    EXPECT_TRUE(State().GetBlockedFriends()->IsOutdated());
    // An answer without "_items" says nothing about the list and keeps it, whereas null below
    // stands for an empty list.
    Reduce(GetBlockedFriends(0, 20), "{}");
    EXPECT_THAT(blocked(State()), testing::ElementsAre("0xa"));
    Reduce(GetBlockedFriends(0, 20), R"({"_items": null})");
    EXPECT_THAT(blocked(State()), testing::IsEmpty());
}

TEST_F(SocialSlicesTest, GuildsTrackTheirMembers) {
    // Without a guild ID there is no entry under which these members could be stored, so nothing
    // may change.
    EXPECT_EQ(Guilds(Guild_GetMembers_MyGuild(), R"({"items": [{"clientID": "me"}]})"), "")
        << "the player's guild isn't known yet";
    // The second result has no ID and must be skipped.
    Reduce(Guild_Search("t", 0, 20), R"({"items": [{"id": "g1", "memberCounts": 2}, {"name": "none"}]})");
    // The list of members also fills in each member's guild. A missing role becomes "intern".
    EXPECT_EQ(Guilds(Guild_GetMembers("g1"),
                     R"({"items": [{"clientID": "ann", "role": "owner"}, {"clientID": "bo"}]})"),
              "ann:g1/owner bo:g1/intern | g1 2 | g1 ann/owner bo/intern");
    // Joining has to update three slices together: the player's guild, the guild's count, from 2
    // to 3, and its list of members.
    EXPECT_EQ(Guilds(Guild_Join("g1", "secret")),
              "ann:g1/owner bo:g1/intern me:g1/intern | g1 3 | g1 ann/owner bo/intern me/intern");
    const auto before = State().GetAllGuildMembers();

    Reduce(Guild_ChangeMemberRole("bo", "member"));
    // The new role must reach both the player's own entry and the one in the list of members.
    Reduce(Guild_CheckUserGuild("me"), R"({"id": "g1", "role": "commander"})");
    // Mutes add up: after two of them and one unmute, bo is still muted, and only the next unmute
    // ends it. The player cy isn't a member, so muting them has no effect.
    for (const auto& action : {Guild_Mute("bo"), Guild_Mute("bo"), Guild_Unmute("bo"), Guild_Mute("cy")})
        Reduce(action);
    EXPECT_EQ(Guilds(), "ann:g1/owner bo:g1/member me:g1/commander | g1 3 "
                        "| g1 ann/owner bo/member/muted me/commander");
    EXPECT_EQ(Guilds(Guild_Unmute("bo")), "ann:g1/owner bo:g1/member me:g1/commander | g1 3 "
                                          "| g1 ann/owner bo/member me/commander");
    EXPECT_EQ(before->Get("g1")->Get("bo")->role, "intern") << "a list that was kept doesn't change";

    EXPECT_TRUE(SurvivesSaving<AllUserGuildReducer>() && SurvivesSaving<AllGuildReducer>() &&
                SurvivesSaving<AllGuildMembersReducer>());
    // Lowers the count from 3 to 2. Leaving below then makes it 1.
    Reduce(Guild_KickMember("bo"));
    const std::string now = Guilds();
    Fail(Guild_Leave());
    EXPECT_EQ(Guilds(), now);
    // Those who are gone lose their role as well: the commander is an intern again.
    EXPECT_EQ(Guilds(Guild_Leave()), "ann:g1/owner bo:/intern me:/intern | g1 1 | g1 ann/owner");

    // Creating a guild and deleting it must leave no trace, so the text is the same as before.
    Reduce(Guild_Create({.name = "Tea"}, ""), R"({"id": "g2", "name": "Tea", "password": "secret"})");
    EXPECT_EQ(Guilds(Guild_Delete()), "ann:g1/owner bo:/intern me:/intern | g1 1 | g1 ann/owner");
}

TEST_F(SocialSlicesTest, LentCreaturesAreCompletedOnceTheirGenesAreKnown) {
    // Fills three separate pools with overlapping creatures. The genes that arrive for 2 and 3
    // must reach each pool that contains them, while 1 stays incomplete.
    Reduce(Guild_GetAllVexos(0, 2), R"({"items": [{"fighterID": 1}, {"fighterID": 2}]})");
    Reduce(Guild_GetDelegatedVexos(0, 2), R"({"items": [{"fighterID": 2}, {"fighterID": 3}]})");
    Reduce(GetDelegatedVexos(0, 2), R"({"items": [{"id": 3}]})");
    const auto before = State().GetGuildVexos();
    Reduce(GetVexosGenes({"2", "3"}),
           R"({"data": {"vexo0": {"id": 2, "newGenes": "0x1"}, "vexo1": {"id": 3, "newGenes": "0x2"}}})");
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "1 2+ ");
    EXPECT_EQ(Vexos(State().GetGuildDelegatedVexos()), "2+ 3+ ");
    EXPECT_TRUE(State().GetDelegatedVexos()->Get(3)->vexo);
    EXPECT_EQ(Vexos(before), "1 2 ") << "a list that was kept doesn't change";

    const auto known = State().GetGuildVexos();
    // Three ways in which genes can be absent: the whole creature is null, its genes are null, or
    // the field is missing.
    Reduce(GetVexosGenes({"1"}), R"({"data": {"vexo0": null}})");
    Reduce(GetVexosGenes({"2"}), R"({"data": {"vexo0": {"id": 2, "newGenes": null}}})");
    Reduce(GetMyVexos(Json::Object(), 0, 1), R"({"items": [{"id": 3}]})");
    // The expected text is simply "0x1" followed by "0x2".
    EXPECT_EQ(State().GetGenes()->GetVexoGenes(2) + State().GetGenes()->GetVexoGenes(3), "0x10x2")
        << "an answer without genes keeps the known ones";
    // Nothing new was learned, so the pool must be equal to the one from before these answers.
    EXPECT_EQ(State().GetGuildVexos(), known);
    // A request that doesn't start at 0 adds to the pool. What it brings goes to the front, and 1
    // is kept. Creature 3 is complete at once, as its genes are already known.
    Reduce(Guild_GetAllVexos(2, 2), R"({"items": [{"fighterID": 2}, {"fighterID": 3}]})");
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "2+ 3+ 1 ");
    // A lent creature goes to the front, too, but has no "+" since its genes were never received.
    Reduce(Guild_LendVexos({4}), R"({"items": [{"fighterID": 4}]})");
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "4 2+ 3+ 1 ");
    Reduce(GatewayConfig::QueryMarketplace("{}", 0, 20),
           R"({"data": {"vexos": {"results": [{"id": "1", "newGenes": "0x3"}]}}})");
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "4 2+ 3+ 1+ ")
        << "genes from the market complete the list, too";
    // A request from 0 starts over: creatures that aren't in its answer are dropped.
    Reduce(Guild_GetAllVexos(0, 2), R"({"items": [{"fighterID": 3}]})");
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "3+ ");

    EXPECT_TRUE(SurvivesSaving<GuildVexosStateReducer>() && SurvivesSaving<GuildDelegatedVexosReducer>());
    // Only the IDs come back from the saved state. The action below attaches the known genes
    // again.
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "3 ");
    Reduce(APIInitialized());
    EXPECT_EQ(Vexos(State().GetGuildVexos()), "3+ ") << "their looks aren't stored";

    // The flag is static, so it is cleared first to prove that the action following the lending
    // sets it.
    GuildVexosStateReducer::isGuildVexosDirty = false;
    Reduce(Guild_LendVexos({4})->next);
    EXPECT_TRUE(GuildVexosStateReducer::isGuildVexosDirty);
}

TEST_F(SocialSlicesTest, GuildsAssignCreaturesToMembers) {
    Reduce(Guild_GetAllVexos(0, 2), R"({"items": [{"fighterID": 1}]})");
    Reduce(Guild_GetDelegatedVexos(0, 2), R"({"items": [{"fighterID": 2}, {"fighterID": 3}]})");
    // 99 isn't in the pool and must not disturb the others. Creature 2 is assigned here so that
    // revoking it below has something to undo.
    Reduce(Guild_Delegation_Assign("me", {3, 2, 99}));
    Reduce(Guild_Delegation_Revoke({2}));
    const auto pool = State().GetGuildDelegatedVexos();
    EXPECT_FALSE(pool->Get(2)->IsAssignedToMe(*State().GetLoginData()));
    EXPECT_TRUE(pool->Get(3)->IsAssignedToMe(*State().GetLoginData()));
    EXPECT_EQ(pool->Get(2)->ToGuildVexo().status, GuildVexoStatus::free);
    EXPECT_EQ(pool->Get(3)->ToGuildVexo().GetUiStatus(*State().GetLoginData()), "getting_support");

    // Even a failed attempt empties the delegated creatures, but the guild's own pool is only
    // emptied once leaving succeeds.
    Fail(Guild_Leave());
    EXPECT_TRUE(State().GetGuildDelegatedVexos()->items.empty())
        << "the server may have received the request";
    EXPECT_FALSE(State().GetGuildVexos()->items.empty());
    Reduce(Guild_Leave());
    EXPECT_TRUE(State().GetGuildVexos()->items.empty());
}

TEST_F(SocialSlicesTest, LeavingAGuildRemovesItsCreatures) {
    const struct {
        const char *about, *answer;
        // Whether both pools should still have their creatures after the answer.
        bool areLeft;
    } cases[] = {{"me", R"({"id": "g1"})", true}, // the player's guild wasn't known before
                 {"bo", R"({"id": "g2"})", true},
                 {"me", R"({"id": "g1", "role": "commander"})", true},
                 {"me", R"({"guildID": "g1"})", true},
                 {"me", R"({"id": "g2"})", false},
                 {"me", R"({"id": null, "role": "intern"})", false}};
    for (const auto& [about, answer, areLeft] : cases) {
        // Filled again in each round, because the round before may have emptied the pools.
        Reduce(Guild_GetAllVexos(0, 2), R"({"items": [{"fighterID": 1}]})");
        Reduce(Guild_GetDelegatedVexos(0, 2), R"({"items": [{"fighterID": 2}]})");
        Reduce(Guild_CheckUserGuild(about), answer);
        EXPECT_EQ(State().GetGuildVexos()->items.empty(), !areLeft) << answer;
        EXPECT_EQ(State().GetGuildDelegatedVexos()->items.empty(), !areLeft) << answer;
    }
}

TEST_F(SocialSlicesTest, PartialAnswersKeepOtherFields) {
    Reduce(Guild_CheckUserGuild("me"), R"({"id": "g1", "role": "owner"})");
    Reduce(Guild_Get("g1"), R"({"id": "g1", "name": "Tea", "memberCounts": 5})");
    // The first answer has no ID, so its name must go to the player's own guild, which is known
    // from the check above. The second has no name and must not erase "Coffee".
    for (const char* answer : {R"({"name": "Coffee"})", R"({"id": "g1", "verified": true})"})
        Reduce(Guild_Update({}), answer);
    // Brings only a level for g1, which is merged with the name and the count from earlier
    // answers.
    Reduce(Guild_Search("tea", 0, 20), R"({"items": [{"id": "g1", "level": 3}, {"id": "g2"}]})");
    const auto guild = State().GetAllGuilds()->Get("g1");
    EXPECT_EQ(guild->name, "Coffee");
    EXPECT_EQ(guild->memberCounts, 5);
    EXPECT_EQ(guild->level, 3);
    Reduce(Guild_Create({}, ""), R"({"id": "g3"})");
    EXPECT_FALSE(State().GetAllGuilds()->Get("g3")) << "a guild without a name can't be shown";

    // The owner comes from this list, the borrower from the first answer below and the status from
    // the second. None of them may reset what the others brought.
    Reduce(Guild_GetAllVexos(0, 2), R"({"items": [{"fighterID": 1, "ownerID": "bo", "status": "free"}]})");
    Reduce(Guild_BorrowVexo(1), R"({"items": [{"fighterID": 1, "rentedBy": "me"}]})");
    Reduce(Guild_BorrowVexo(1), R"({"items": [{"fighterID": 1, "status": "supporting"}]})");
    const GuildVexo lent = *State().GetGuildVexos()->Get(1);
    EXPECT_EQ(lent.ownerID + " " + lent.borrowerID, "bo me");
    EXPECT_EQ(lent.status, GuildVexoStatus::supporting);
}

TEST_F(SocialSlicesTest, MemberIdsIgnoreCase) {
    Reduce(Guild_GetMembers("g1"),
           R"({"items": [{"clientID": "ANN", "role": "owner"}, {"clientID": "Bo"}]})");
    Reduce(Guild_GetAllDonations({"ann"}),
           R"({"items": [{"clientID": "ANN", "currencies": [{"currencyID": "gold", "txIn": 1}]}]})");
    const auto members = [] { return State().GetAllGuildMembers()->Get("g1"); };
    // IDs are stored in lower case and lookups convert theirs, so both spellings must find the
    // same entry in each of the three slices.
    for (const char* id : {"ann", "ANN"}) {
        EXPECT_EQ(members()->Get(id)->clientID, "ann");
        EXPECT_EQ(State().GetAllUserGuild()->Get(id).role, "owner");
        EXPECT_EQ(State().GetGuildDonations()->Get(id, "gold").txIn, 1);
    }
    Reduce(Guild_CheckUserGuild("ME"), R"({"id": "g1"})");
    // Actions have to convert their IDs as well, or they would miss the stored "bo".
    Reduce(Guild_Mute("BO"));
    EXPECT_TRUE(members()->Get("bo")->IsMuted());
    Reduce(Guild_KickMember("BO"));
    EXPECT_FALSE(members()->Get("bo"));
}

TEST_F(SocialSlicesTest, DonationsAreCounted) {
    Reduce(Guild_GetAllDonations({"ann"}),
           R"({"items": [{"clientID": "ann", "currencies": [{"currencyID": "gold", "txIn": 1}]}]})");
    // 25 is enough for two whole donations and the rest is ignored: ann's count goes from 1 to 3,
    // and the player is credited with 2 given.
    Reduce(Guild_Donate("ann", "gold", 25)); // one donation is 10
    Reduce(Guild_Donate("ann", "gems", 25)); // can't be donated
    // Works on a copy, since GetOrCreate() adds entries that are missing.
    PlayerCurrencyCache donations = *State().GetGuildDonations();
    EXPECT_EQ(donations.GetOrCreate("ann").GetOrCreate("gold").txIn, 3);
    EXPECT_EQ(donations.GetOrCreate("me").GetOrCreate("gold").txOut, 2);
    // The rejected gems must not even leave an empty entry, so gold remains the only currency.
    EXPECT_EQ(donations.GetOrCreate("ann").currencies.size(), 1);
    EXPECT_TRUE(SurvivesSaving<GuildDonationsStateReducer>());
}

} // namespace
