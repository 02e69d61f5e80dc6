/*
 * Checks the rules for guild members: what each role may do, who counts as online or may gain
 * points, how lent creatures are labelled and how season rewards are shown. Most cases build a
 * small record by hand and ask it one question. The member test also sets the clock and the server
 * time, and resets both the frame and the clock at its end.
 */
#include "app/Main.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "models/LoginData.h"
#include "models/social/AllGuildMembersData.h"
#include "models/social/AllUserGuildData.h"
#include "models/social/GuildSeason.h"
#include "models/social/GuildVexosData.h"

#include <gtest/gtest.h>

namespace {

TEST(GuildsTest, RolesDetermineRights) {
    const struct {
        const char* role;
        bool leads, owns, mayLeave, mayChat;
    } cases[] = {
        {GuildRole::owner, true, true, false, true},
        {GuildRole::commander, true, false, true, true},
        {GuildRole::member, false, false, true, true},
        {GuildRole::intern, false, false, true, false},
    };
    for (const auto& one : cases) {
        const UserGuild guild{.guildID = "g1", .role = one.role};
        EXPECT_EQ(guild.CanKick() && guild.CanChangeRole() && guild.CanMute() && guild.CanAssign(),
                  one.leads);
        EXPECT_EQ(guild.CanEditGuild() && guild.CanDelete() && guild.CanManageTreasury(), one.owns);
        EXPECT_EQ(guild.CanLeave(), one.mayLeave);
        EXPECT_EQ(guild.CanChat(), one.mayChat);
    }
    // An unknown user gets an empty UserGuild rather than an error, and it grants no rights.
    const UserGuild stranger = AllUserGuildData().Get("somebody");
    EXPECT_FALSE(stranger.HasGuild() || stranger.CanChat());
}

TEST(GuildsTest, MembersAreOnlineForAMinuteAndGainPointsAfterSomeDays) {
    const Date now = Date::Of(2024, 5, 3);
    // Both times are set to the same midnight, so the ages below are exact to the second.
    Clock::UseTestTime(now.milliseconds);
    Main::RecordServerTime(now.Seconds());
    const auto before = [&](int seconds) { return Date{now.milliseconds - seconds * 1000LL}; };
    EXPECT_TRUE(GuildMember{.lastTimeOnline = before(60)}.IsOnline());
    EXPECT_FALSE(GuildMember{.lastTimeOnline = before(61)}.IsOnline());

    const int day = 24 * 3600;
    // One second more than a day before midnight of May 3 is still May 1, which makes two days.
    // Exactly one day before is May 2, which makes one.
    EXPECT_TRUE(GuildMember{.joinedAt = before(day + 1)}.CanGainGP(2)) << "days end at midnight";
    EXPECT_FALSE(GuildMember{.joinedAt = before(day)}.CanGainGP(2));
    Frame::Shutdown();
    Clock::UseDeviceTime();
}

TEST(GuildsTest, LentCreaturesShowTheirStatus) {
    LoginData me;
    me.userId = "me";
    me.identityAddress = "0xme";
    const struct {
        GuildVexoStatus status;
        const char *owner, *borrower, *shown;
    } cases[] = {
        {GuildVexoStatus::supporting, "me", "bo", "supporting"},
        {GuildVexoStatus::wait_to_renew, "bo", "0xme", "getting_support"},
        {GuildVexoStatus::wait_to_renew, "bo", "", "wait_to_renew"},
        {GuildVexoStatus::free, "bo", "me", "free"},
    };
    for (const auto& one : cases) {
        const GuildVexo vexo{.ownerID = one.owner, .borrowerID = one.borrower, .status = one.status};
        EXPECT_EQ(vexo.GetUiStatus(me), one.shown);
    }
}

TEST(GuildsTest, SeasonsPayInVkx) {
    EXPECT_EQ((GuildSeasonMilestone{.reward = {.id = "mvkx_in", .amount = 2500}}.GetDisplayAmount()), 2);
    // Milestone rewards count in thousandths even if the id is "vkx", and the fraction is cut:
    // 2500 gives 2.
    EXPECT_EQ((GuildSeasonMilestone{.reward = {.id = "vkx", .amount = 2500}}.GetDisplayAmount()), 2);
    // Other currencies show 0, whatever their amount.
    EXPECT_EQ((GuildSeasonMilestone{.reward = {.id = "gold", .maxAmount = 9000}}.GetMaxDisplayAmount()), 0);
    // Season rewards keep the fraction.
    EXPECT_EQ((GuildSeasonReward{.rank = 1, .currency = "mvkx", .amount = 2500}.GetDisplayAmount()), 2.5);
}

} // namespace
