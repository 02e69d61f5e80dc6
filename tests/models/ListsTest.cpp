/*
 * Reads several kinds of lists from JSON and checks how they are sorted, merged and filtered:
 * leaderboards, friends' last times online, stickers, wheel slots and wallet profiles. Where data
 * is merged, the newer object calls MergeOld with the older one. A list that is null counts as
 * empty, while an answer without the list is refused.
 */
#include "engine/core/Log.h"
#include "engine/data/JsonRecord.h"
#include "models/PublicProfileWithVantuAddress.h"
#include "models/battle/LeaderboardData.h"
#include "models/economy/ShopStickerListData.h"
#include "models/economy/UserWheelData.h"
#include "models/social/FriendOnlineData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Pairs keep just the id and the rank, so that a whole board can be compared at once.
std::vector<std::pair<std::string, int>> Ranks(const LeaderboardData& board) {
    std::vector<std::pair<std::string, int>> ranks;
    for (const auto& entry : board.entries) ranks.emplace_back(entry.clientId, entry.rank);
    return ranks;
}

TEST(ListsTest, LeaderboardsAreSortedByRank) {
    const auto board = LeaderboardData::FromJson(Json::Parse(R"({"_items": [
        {"clientID": "far", "rank": 2000000001}, {"clientID": "b", "rank": 5, "elo": "1300", "name": "Bo"},
        {"clientID": "twin", "rank": 5}, {"clientID": "near", "rank": 2000000000}, {"clientID": "a", "rank": 2}]})"));
    EXPECT_THAT(Ranks(*board),
                ElementsAre(std::pair("a", 2), std::pair("b", 5), std::pair("near", 2'000'000'000),
                            std::pair("far", 2'147'483'647)));
    EXPECT_EQ(board->entries[1].elo, 1300);

    LeaderboardData old, now;
    old.entries = {{.clientId = "a", .rank = 1}, {.clientId = "b", .rank = 2}};
    now.entries = {{.clientId = "b", .rank = 3}, {.clientId = "c", .rank = 2}};
    now.MergeOld(old);
    // "a" is known from the old board alone and stays. "b" takes its new rank 3, so its old rank 2
    // doesn't compete with "c".
    EXPECT_THAT(Ranks(now), ElementsAre(std::pair("a", 1), std::pair("c", 2), std::pair("b", 3)));

    const Log::Capture log;
    EXPECT_FALSE(LeaderboardData::FromJson(Json::Parse("{}")));
    EXPECT_TRUE(LeaderboardData::FromJson(Json::Parse(R"({"_items": null})"))) << "nobody has a rank yet";
}

TEST(ListsTest, TheLatestTimeOnlineCounts) {
    FriendOnlineData old, now;
    old.Append({{"mila", 10}, {"otto", 20}});
    // Append returns the object itself, which allows the merge to follow directly.
    now.Append({{"otto", 30}}).MergeOld(old);
    EXPECT_EQ(now.GetLastTimeOnline("mila"), 10);
    EXPECT_EQ(now.GetLastTimeOnline("otto"), 30);
    // 0 stands for a friend whose time isn't known.
    EXPECT_EQ(now.GetLastTimeOnline("pip"), 0);
}

TEST(ListsTest, OwnedStickersArentForSale) {
    const Json answer = Json::Parse(R"({"items": [{"name": "smile", "condition": "first_blood", "price": 5},
                                       {"name": "smile", "condition": "last_stand"}]})");
    const auto shop = ShopStickerListData::FromShopJson(answer);
    const auto owned = ShopStickerListData::FromOwnedJson(
        Json::Parse(R"({"items": [{"name": "smile", "condition": "last_stand"}]})"));
    // The key is the condition and the name joined by "_". The name alone wouldn't do, as both
    // stickers are called "smile".
    EXPECT_TRUE(owned->ownedEntries.At("last_stand_smile").isOwned);
    ShopStickerListData both = *shop;
    both.ownedEntries = owned->ownedEntries;
    ASSERT_EQ(both.GetNotOwnedItems().size(), 1);
    // The price shows which one is left: the "first_blood" sticker, since the other is owned.
    EXPECT_EQ(both.GetNotOwnedItems()[0].price, 5);

    EXPECT_TRUE(ShopStickerListData::FromShopJson(Json::Parse(R"({"items": null})"))->shopEntries.IsEmpty());
    // Two entries with the same key make the whole shop answer invalid.
    for (const char* text : {"", R"({"items": [{"name": "a"}, {"name": "a"}]})"}) {
        EXPECT_FALSE(ShopStickerListData::FromShopJson(Json::Parse(text))) << text;
    }
}

TEST(ListsTest, WheelsShowUnclaimedRewards) {
    const auto wheel = JsonRecord::Read<UserWheelData>(R"({"wheel": [
        {"index": 2, "itemType": "currency", "itemInfo": {"id": "gold", "amount": 5}},
        {"index": 0, "claimed": true}, {"index": 1}], "costs": [{"id": "zlt", "amount": 0.5}]})");
    const std::vector<WheelSlotData> slots = wheel->GetUnclaimedSlots();
    ASSERT_EQ(slots.size(), 2);
    // Slot 0 is claimed and left out; the others are sorted by index, although the answer lists 2
    // before 1.
    EXPECT_EQ(slots[0].index, 1);
    EXPECT_EQ(slots[1].itemInfo.amount, 5);
    EXPECT_EQ(wheel->costs[0].amount, 0.5);
    // The answer has no such field, so this is the default.
    EXPECT_EQ(wheel->maxTodaySpins, 5);
}

TEST(ListsTest, WalletsMayHaveAnAccount) {
    const Json answer{{"publicProfileWithVantuAddress", Json{{"accountId", 7}, {"name", "Mila"}}}};
    const auto profile = PublicProfileWithVantuAddress::FromJson(answer, "0xa");
    // The account id arrives as a number but is kept as text. The address comes from the second
    // argument, not from the answer.
    EXPECT_EQ(profile->accountId, "7");
    EXPECT_EQ(profile->vantuAddress, "0xa");
    // A null profile means that the wallet has no account.
    EXPECT_FALSE(
        PublicProfileWithVantuAddress::FromJson({{"publicProfileWithVantuAddress", nullptr}}, "0xa"));
}

} // namespace
