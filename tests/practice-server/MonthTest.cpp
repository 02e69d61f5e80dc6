/*
 * Moves the clock by days and checks what the midnights in between do to seasons, tournaments,
 * scores, guilds, loans, withdrawals and brackets. Live sets the time and lets Midnight::CatchUp
 * bring the world up to date, in one call even for hundreds of days; the tests then read the
 * world. Days count from the start of the test, not from the previous call, so a smaller number
 * turns the clock back. Some tests also change the world first, to set up a case that the data
 * lacks.
 */
#include "Dates.h"
#include "Evening.h"
#include "Midnight.h"
#include "PracticeServer.h"
#include "Season.h"

#include <boost/json.hpp>

namespace {

/// Lets days pass, during which nobody plays unless a test does.
struct MonthTest : Evening {
    // Catches up with the real date first, so that the midnights in a test are just those that it
    // causes.
    MonthTest() { Midnight::CatchUp(world); }

    void Live(int days) {
        // Live(39) followed by Live(42) passes three days. The old override of the clock is
        // destroyed before the new one is made.
        today.emplace(start + days * 86400L);
        Midnight::CatchUp(world);
    }
    json::object& Player() { return world.Player(mila); }
    json::value& MiniTournament() { return world["tournaments"].at("mini"); }
    json::value& ThisSeason() { return world["season"].at("season"); }
    std::int64_t Score(const std::string& player) {
        return world.Player(player).at("stats").at("ranking").at("score").as_int64();
    }
    // The begin belongs to the event and the end doesn't. Towers name these members differently,
    // hence the parameters.
    static bool IsOn(const json::value& event, const char* begin = "startAt", const char* end = "endAt") {
        return Dates::SecondsUntil(event.at(begin).as_string()) <= 0 &&
               Dates::SecondsUntil(event.at(end).as_string()) > 0;
    }

    // Fixed once per test, so that equal day numbers mean the same moment.
    const std::time_t start = std::time(nullptr);
    std::optional<Dates::ScopedTime> today;
};

TEST_F(MonthTest, FinishedEventsRestart) {
    // Checks day by day, because a gap between two events would go unnoticed at the end.
    for (int day = 1; day <= 100; ++day) {
        Live(day);
        SCOPED_TRACE(day);
        EXPECT_TRUE(IsOn(ThisSeason()));
        EXPECT_TRUE(IsOn(MiniTournament()));
        for (const json::value& tower : world["towers"].at("items").as_array())
            EXPECT_TRUE(IsOn(tower, "startTime", "endTime"));
        const json::array& all = world["tournaments"].at("items").as_array();
        // New tournaments must take the place of old ones, or the list would grow with time.
        EXPECT_EQ(all.size(), 6u);
        EXPECT_TRUE(std::ranges::any_of(all, [](const json::value& one) {
            return Dates::SecondsUntil(one.at("endAt").as_string()) > 0;
        })) << "at least one hasn't ended";
    }
    EXPECT_EQ(ThisSeason().at("id"), 5);
    EXPECT_EQ(MiniTournament().at("id"), 12 + 100) << "one a day";
    EXPECT_EQ(json::serialize(world["tournaments"]).find(mila), std::string::npos) << "nobody registers her";
    // A limit on the size shows that a hundred days of guild life don't pile up.
    EXPECT_LT(json::serialize(world["guilds"]).size(), 200'000u);
}

TEST_F(MonthTest, TheFirstMiniTournamentEndsAtMidnight) {
    const PracticeServer server;
    const std::string shown =
        server.Ask("/v1/user-mini-tournament", "", "Authorization: Bearer " + server.SignIn() + "\r\n").body;
    // Goes through a running server, because the end is compared as it is sent, in UTC.
    EXPECT_TRUE(json::parse(shown).at("endAt").as_string().ends_with("T00:00:00Z")) << shown;
}

TEST_F(MonthTest, EventsContinueAfterAWrongClock) {
    Live(1);
    const std::int64_t before = Score(mila);
    // Back to the start and forward again crosses a midnight that has already been handled. It
    // must not lower the score a second time.
    for (const int day : {0, 1}) Live(day);
    EXPECT_EQ(Score(mila), before) << "the same midnight";
    Player().at("chests").at(0).at("locked_until") = Dates::FromNow(3600);
    // A jump of about 55 years and back. Dates set in that far future would otherwise block events
    // and chests for decades.
    for (const int day : {20'000, 2}) Live(day);
    EXPECT_TRUE(IsOn(ThisSeason()));
    EXPECT_TRUE(IsOn(MiniTournament()));
    EXPECT_LT(Dates::SecondsUntil(Player().at("chests").at(0).at("locked_until").as_string()), 3600);
    const std::int64_t id = MiniTournament().at("id").as_int64();
    // The daily change goes on from whatever number the jump has left.
    Live(3);
    EXPECT_EQ(MiniTournament().at("id"), id + 1);
}

TEST_F(MonthTest, SeasonsPayOutAndResetScores) {
    Player().at("passes") = {{"normal", {1}}};
    Live(39);
    // Throws away the mails of the first 39 days. The season ends between the two calls, so what
    // remains comes from its end.
    Player().at("mails") = json::array();
    Live(42);
    std::string prizes;
    for (const json::value& mail : Player().at("mails").as_array())
        prizes += std::string(mail.at("title").as_string()) + "; ";
    // The order counts too, since the rewards below are read from the first mail.
    EXPECT_EQ(prizes, "Your battle pass; The lottery; {{name}}: the season's prize; ");
    std::string waiting; // rewards of the three steps that she had reached but not claimed; two bring gold
    for (const json::value& reward : Player().at("mails").at(0).at("rewardsV2").as_array())
        waiting += json::serialize(reward.at("itemInfo"));
    // Rewards of the same kind are added up, so gold appears once with the sum.
    EXPECT_EQ(waiting, R"({"id":"gold","amount":90}{"id":"plant","amount":1}{"id":"gem","amount":5})");
    EXPECT_TRUE(Player().at("passes").as_object().empty());
    EXPECT_TRUE(Player().at("tickets").as_array().empty());
    EXPECT_EQ(Player().at("earlierPasses").as_array().back().at("season"), 4);
    EXPECT_LT(Score(mila), 1100);
}

TEST_F(MonthTest, ScoresDecayAndHaveALimit) {
    const std::int64_t before = Score(mila), others = Score("0x0000000000000000000000000000000000001004");
    Live(1);
    // The decay depends on the score before midnight, so it is computed from the saved value.
    EXPECT_EQ(Score(mila), before - Season::GetDailyDecay(before));
    EXPECT_EQ(Score(pip), 1010) << "scores near the starting score don't decay";
    EXPECT_NE(Score("0x0000000000000000000000000000000000001004"), others)
        << "players without a sign-in keep fighting";
    // Far more wins than the limit needs. The score must stop at 4000 at the latest, yet come
    // within 200 of it.
    for (int i = 0; i < 2000; ++i) Season::UpdateScore(Player(), true);
    EXPECT_LE(Score(mila), 4000) << "tournaments accept nobody above";
    EXPECT_GT(Score(mila), 3800);
}

TEST_F(MonthTest, WinningHalfTheBattlesRanksInTheMiddle) {
    const auto score = [&](const std::string& player) -> json::value& {
        return world.Player(player).at("stats").at("ranking").at("score");
    };
    // Both start at the wrong end of the scale. In 60 days with six battles each, Mila wins three
    // a day and Otto two, and the results must outweigh the start.
    score(mila) = 4000;
    score(otto) = 0;
    for (int day = 1; day <= 60; ++day) {
        Live(day);
        for (int i = 0; i < 6; ++i) {
            Season::UpdateScore(world.Player(mila), i % 2 == 0);
            Season::UpdateScore(world.Player(otto), i % 3 == 0);
        }
    }
    const auto better = std::ranges::count_if(
        world["players"], [&](const auto& player) { return Score(player.key()) > Score(mila); });
    // Four to eight players may be ahead of her, which puts her between the fifth and the ninth
    // place.
    EXPECT_GT(better, 3);
    EXPECT_LT(better, 9);
    EXPECT_GT(Score(otto), 400) << "winning a third of the battles stops the fall";
}

TEST_F(MonthTest, GuildsPromoteMembersAndKeepChatting) {
    const json::object& guild = world["guilds"].at("guilds").at("moss").as_object();
    json::object& members = world["guilds"].at("guilds").at("moss").at("members").as_object();
    // Pip joins today with the lowest role that the test uses; a single midnight is enough for the
    // promotion checked below.
    members[pip] = {{"role", "intern"},        {"revokes", json::array()}, {"guildPoints", 0},
                    {"contributionPoints", 0}, {"joinedAt", Dates::Now()}, {"lastTimeOnline", Dates::Now()}};
    const auto count = [&] { // the points of Greta, who lends two creatures
        const json::value& greta = world["guilds"].at("guilds").at("teapot").at("members").at(
            "0x0000000000000000000000000000000000001001");
        return greta.at("contributionPoints").as_int64();
    };
    const std::int64_t before = count();
    Live(1);
    // One point a day for each of the two creatures.
    EXPECT_EQ(count(), before + 2);
    EXPECT_EQ(members.at(pip).at("role"), "member");
    EXPECT_TRUE(guild.at("chat").as_array().empty()) << "a single member doesn't chat";
    Live(400);
    const json::array& chat = world["guilds"].at("guilds").at("teapot").at("chat").as_array();
    EXPECT_EQ(chat.size(), 300u);
    // Two messages a day for 400 days follow the first 18. The numbers go on although old messages
    // are dropped, so the 300 that are left end with 818.
    EXPECT_EQ(chat.back().at("index"), 18 + 800);
    // The times are compared as texts, which works because their format puts the larger units
    // first.
    EXPECT_TRUE(std::ranges::is_sorted(
        chat, {}, [](const json::value& one) { return one.at("createdAt").as_string(); }));
}

TEST_F(MonthTest, LoansToGuildsExpire) {
    Live(3);
    std::string vault;
    // Joins numbers and states into one text, so that a single comparison covers the order, the
    // missing creature and the ended loans.
    for (const json::value& one : world["guilds"].at("guilds").at("teapot").at("vault").as_array())
        vault += json::serialize(one.at("fighterID")) + json::serialize(one.at("status"));
    EXPECT_EQ(vault, R"(401"free"402"free"421"free"201"free")")
        << "one was taken back, and every loan has ended";
}

TEST_F(MonthTest, AuditedWithdrawalsAreSigned) {
    // The reference stays in use across the days, so the check below sees the same withdrawal
    // change its status.
    const json::value& withdrawal = Player().at("withdrawals").at(2);
    ASSERT_EQ(withdrawal.at("status"), "in_auditing");
    Live(3);
    EXPECT_EQ(withdrawal.at("status"), "ready");
    EXPECT_EQ(withdrawal.at("quantity"), 1500);
}

/// Older servers didn't save when players had checked in last, only how often.
TEST_F(MonthTest, ABracketInAWorldOfAnOlderServerWaitsAWeekToo) {
    const json::array& matches = world["brackets"].at("practice").at("matches").as_array();
    ASSERT_EQ(Player().at("lastCheckIn"), 0);
    ASSERT_EQ(Player().at("counts").at("days"), 9);
    // With an unknown last visit the wait is one day longer than in the next test: the match is
    // still open on day 7 and decided on day 8.
    Live(7);
    EXPECT_TRUE(matches.at(4).at("winner_id").is_null()) << "Mila's next match waits for her";
    EXPECT_FALSE(matches.at(5).at("winner_id").is_null()) << "Pip has never come";
    Live(8);
    EXPECT_FALSE(matches.at(4).at("winner_id").is_null());
}

TEST_F(MonthTest, ABracketWaitsAWeekAndBeginsAnewOnceItIsDecided) {
    json::array& matches = world["brackets"].at("practice").at("matches").as_array();
    // With a known visit the week begins today, so day 6 is the last on which her match waits.
    Player().at("lastCheckIn") = Dates::Today();
    Live(6);
    EXPECT_TRUE(matches.at(4).at("winner_id").is_null()) << "Mila's next match waits for her";
    EXPECT_FALSE(matches.at(5).at("winner_id").is_null()) << "Pip has never come";
    Live(7);
    // Her match and the final are both settled by day 7, since the final needs nobody else to wait
    // for.
    EXPECT_FALSE(matches.at(6).at("winner_id").is_null()) << "the final";
    Live(8);
    for (const json::value& match : matches) {
        const bool isFirst = match.at("round") == 1;
        EXPECT_EQ(match.at("state"), isFirst ? "open" : "pending");
        EXPECT_TRUE(match.at("winner_id").is_null());
        // After the restart the first round has its participants again, while later rounds have
        // empty places until matches are won.
        EXPECT_EQ(match.at("points_by_participant").at(0).at("participant_id").is_null(), !isFirst);
    }
}

} // namespace
