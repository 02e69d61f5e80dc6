/*
 * Checks the player's profile: when it is saved to the preferences, what it accepts from them, and
 * how teams, favourites and stages stay consistent. Changes go through the setters of one shared
 * instance and are written after about a second of frames, on a pause or at shutdown. The fixture
 * therefore runs on test time and empties the preferences after each test. The last test covers
 * the figures preloaded for a team and needs no profile.
 */
#include "models/LocalPlayerProfile.h"

#include "../engine/platform/FreshFolder.h"
#include "config/AppFlags.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/data/Json.h"
#include "engine/platform/Preferences.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class LocalPlayerProfileTest : public FreshFolder {
protected:
    LocalPlayerProfileTest() { Clock::UseTestTime(); }
    ~LocalPlayerProfileTest() override {
        // Shutdown saves the profile, so it must come before DeleteAll; the other way round, the
        // saved data would leak into the next test.
        Frame::Shutdown();
        Preferences::DeleteAll();
        Clock::UseDeviceTime();
    }

    // The instance is looked up on each call, so no test holds on to one across Frame::Shutdown.
    static LocalPlayerProfile& Profile() { return *LocalPlayerProfile::Instance(); }
    static const LocalPlayerProfile::CommonData& Common() { return Profile().GetCommonData(); }
    // Reads the preferences directly, so a value that is set but not yet saved doesn't show up.
    static Json Stored(const char* key) { return Json::Parse(Preferences::GetText(key)); }
};

TEST_F(LocalPlayerProfileTest, SavesChangesWithinASecond) {
    // Creates the instance, so that there is a profile that could save during the frames that
    // follow.
    Profile();
    Frame::Run(1.1);
    EXPECT_FALSE(Preferences::Has("production-commonData")); // nothing has changed yet

    Profile().SetMyAddress("0xme");
    Profile().SetTextureQuality(1);
    Frame::Run(0.5);
    EXPECT_FALSE(Preferences::Has("headerData"));
    // 0.5 + 0.6 = 1.1 seconds since the change. The two setters write to different keys, and both
    // are saved by now.
    Frame::Run(0.6);
    EXPECT_EQ(Stored("production-commonData")["myAddress"].Text(), "0xme");
    EXPECT_EQ(Stored("headerData")["textureQuality"].Integer(), 1);
}

TEST_F(LocalPlayerProfileTest, SavesOnPauseAndQuit) {
    Profile().SetFailStreak(2);
    // No frames run here, so the pause itself has to save.
    Frame::onPause(true);
    EXPECT_EQ(Stored("headerData")["failStreak"].Integer(), 2);
    Profile().SetFailStreak(3);
    Frame::Shutdown();
    EXPECT_EQ(Stored("headerData")["failStreak"].Integer(), 3);
    EXPECT_EQ(Profile().GetHeaderData().failStreak, 3);
}

TEST_F(LocalPlayerProfileTest, IgnoresDataOfOtherVersions) {
    Preferences::SetText("headerData", R"({"version": 2, "textureQuality": 1})");
    Preferences::SetText("production-commonData", R"({"version": 1, "myTeams": ["1"]})");
    // The flag and the stored texts must be set before Common() first asks for the profile.
    AppFlags::GraphicsQuality = 1;
    EXPECT_TRUE(Common().myTeams.empty());
    EXPECT_EQ(Profile().GetHeaderData().textureQuality, 1);
    EXPECT_EQ(AppFlags::GraphicsQuality, 0);
}

TEST_F(LocalPlayerProfileTest, LimitsFavourites) {
    std::vector<std::string> teams;
    for (int i = 1; i <= 14; ++i) teams.push_back(std::to_string(i));
    Profile().SyncTeams(teams);
    // Twelve of the fourteen teams fill the limit, so "13" is refused.
    for (int i = 0; i < 12; ++i) EXPECT_TRUE(Profile().MarkFavoriteTeam(teams[i], true));
    EXPECT_FALSE(Profile().MarkFavoriteTeam("13", true));
    // The result tells whether something changed: "13" wasn't a favourite, so removing it gives
    // false.
    EXPECT_FALSE(Profile().MarkFavoriteTeam("13", false));

    // Deleting a team makes room for another favourite.
    teams.erase(teams.begin());
    Profile().SyncTeams(teams);
    EXPECT_TRUE(Profile().MarkFavoriteTeam("13", true));
    EXPECT_FALSE(Profile().MarkFavoriteTeam("13", true));

    // Friends have a lower limit, four.
    for (const char* id : {"a", "b", "c", "d"}) EXPECT_TRUE(Profile().MarkFavoriteFriend(id, true));
    EXPECT_FALSE(Profile().MarkFavoriteFriend("e", true));
    Profile().ValidateFavoriteFriends({"d", "b", "x"});
    // The favourites keep their own order, not that of the argument, and "x" isn't added.
    EXPECT_THAT(Common().favoriteFriends, ElementsAre("b", "d"));
}

TEST_F(LocalPlayerProfileTest, ForgetsADeletedTeamEverywhere) {
    Profile().AddTeam("1");
    Profile().AddTeam("2");
    // Adding "1" again doesn't list it twice, and it is the active team afterwards.
    Profile().AddTeam("1");
    Profile().MarkFavoriteTeam("1", true);
    Profile().SetVerifiedTeam("1");
    Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::Valid;
    // The argument is the very field that this call empties, so the id has to stay usable until
    // every place has been cleared.
    Profile().DeleteMyTeam(Common().activeTeam);
    EXPECT_THAT(Common().myTeams, ElementsAre("2"));
    EXPECT_FALSE(Profile().IsFavoriteTeam("1"));
    EXPECT_EQ(Common().activeTeam, "");
    EXPECT_EQ(Profile().GetVerifiedTeam(), "");
    EXPECT_EQ(Profile().lastVerifiedTeamStatus, VerifiedTeamStatus::Unknown);
}

struct Battle : GameStage {
    Stage GetStage() const override { return Stage::CardBattle; }
};
// Has the same stage as Battle but another type, to show that the lookup checks the type too.
struct Replay : Battle {};

TEST_F(LocalPlayerProfileTest, RemembersTheLastStage) {
    EXPECT_FALSE(Profile().GetLastStage());
    const auto battle = std::make_shared<Battle>();
    Profile().PushCardBattleStage(battle);
    EXPECT_EQ(Profile().GetCardBattleStage<Battle>(), battle);
    EXPECT_FALSE(Profile().GetCardBattleStage<Replay>());
    Profile().PushHomeStage();
    // Going home keeps the battle as the last stage, but it is no longer returned as the current
    // card battle, not even by its base type.
    EXPECT_EQ(Profile().GetLastStage(), battle.get());
    EXPECT_FALSE(Profile().GetCardBattleStage<GameStage>());
}

TEST(PreloadMyTeamDataTest, KeepsFiguresOfRemainingMembers) {
    PreloadMyTeamData team;
    // This pointer shares ownership of an int but points to nothing. That is enough to count its
    // owners without a real skeleton.
    const std::shared_ptr<const SkeletonData> figure(std::make_shared<int>(), nullptr);
    const auto known = [&](const char* id) { return team.linkedVexoFigureMap.Find(id); };
    team.AssignTeam("1", {"a", "b", "a"});
    EXPECT_EQ(team.linkedVexoFigureMap.Count(), 2);
    team.SetVexoFigure("a", figure);
    // "x" isn't in the team, so its figure is not stored.
    team.SetVexoFigure("x", figure);
    team.AssignTeam("1", {"c"});
    // Assigning the same team id again changes nothing, so "c" is still unknown.
    EXPECT_FALSE(known("c") || known("x"));
    team.AssignTeam("2", {"a", "c"});
    // The owners are the local pointer and the map, so "a" kept its figure when the team changed.
    // "c" is new and has an empty entry.
    EXPECT_EQ(known("a")->use_count(), 2);
    EXPECT_EQ(known("c")->use_count(), 0);
}

} // namespace
