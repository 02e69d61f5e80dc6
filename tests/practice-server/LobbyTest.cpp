/*
 * Plays whole battles against a lobby in one process, on a clock that moves by what Wait is given,
 * so that limits of seconds or minutes can be tested to the tenth. Queue and Start bring players
 * in, Ask and Input send their requests, and the tests compare the replies, the messages that
 * TakeTexts hands over, the saved player states and the battle's Record. Each client also keeps a
 * mirror, a state built from the binary frames it received, which shows whether those frames
 * suffice. Restarts are acted out by writing battles with KeptBattle, clearing the lobby and
 * calling Resume.
 */
#include "Adventure.h"
#include "BattleJson.h"
#include "Brackets.h"
#include "Creatures.h"
#include "Dates.h"
#include "Evening.h"
#include "JsonBody.h"
#include "Purse.h"
#include "battle/KeptBattle.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The two waits add up to exactly 3 seconds. At 2.9 seconds Mila must have nothing but the reply
// to her request, so a computer that steps in early fails the test as well as one that comes late.
TEST_F(Evening, TheComputerStepsInAfterThreeSeconds) {
    Queue(mila);
    Wait(2.9);
    EXPECT_THAT(TakeTexts(mila), ElementsAre("reply"));
    Wait(0.1);
    EXPECT_THAT(
        TakeTexts(mila),
        ElementsAre(
            R"({"message":"game_started"})", "frame",
            R"({"message":"round_started","data":{"round_index":1,"first_team_cards":5,"second_team_cards":5}})",
            R"({"message":"round_start_soon","data":{"seconds":60}})"));
    // The explicit length of 9 is needed because the text contains zero bytes, at which a string
    // made from the bare literal would end.
    EXPECT_EQ(clients[mila].frames[0].substr(0, 9), std::string("\0\0\0\0\0\0\0\x10\x80", 9));
    EXPECT_EQ(playerStates.GetState(mila), "in_game_pvp");
    const json::object header = Ask(mila, BattleRequest::GetInfo).at("data").as_object();
    const std::string opponent(header.at("teams").at(1).at("client_id").as_string());
    EXPECT_EQ(opponent.size(), 42) << "clients don't request profiles for shorter ids";
    EXPECT_NE(world.Player(opponent).at("profile").at("name"), "");
    EXPECT_EQ(header.at("round_starting").at("round_index"), 1);

    // The computer doesn't get ready in the same instant as the round starts, so the clock has to
    // move on before its mark can be in the mirror.
    Wait(1);
    EXPECT_TRUE(clients[mila].mirror.state.at("3").as_object().contains("4")) << "the computer is ready";
}

/// Clients give up a battle with the same Vexo on both sides.
TEST_F(Evening, BothSidesNeverHaveTheSameVexo) {
    const std::string greta = "0x0000000000000000000000000000000000001001",
                      hugo = "0x0000000000000000000000000000000000001004"; // without a team
    // Ids go into a set, so two sides of three give 6 only if they share none; one shared Vexo
    // gives 5. The surrender also ends the battle, which frees Mila for the next one, so call this
    // once per battle.
    const auto countVexos = [&] {
        std::set<int> vexos;
        for (const Side& side : Record().sides) {
            for (const Creature& creature : side.creatures) vexos.insert(creature.fighter.id);
        }
        Ask(mila, BattleRequest::Surrender);
        return vexos.size();
    };
    // A copy of Greta's second team goes to Mila, marked as a free team. Greta still has hers, so
    // she could bring the same creatures against Mila if she were picked with it.
    json::value borrowed = world.Player(greta).at("teams").at(1);
    borrowed.as_object()["freeTeam"] = true;
    world.Player(mila).at("teams").as_array().push_back(borrowed);
    // The opponent depends on the seed, and a single battle could miss Greta by luck. Thirty seeds
    // make it likely that she would turn up with the lent team if nothing prevented it.
    for (int seed = 1; seed <= 30; ++seed) {
        world.Change("battles", {{"rules", {{"seed", seed}}}});
        Queue(mila, "pvp", {{"teamID", borrowed.at("id")}});
        Wait(3);
        EXPECT_EQ(countVexos(), 6);
        Wait(10);
    }
    // A challenge names its opponent, so here the lobby can't avoid Greta by choosing somebody
    // else. She has to come with another team.
    challenges.Send(mila, {{"friendID", greta}, {"teamID", borrowed.at("id")}}, now);
    Wait(3);
    Start(mila);
    EXPECT_TRUE(lobby.Find(mila).HasPlayer(greta));
    EXPECT_EQ(countVexos(), 6) << "against Greta, who has lent the team";

    // Otto gets this one team and no other, so he has nothing to switch to. The two must stay
    // apart in the queue, and the computer plays each of them.
    world.Player(otto)["teams"] = json::array{borrowed};
    for (const std::string& player : {mila, otto}) Queue(player, "pvp", {{"teamID", borrowed.at("id")}});
    EXPECT_EQ(playerStates.GetState(mila), "queued") << "Otto has borrowed the same team";
    Wait(3);
    EXPECT_FALSE(lobby.Find(mila).HasPlayer(otto));
    for (const std::string& player : {mila, otto}) Ask(player, BattleRequest::Surrender);
    // In a challenge nobody can step in for Otto, so the conflict shows up as an error when he
    // answers. The challenge stays open after that, and Mila has to withdraw it.
    challenges.Send(mila, {{"friendID", otto}, {"teamID", borrowed.at("id")}}, now);
    EXPECT_THROW(challenges.Answer(otto, {{"isAccept", true}, {"teamID", borrowed.at("id")}}, now),
                 RequestError);
    challenges.Withdraw(mila);

    world.Player(mila).at("teams").at(0).at("members").at(0).at("fighterID") = 402; // lent by her guild
    Brackets::Create(world, mila, {mila, hugo, otto, pip});
    Queue(mila, "bracket", {{"bracketID", 77}, {"matchID", 1001}, {"opponentID", hugo}});
    Wait(3);
    EXPECT_TRUE(lobby.Find(mila).HasPlayer(hugo));
    EXPECT_EQ(countVexos(), 6) << "against Hugo, who borrows his team from the same friend";
}

// Collects the names of the teams that the computer brings over 60 seeds. Mila queues alone and is
// side 0, so side 1 is the computer's. The broken member 9999 must exclude its team instead of
// making the start fail.
TEST_F(Evening, TheComputerUsesAllItsTeams) {
    const std::string greta = "0x0000000000000000000000000000000000001001";
    world.Player(greta).at("teams").at(2).at("members").at(0).at("fighterID") = 9999; // which doesn't exist
    std::set<std::string> teams;
    for (int seed = 1; seed <= 60; ++seed) {
        world.Change("battles", {{"rules", {{"seed", seed}}}});
        Queue(mila);
        Wait(3);
        teams.insert(Record().sides[1].teamName);
        Ask(mila, BattleRequest::Surrender);
    }
    EXPECT_EQ(teams.size(), 7u) << "all but that one, and the one with a Vexo on loan to Mila";
}

/// A player whom the computer replaces may be offline, or in another battle.
TEST_F(Evening, PlayersReplacedByTheComputerAreLeftAlone) {
    Queue(mila, "bracket", {{"bracketID", 77}, {"matchID", 205}, {"opponentID", otto}});
    Wait(3);
    EXPECT_EQ(playerStates.GetState(mila), "in_game_pvp");
    EXPECT_EQ(playerStates.GetState(otto), "idle");
    EXPECT_THAT(TakeTexts(otto), ElementsAre());
    EXPECT_EQ(Ask(otto, BattleRequest::Watch, {{"client_id", mila}}).at("success"), true);
    // Otto's name is on one side of Mila's battle, but that gives him no right to act in it.
    // Otherwise he could end a battle that he never joined.
    EXPECT_EQ(Ask(otto, BattleRequest::Surrender).at("success"), false) << "the computer plays it";

    Queue(otto);
    Wait(3);
    // Tells battles apart by their uuid, as seen by the given player.
    const auto findBattle = [&](const std::string& player) {
        return Ask(player, BattleRequest::GetInfo).at("data").at("battle_uuid");
    };
    const json::value his = findBattle(otto);
    EXPECT_NE(his, findBattle(mila));
    lobby.StartDuel(now, otto).PlayToTheEnd();
    EXPECT_EQ(findBattle(otto), his) << "the duel is only for his history";
    // Otto is named in both battles, and Mila's stands last in the list. If Resume simply gave
    // each player the last battle that names him, Otto would land in hers. Both are written before
    // Clear, while the lobby can still find them.
    world["running"].at("battles") = {KeptBattle::Write(lobby.Find(otto).Record()),
                                      KeptBattle::Write(lobby.Find(mila).Record())};
    lobby.Clear();
    lobby.Resume(now);
    EXPECT_EQ(findBattle(otto), his) << "after a restart";
    // The end of Mila's battle must not set Otto to idle, although he is named in it, since his
    // own battle goes on.
    Ask(mila, BattleRequest::Surrender);
    EXPECT_EQ(playerStates.GetState(otto), "in_game_pvp");
}

// Follows one round between two people, including a request that is sent twice and inputs that
// come after the round has ended.
TEST_F(Evening, TwoPlayersMeetAndPlayARound) {
    Queue(mila);
    Queue(otto);
    // The hand is a reference into Otto's mirror and changes with later frames, while the card's
    // id is copied, because the pick empties its slot.
    const json::value& hand = clients[otto].mirror.state.at("1").at("2");
    const json::value card = hand.at(0).at("4");
    clients[otto].texts.clear();
    const json::object pick{
        {"card_data", {{"card_id", 0}, {"unique_id", card}, {"addition_data", json::array()}}}};
    EXPECT_EQ(Input(otto, BattleRequest::Pick, pick).at("success"), true);
    EXPECT_EQ(Input(otto, BattleRequest::Pick, pick).at("success"), true) << "the first answer was lost";
    // One frame for two replies shows that the repeated pick was acknowledged but not carried out
    // again.
    EXPECT_THAT(TakeTexts(otto), ElementsAre("frame", "reply", "reply"));
    EXPECT_EQ(clients[mila].mirror.state, clients[otto].mirror.state);
    EXPECT_EQ(hand.at(0), json::value());

    Input(otto, BattleRequest::Ready);
    // Empties Mila's list, so that the texts below come from her own request alone.
    TakeTexts(mila);
    EXPECT_EQ(Input(mila, BattleRequest::Ready).at("success"), true);
    // Her being ready ends the round at once, since Otto is ready too. The second round normally
    // lasts 30 seconds, and the one card played adds 5, which makes 35.
    EXPECT_THAT(TakeTexts(mila), ElementsAre("frame", "reply", "frame", "frame",
                                             HasSubstr(R"("round_index":2)"), HasSubstr(R"("seconds":35)")))
        << "the round is played, and clients get time to show its card";

    // Late inputs are refused, except for those that clients would repeat forever.
    const json::object late{{"round", 1}, {"card_ids", json::array{card}}, {"input", "undo_cards"}};
    // The second round is running, but these inputs name the first. Undoing is answered with a
    // failure; discarding and getting ready are answered with success and have no effect.
    EXPECT_EQ(Ask(mila, BattleRequest::UndoOrCast, late).at("success"), false);
    EXPECT_EQ(Ask(mila, BattleRequest::Discard, late).at("success"), true);
    EXPECT_EQ(Ask(mila, BattleRequest::Ready, late).at("success"), true);
    // Had the late input counted, Mila would now be marked as ready in the second round.
    EXPECT_FALSE(clients[mila].mirror.state.at("3").as_object().contains("2"));
}

// Nobody sends any input here, so time alone ends the rounds: the first after 60 seconds, the
// later ones after 30.
TEST_F(Evening, RoundsEndWithoutAbsentPlayers) {
    Queue(mila);
    Queue(otto);
    TakeTexts(mila);
    // A warning comes when 12 of the 60 seconds are left, at 48. Another 11.9 make 59.9, still in
    // the first round, and the last 0.1 ends it.
    Wait(48);
    EXPECT_THAT(TakeTexts(mila), ElementsAre(HasSubstr(R"("seconds":12)")));
    Wait(11.9);
    EXPECT_EQ(Round(mila), 1);
    Wait(0.1);
    EXPECT_EQ(Round(mila), 2);
    Wait(30);
    EXPECT_EQ(Round(mila), 3);

    // A client that reconnects asks for the round and gets what it may have missed.
    TakeTexts(mila);
    // A copy, since the mirror itself takes in the frames that are sent again. Receiving them
    // twice must leave it as it was.
    const Mirror before = clients[mila].mirror;
    // Five of the round's 30 seconds pass, so the repeated message has to say 25 and not the full
    // time.
    Wait(5);
    Ask(mila, BattleRequest::GetCurrentRound);
    EXPECT_EQ(clients[mila].mirror.state, before.state);
    EXPECT_THAT(TakeTexts(mila),
                ElementsAre("reply", "frame", HasSubstr("round_started"), HasSubstr(R"("seconds":25)")));
}

TEST_F(Evening, BattlesEndWithRewardsAndCanBeReplayed) {
    Queue(mila);
    Queue(otto);
    Wait(40);
    EXPECT_EQ(Ask(otto, BattleRequest::Surrender).at("success"), true);
    // Kept in a variable, because both iterators below must come from the same vector.
    const std::vector<std::string> texts = TakeTexts(mila);
    EXPECT_THAT(
        std::vector(texts.end() - 4, texts.end()),
        ElementsAre("frame", HasSubstr("round_started"),
                    HasSubstr(R"("eloAndItem":[{"old_score":1240,"new_score":1252,"items":[{"itemType")"),
                    R"({"message":"game_ended"})"));
    EXPECT_EQ(playerStates.GetState(mila), "idle");
    EXPECT_EQ(world.Player(mila).at("currencies").at("gold"), 1275);
    EXPECT_EQ(world.Player(otto).at("stats").at("ranking").at("score"), 1598);

    // Each frame starts with eight bytes of its own, which are cut off here. The rest, joined in
    // order of arrival, must equal the stored replay, so the frames have neither gaps nor
    // overlaps.
    std::string all;
    for (const std::string& frame : clients[mila].frames) all += frame.substr(8);
    EXPECT_EQ(all, Record().log.Replay());
    const json::object summary = BattleJson::Summary(Record());
    EXPECT_EQ(summary.at("winner"), json::value(mila));
    EXPECT_EQ(summary.at("team").at(0).at("broughtArtifacts").at(0).at("cursedType"), "bird");

    // A player who was disconnected can still get the result, until the next ticket.
    Ask(mila, BattleRequest::GetCurrentRound);
    EXPECT_THAT(TakeTexts(mila), ElementsAre("reply", "frame", HasSubstr("round_started"),
                                             HasSubstr("pvp_reward_item"), HasSubstr("game_ended")));
    // Taking a new ticket ends the time in which the old result can be fetched.
    lobby.GiveTicket(mila, "pvp", {{"teamID", "2"}, {"artifactID", nullptr}});
    EXPECT_EQ(Ask(mila, BattleRequest::GetCurrentRound).at("success"), false);
}

TEST_F(Evening, WinnersGainExpUpToTheDailyLimit) {
    // Reads level and exp afresh at each call, since both change during the test.
    const auto show = [&] {
        const json::object& pudding = *Creatures::Find(world, 101);
        return std::pair(pudding.at("level").as_int64(), pudding.at("exp").as_int64());
    };
    EXPECT_EQ(show(), std::pair(7L, 640L));
    Queue(mila);
    Queue(otto);
    Ask(otto, BattleRequest::Surrender);
    // The reward that is announced must be what the creature gets: 640 and 500 make 1,140.
    EXPECT_THAT(Record().reward, HasSubstr(R"("itemId":"gxp","amount":500)"));
    EXPECT_EQ(show(), std::pair(7L, 1140L));
    EXPECT_EQ(Creatures::Find(world, 201)->at("exp"), 810) << "Otto has lost";

    // GainExp returns what was really added. Thirty more wins at 500 would bring 15,000, but the
    // total with the battle stops at 12,500. From 640 that leads to 13,140, and the 7,000 for the
    // level leave 6,140.
    std::int64_t learned = 500;
    for (int i = 0; i < 30; ++i) learned += Creatures::GainExp(world, 101);
    EXPECT_EQ(learned, 12'500);
    EXPECT_EQ(show(), std::pair(8L, 6140L)) << "the eighth level took 7,000";
}

// An artifact can be brought ten times a day. After that battles still start, but without it.
TEST_F(Evening, ArtifactsHaveADailyLimit) {
    const auto fight = [&] {
        Queue(mila);
        Queue(otto);
        const bool isThere = Record().sides[0].artifact.has_value();
        Input(mila, BattleRequest::UndoOrCast, {{"input", "cast"}, {"target_fighter_id", 1}});
        Ask(otto, BattleRequest::Surrender);
        return isThere;
    };
    // Looked up each time, since new artifacts from victories may move it.
    const auto bird = [&]() -> json::object& { return Purse::FindArtifact(world.Player(mila), "bird"); };
    for (int i = 0; i < 10; ++i) EXPECT_TRUE(fight()) << i;
    EXPECT_EQ(Purse::DescribeArtifact(bird()).at("todayUsed"), 10);
    EXPECT_FALSE(fight());
    // The count belongs to the day in usedOn. Once that day is past, the artifact counts as
    // unused, though nobody has set the count back.
    bird().at("usedOn") = Dates::Today() - 1;
    EXPECT_EQ(Purse::DescribeArtifact(bird()).at("todayUsed"), 0);
    EXPECT_TRUE(fight());
}

/// Older servers could start a battle with the same Vexo on both sides, since the computer's own
/// creatures guarded the towers.
TEST_F(Evening, BattlesWithTheSameVexoOnBothSidesArentResumed) {
    // The first pass is the control: the unchanged battle has to resume, so the second one can
    // fail only because of the copied id.
    for (const bool areTwins : {false, true}) {
        Queue(mila, "tower", {{"towerID", "lighthouse"}, {"floorIndex", 1}, {"difficulty", 1}});
        BattleRecord record = Record();
        if (areTwins) record.sides[1].creatures[2].fighter.id = record.sides[0].creatures[0].fighter.id;
        world["running"].at("battles") = json::array{KeptBattle::Write(record)};
        lobby.Clear();
        lobby.Resume(now);
        EXPECT_EQ(playerStates.GetState(mila), areTwins ? "idle" : "in_game_pve");
        if (!areTwins) Ask(mila, BattleRequest::Surrender);
    }
}

/// When a battle ends, its players' states are saved before the list of running battles.
TEST_F(Evening, ABattleThatEndedJustBeforeACrashStaysOver) {
    for (const bool isLastStateSaved : {true, false}) {
        SCOPED_TRACE(isLastStateSaved);
        Queue(mila);
        Queue(otto);
        // Written while the battle is still running and put back after its end, which gives the
        // stale list that such a crash leaves behind.
        const json::array running{KeptBattle::Write(Record())};
        Ask(mila, BattleRequest::Surrender);
        // In this pass only Mila's idle state was saved. One player who is no longer in the battle
        // is enough to show that it is over, and Resume must then free Otto too.
        if (!isLastStateSaved) playerStates.Set(otto, "in_game_pvp");
        world["running"].at("battles") = running;
        lobby.Clear();
        lobby.Resume(now);
        for (const std::string& player : {mila, otto}) {
            EXPECT_EQ(playerStates.GetState(player), "idle");
            EXPECT_NO_THROW(lobby.GiveTicket(player, "pvp", {{"teamID", 1}, {"artifactID", "bird"}}));
            lobby.CancelTicket(player);
        }
    }
}

TEST_F(Evening, WatchersMissNoTurn) {
    Queue(mila);
    Queue(otto);
    // The first round takes 60 seconds and the second 30, so 5 seconds of the third have passed.
    Wait(95); // into the third round
    EXPECT_EQ(Ask(pip, BattleRequest::Watch, {{"client_id", mila}}).at("success"), true);
    EXPECT_EQ(playerStates.GetState(pip), "viewing");
    EXPECT_EQ(Ask(pip, BattleRequest::GetInfo).at("data").at("round_starting").at("round_index"), 3);
    EXPECT_EQ(Ask(pip, BattleRequest::GetRound, {{"round_index", 4}}).at("success"), false);
    EXPECT_EQ(Ask(pip, BattleRequest::Surrender).at("success"), false);

    Ask(pip, BattleRequest::GetFirstMessage);
    EXPECT_EQ(clients[pip].frames.back().substr(0, 9), std::string("\0\0\0\0\0\0\0\1\x80", 9));
    Ask(pip, BattleRequest::GetMessages, {{"from", 9999}});
    // 9999 is 0x270F, the number asked for, and it comes back in the first four bytes. A request
    // beyond the end thus gets an empty frame and no error.
    EXPECT_EQ(clients[pip].frames.back(), std::string("\0\0\x27\x0F\0\0\0\0", 8));
    TakeTexts(pip);
    clients[pip].frames.clear();
    Wait(30);
    EXPECT_THAT(TakeTexts(pip), ElementsAre(HasSubstr(R"("round_index":4)")))
        << "frames come only as answers";

    lobby.OnConnected(pip, now); // on a new connection
    Wait(1);
    EXPECT_THAT(TakeTexts(pip), ElementsAre(HasSubstr(R"("round_index":4)")));
    Wait(600);
    EXPECT_THAT(TakeTexts(pip).back(), HasSubstr("game_ended"));
    // The rounds, fetched one by one and joined without their eight leading bytes, must give the
    // full replay, even though Pip came in the third round and the battle is over.
    std::string all;
    for (int round = 1; round <= Record().log.state.rounds; round++) {
        Ask(pip, BattleRequest::GetRound, {{"round_index", round}});
        all += clients[pip].frames.back().substr(8);
    }
    EXPECT_EQ(all, Record().log.Replay());
    EXPECT_EQ(playerStates.GetState(pip), "idle");
}

/// Plays against chimeras, and reads nothing but the frames.
TEST_F(Evening, AStageCanBePlayedFromFramesAlone) {
    Queue(mila, "pve", {{"stageID", 4}});
    const json::value team = Ask(mila, BattleRequest::GetInfo).at("data").at("teams").at(1);
    EXPECT_EQ(team.at("team_id"), "chimera-4-1") << "replays read the stage from it";
    int scenes = 1;
    // The limit of 60 rounds keeps a battle that never ends from hanging the test.
    for (int round = 0; round < 60 && !lobby.Find().IsOver(); round++) {
        Wait(1.1); // the computer plays
        // Copied, since each pick changes the hand in the mirror while the loop goes through it.
        const json::value hand = clients[mila].mirror.state.at("0").at("2");
        for (const json::value& card : hand.as_array()) {
            // Empty slots are null. What is left to spend is read again for each card, because the
            // picks before it have used some up.
            if (card.is_null() || card.at("9").as_int64() > clients[mila].GetNumber("0", "4")) continue;
            Input(mila, BattleRequest::Pick, {{"card_data", {{"unique_id", card.at("4")}}}});
        }
        Input(mila, BattleRequest::Ready);
        const json::object& state = clients[mila].mirror.state.as_object();
        // The value 8 marks a scene that is won while the battle goes on, so the client has to ask
        // for the next one.
        if (!state.contains("5") || state.at("5") != 8) continue;
        TakeTexts(mila);
        EXPECT_EQ(Ask(mila, BattleRequest::GoToNextScene).at("success"), true);
        // Scenes are numbered from 0, so the first change leads to scene 1.
        const std::string index = R"("scene_index":)" + std::to_string(scenes);
        scenes++;
        EXPECT_THAT(TakeTexts(mila),
                    ElementsAre("reply", HasSubstr(index), "frame", HasSubstr("round_started")));
        // The repeated request must not skip a scene. If it did, the index expected at the next
        // change would be wrong.
        EXPECT_EQ(Ask(mila, BattleRequest::GoToNextScene).at("success"), true) << "the answer was lost";
    }
    EXPECT_TRUE(lobby.Find().IsOver());
    EXPECT_GT(scenes, 1);
    EXPECT_THAT(*(clients[mila].texts.end() - 2), HasSubstr("pve_reward_item"));
}

// Record keeps the strength that the computer played with, from 0 to 100. In pvp it follows wins
// and rating, in pve the stage.
TEST_F(Evening, TheComputerGetsStrongerWithThePlayer) {
    const auto play = [&](const char* mode, int stage) {
        Queue(mila, mode, {{"stageID", stage}});
        Wait(3);
        Ask(mila, BattleRequest::Surrender);
        return Record().strength;
    };
    json::value& wins = world.Player(mila).at("counts").at("wins");
    wins = 0;
    EXPECT_EQ(play("pvp", 0), 0);
    wins = 20;
    EXPECT_EQ(play("pvp", 0), 40);
    // With many wins the rating decides. A rating of 1000 gives 0 and 1250 gives 50; ratings of 0
    // and 4000 lie outside the scale and stay at its ends.
    wins = 200;
    json::value& rating = world.Player(mila).at("stats").at("ranking").at("score");
    for (const auto& [score, strength] : {std::pair(0, 0), {1000, 0}, {1250, 50}, {4000, 100}}) {
        rating = score;
        EXPECT_EQ(play("pvp", 0), strength) << score;
    }
    world.Change("battles", {{"strength", {{"toRating", 1000}}}}); // full strength from this rating on
    EXPECT_EQ(play("pvp", 0), 100);
    // Mila's many wins and high rating don't count here: the first stage stays at 0.
    EXPECT_EQ(play("pve", 1), 0);
    Adventure::ClearStages(world, world.Player(mila), 11);
    EXPECT_EQ(play("pve", 3), 40);
    EXPECT_EQ(play("pve", 12), 100);
}

TEST_F(Evening, PlayersCanLeaveTheQueue) {
    Queue(mila);
    EXPECT_EQ(Ask(mila, BattleRequest::LeaveQueue).at("success"), true);
    EXPECT_THAT(TakeTexts(mila).back(), HasSubstr("connection_terminated"));
    EXPECT_EQ(playerStates.GetState(mila), "idle");
    // Longer than the 3 seconds after which the computer would step in. Find throws because no
    // battle has come about.
    Wait(10);
    EXPECT_THROW(lobby.Find(), RequestError) << "nobody played";
}

TEST_F(Evening, CommandsForceBattleEvents) {
    Queue(mila);
    Queue(otto);
    Match& match = lobby.Find();
    const auto force = [&](const char* command) { match.Force(json::parse(command).as_object()); };
    force(R"({"do": "energy"})");
    EXPECT_EQ(clients[mila].GetNumber("1", "4"), 10);
    force(R"({"do": "captcha"})");
    EXPECT_THAT(TakeTexts(mila).back(), HasSubstr("server_token"));
    // Each try needs a puzzle of its own, so one is created again after the wrong answer.
    puzzles.Create(Match::GetPuzzleName(mila));
    EXPECT_EQ(Ask(mila, BattleRequest::SolveCaptcha, {{"client_result", 45}}).at("success"), false);
    EXPECT_THAT(TakeTexts(mila).back(), HasSubstr("server_token")) << "another try is allowed";
    puzzles.Create(Match::GetPuzzleName(mila));
    const int solution = puzzles.GetSolution(Match::GetPuzzleName(mila));
    EXPECT_EQ(Ask(mila, BattleRequest::SolveCaptcha, {{"client_result", solution}}).at("success"), true);

    // The skipped frame is the one that rush causes, so Mila's mirror lacks the change. The frames
    // of the next round carry it again, which is why a lost one does no lasting harm.
    force(R"({"do": "skip"})");
    force(R"({"do": "rush"})");
    EXPECT_FALSE(clients[mila].mirror.state.as_object().contains("7")) << "this frame got lost";
    Wait(60);
    EXPECT_EQ(clients[mila].mirror.state.at("7"), 1) << "the next round repairs it";
    // With 2 neither side wins, so Mila's rating stays at 1240.
    force(R"({"do": "end", "winner": 2})");
    EXPECT_THAT(TakeTexts(mila).back(), HasSubstr("game_ended"));
    EXPECT_EQ(world.Player(mila).at("stats").at("ranking").at("score"), 1240);
}

} // namespace
