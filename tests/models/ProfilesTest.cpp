/*
 * Checks the small rules by which data about players is read and shown: when it counts as
 * outdated, which entries of an answer are accepted, and how names, banners and tags are
 * interpreted. The tests are independent of each other and feed literal values or JSON to the
 * models, so no server is involved. Time is simulated where it matters.
 */
#include "ProjectFiles.h"
#include "app/text/RichText.h"
#include "engine/core/Clock.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"
#include "models/AddressBookData.h"
#include "models/GameProfilesData.h"
#include "models/PlayerStatData.h"
#include "models/StateModel.h"

#include <gtest/gtest.h>

namespace {

// Must happen before the first test, since the addresses of services are only read once.
const bool hasAssets = [] {
    Resources::AddFolder(ProjectFile("assets"));
    return true;
}();

TEST(ProfilesTest, ProfilesGetOutdated) {
    Clock::UseTestTime();
    PlayerStatData stats;
    GameProfile profile;
    // Data that was never updated counts as outdated from the start.
    EXPECT_TRUE(stats.IsOutdated());
    EXPECT_TRUE(profile.IsOutdated(86'400));
    stats.updatedAt = Date::Now();
    profile.updatedAt = Date::Now();
    // The limits are inclusive: stats are still current after exactly 10 seconds and outdated
    // after 10.5. The steps below add up to 86,400 for the profile, and the last half second
    // exceeds its limit.
    Clock::AddTestTime(10);
    EXPECT_FALSE(stats.IsOutdated());
    Clock::AddTestTime(0.5);
    EXPECT_TRUE(stats.IsOutdated());
    Clock::AddTestTime(86'389.5);
    EXPECT_FALSE(profile.IsOutdated(86'400));
    Clock::AddTestTime(0.5);
    EXPECT_TRUE(profile.IsOutdated(86'400));
    // The clock is shared by the whole process, so later tests would otherwise stay in simulated
    // time.
    Clock::UseDeviceTime();
}

TEST(ProfilesTest, ProfilesNeedAWalletAddressAsId) {
    const std::string id = "0x" + std::string(40, 'a');
    // The text stops inside the value of clientID, so that each use below adds its own ID and the
    // closing quote and brace.
    const std::string item =
        R"({"name": "N", "bannerType": "guild", "lastChangedUsingReferral": "5/1/2023",)"
        R"("achievements": [{"id": "a"}, {"id": "b"}], "selectedAchievement": "b", "clientID": ")";
    // Of the four items, just the first is kept. The others have an address without its leading 0,
    // an empty ID, and a number in place of an object.
    const auto profiles = GameProfilesData::FromJson(Json::Parse(
        R"({"items": [)" + item + id + "\"}, " + item + id.substr(1) + "\"}, " + item + "\"}, 7]}"));
    ASSERT_EQ(profiles->entries.Count(), 1);
    GameProfile profile = *profiles->Get(id);
    EXPECT_EQ(profile.bannerType, BannerType::guild);
    // The month comes first in this format.
    EXPECT_EQ(profile.referredAt, Date::Of(2023, 5, 1));
    EXPECT_EQ(profile.GetFavoriteAchievement()->id, "b");
    // A selected achievement that the player doesn't have falls back to the first one.
    profile.selectedAchievement = "x";
    EXPECT_EQ(profile.GetFavoriteAchievement()->id, "a");
    profile.achievements.clear();
    EXPECT_FALSE(profile.GetFavoriteAchievement());
    EXPECT_FALSE(GameProfilesData::FromJson(Json::Parse("[]")));
}

TEST(ProfilesTest, MissingEntriesAreAppended) {
    OrderedMap<std::string, int> entries{{"b", 3}, {"c", 4}};
    // The existing value of "b" wins, and "a" goes to the end instead of being sorted in.
    StateModel::AddMissing(entries, {{"a", 1}, {"b", 2}});
    EXPECT_EQ(entries, (OrderedMap<std::string, int>{{"b", 3}, {"c", 4}, {"a", 1}}));
}

TEST(ProfilesTest, AccountNamesFallBackToTheAddress) {
    const auto book = AddressBookData::FromJson(Json::Parse(
        R"({"data": {"1": {"name": "Mila", "addresses": {"vantu": "0xAB"}}, "2": {"name": "x"}, "3": 4,
                     "5": {"addresses": {"vantu": "0xcd"}}}})"));
    // Entries 2 and 3 are left out, as they have no address. Entry 5 counts even without a name.
    EXPECT_EQ(book->accountInfos.Count(), 2);
    for (const auto& [address, name] :
         {std::pair("0xAb", "Mila"), {"0xcd", "0xcd"}, {"bot-1", "bot-1"}, {"", ""}}) {
        EXPECT_EQ(book->GetAccountName(address), name);
    }
    EXPECT_FALSE(AddressBookData::FromJson(Json::Parse(R"({"data": []})")));
}

TEST(ProfilesTest, GuildBannersAreFiles) {
    for (const char* banner : {"a.png", "x/y.jpg"})
        EXPECT_EQ(GetBannerType(banner), BannerType::guild) << banner;
    // What counts is a dot with something after it in the last part of the path, so neither "a."
    // nor the dot in a folder's name is enough.
    for (const char* banner : {"", "plant", "a.", "x.y/z"})
        EXPECT_EQ(GetBannerType(banner), BannerType::user) << banner;
}

TEST(ProfilesTest, TagsAreStrippedFromNames) {
    // Text in angle brackets is kept unless it has the form of a known tag. Removing a tag can
    // form a new one: "<col<b>or=red>A" becomes "<color=red>A" and then "A".
    const std::pair<const char*, const char*> cases[] = {
        {"<color=red>A</color><B>b</B>", "Ab"},
        {"<#FF0000>A<br><sprite name=\"x\">", "A"},
        {"<col<b>or=red>A", "A"},
        {"<3 a < b > c <you>", "<3 a < b > c <you>"},
        {"<color=red", "<color=red"},
        {">><<size=1>>", ">><>"},
        {"<S Rank> <Link> <I am> <b = x> <#1 Fan> </s end>",
         "<S Rank> <Link> <I am> <b = x> <#1 Fan> </s end>"},
        {"<b >A</LINK><alpha = #80><sprite  index=3><sprite=\"x\"><#fff8></sup>", "A"},
    };
    for (const auto& [text, plain] : cases) EXPECT_EQ(RichText::StripTags(text), plain);
}

} // namespace
