/*
 * Checks the way from a ticket to a battle and back, mostly against a real server over HTTP and a
 * battle link. A ticket puts the player into the queue and names the address of the link; the
 * client connects, signs in, asks to start with the type that fits the ticket, and waits for the
 * message that the game has started. The battle then ends by surrender or by a command, and the
 * player must be idle again before the next ticket. Rules that depend on exact times, such as
 * those for challenges, are tested without a server on the clock of Evening.
 */
#include "Evening.h"
#include "JsonBody.h"
#include "Socket.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// Unlike Otto, Greta needs no client: the computer answers challenges for her.
const std::string greta = "0x0000000000000000000000000000000000001001"; // played by the computer

/// Mila's client, with its own server and a battle link.
struct TestClient {
    explicit TestClient(std::vector<std::string> options = {})
        : server(std::move(options)) {
        Hurry();
    }
    // Cuts the waits for an opponent and for the computer to a twentieth of a second, as these
    // tests run in real time. It has to be called again after the server was reset.
    void Hurry() const {
        server.Command("config", R"({"battles": {"seconds": {"opponent": 0.05, "computer": 0.05}}})");
    }
    // Without a method, a null body makes a GET and any other body a POST, so an empty object is
    // posted as {} while a missing body just reads. The status isn't checked: a refusal comes back
    // as JSON with its error code, like any other answer.
    json::value Ask(const std::string& path, const json::value& body = {}, const std::string& method = {}) {
        const std::string verb = !method.empty() ? method : body.is_null() ? "GET" : "POST";
        const std::string text = body.is_null() ? "" : json::serialize(body);
        return json::parse(server.Send(verb, path, text, "Authorization: Bearer " + token + "\r\n").body);
    }
    json::value GetState() { return Ask("/v1/players/me/states"); }
    // Dropping the four letters of http leaves the colon and all that follows, so the address of
    // the server turns into that of the link with ws in front.
    std::string Address() const { return "ws" + server.Address().substr(4) + "/battle"; }

    // Opens a new link in place of any earlier one and signs in on it. A failed assertion only
    // leaves this method, so callers that must not go on wrap the call in ASSERT_NO_FATAL_FAILURE.
    void Connect() {
        link.emplace(server, "/battle");
        const json::value answer = Request(1, {{"client_id", mila}, {"access_token", token}});
        ASSERT_EQ(answer.at("success"), true);
    }
    /// Sends a request and returns the reply. Skips all messages before it.
    json::value Request(int type, const json::object& data) {
        // The id tells only the type: type 6 is sent as 262. WaitFor takes the first message with
        // any id, so send one request at a time and read its reply before the next.
        link->Send({{"id", 256 + type}, {"data", data}});
        return WaitFor("id");
    }
    // Drops binary frames and all messages without the member, and waits until a fitting one
    // arrives. What is dropped can't be read later, so wait for messages in the order in which
    // they come.
    json::value WaitFor(const char* member) {
        for (;;) {
            const std::string text = link->ReceiveBytes();
            if (link->WasBinary()) continue;
            const json::value message = json::parse(text);
            if (message.as_object().contains(member)) return message;
        }
    }

    // The order of these members matters. The token comes from the running server, which must be
    // built first, and the link is destroyed before the server it leads to.
    PracticeServer server;
    std::string token = server.SignIn();
    std::optional<Socket> link;
};

// Builds three fighters with consecutive ids, so 101 stands for 101 to 103. Two teams share no
// creature if their first ids are at least 3 apart.
json::object MakeSandboxTeam(int creature) {
    json::array fighters;
    for (const int i : {0, 1, 2}) {
        fighters.push_back({{"fighter_id", creature + i},
                            {"fighter_class", 3},
                            {"initial_position", i},
                            {"base_stats", {{"hp", 50}, {"speed", 40}, {"skill", 30}, {"morale", 30}}},
                            {"genes_512", "0x01"},
                            {"skills", {"plant-horn-14", "plant-tail-02"}}});
    }
    return {{"team_id", "custom"}, {"name", "custom"}, {"fighters", fighters}};
}

TEST(Matchmaking, EveryModeLeadsIntoABattle) {
    TestClient client;
    const std::string matches = "/v1/players/me/matches/";
    // The new-arena mode gives tickets only within a session, so one is opened and its parts are
    // chosen before the loop gets there.
    client.Ask(matches + "new-arena/session", {{"mode", "normal"}, {"teamID", 1}});
    client.Ask(matches + "new-arena/session/select-parts", {{"selectedParts", json::array()}});
    const json::object sandbox{{"team", MakeSandboxTeam(101)}, {"bot_team", {MakeSandboxTeam(301)}}};
    const struct {
        std::string path;
        json::object options;
        const char* start;
        const char* state;
    } cases[] = {
        {matches + "pvp", {}, "start_pvp", "in_game_pvp"},
        {matches + "pve", {{"stageID", 2}}, "start_pve", "in_game_pve"},
        {matches + "tower",
         {{"towerID", "lighthouse"}, {"floorIndex", 2}, {"difficulty", 1.5}},
         "start_tower",
         "in_game_pve"},
        {matches + "bracket",
         {{"bracketID", 77}, {"matchID", 205}, {"opponentID", "0x0000000000000000000000000000000000000b22"}},
         "start_bracket",
         "in_game_pvp"},
        {matches + "tournaments", {{"tournamentID", 2}}, "start_tournament", "in_game_pvp"},
        {matches + "new-arena", {}, "start_colosseum", "in_game_pvp"},
        {"/v1/user-mini-tournament", {}, "start_tournament", "in_game_pvp"},
        {"/rpc/matchmaking/sandbox", sandbox, "start_pvp", "in_game_pve"},
        {"/rpc/matchmaking/sandbox", {{"team", MakeSandboxTeam(101)}}, "start_pvp", "in_game_pve"},
    };
    // Each case is copied, since its path and options are extended below while the table is
    // constant.
    for (auto [path, options, start, state] : cases) {
        SCOPED_TRACE(path);
        // The sandbox takes whole teams in the body at its own path, so it gets neither the suffix
        // nor a team id.
        if (path != "/rpc/matchmaking/sandbox") {
            path += "/tickets";
            options.insert({{"teamID", 1}, {"artifactID", nullptr}});
        }
        // The brackets yield null if there is no connection, so a refused ticket fails this check
        // with the server's answer shown, where at would throw.
        EXPECT_EQ(client.Ask(path, options).as_object()["connection"], json::value(client.Address()));
        EXPECT_EQ(client.GetState().at("state"), "queued");
        ASSERT_NO_FATAL_FAILURE(client.Connect());
        // The reply to the start comes before game_started. If it came after, Request would
        // swallow that message and the next line would wait in vain.
        ASSERT_EQ(client.Request(18, {{"type", start}}).at("success"), true);
        EXPECT_EQ(client.WaitFor("message").at("message"), "game_started");
        EXPECT_EQ(client.GetState().at("state"), json::value(state));
        const json::value header = client.Request(6, {{"action", "get_info"}}).at("data");
        EXPECT_EQ(header.at("teams").at(0).at("client_id"), json::value(mila));
        EXPECT_EQ(header.at("teams").at(1).at("fighters").as_array().size(), 3);
        EXPECT_EQ(header.as_object().contains("pve_info"), std::string(state) == "in_game_pve");
        // A player can be in one battle at a time, so each case has to end its own before the next
        // ticket.
        EXPECT_EQ(client.Request(11, {{"action", "surrender"}}).at("success"), true);
        EXPECT_EQ(client.GetState().at("state"), "idle");
    }
    // The newest battle comes first. It is the mini tournament, as the sandbox battles that follow
    // it aren't listed.
    EXPECT_EQ(client.Ask("/v1/users/me/battle-histories").at("items").at(0).at("pvpType"), "tournament");
    EXPECT_EQ(client.Ask("/v1/users/me/tower-battle-histories").at("items").as_array().size(), 1);
}

/// Newcomers take one of the computer's teams, and may then meet its owner and the guards of towers.
TEST(Matchmaking, EachFreeTeamCanWinAndLoseInEveryMode) {
    // Plays 9 teams in 9 modes with both results, 162 battles in all. Commands end them at once,
    // which keeps this affordable.
    TestClient client;
    const std::string matches = "/v1/players/me/matches/";
    const struct {
        std::string path;
        json::object options;
        const char* start;
    } modes[] = {
        {matches + "pvp", {}, "start_pvp"},
        {matches + "pve", {{"stageID", 1}}, "start_pve"},
        {matches + "tower", {{"towerID", "lighthouse"}, {"floorIndex", 1}, {"difficulty", 1}}, "start_tower"},
        {matches + "tower", {{"towerID", "lighthouse"}, {"floorIndex", 2}, {"difficulty", 1}}, "start_tower"},
        {matches + "tower", {{"towerID", "lighthouse"}, {"floorIndex", 3}, {"difficulty", 1}}, "start_tower"},
        {matches + "tower", {{"towerID", "belfry"}, {"floorIndex", 1}, {"difficulty", 1}}, "start_tower"},
        {matches + "tournaments", {{"tournamentID", 2}}, "start_tournament"},
        {matches + "new-arena", {}, "start_colosseum"},
        {"/v1/user-mini-tournament", {}, "start_tournament"},
    };
    const json::value teams = client.Ask("/v1/web2-teams?limit=100").at("items");
    ASSERT_EQ(teams.as_array().size(), 9);
    for (const json::value& team : teams.as_array()) {
        // Each team starts on a fresh server, so what the one before it won or borrowed has no
        // influence.
        client.server.Command("reset", "{}");
        client.Hurry();
        // The ids arrive as text but are sent as numbers, so they are parsed. The team that was
        // taken has an id of its own, and tickets need that one, not the id of the free team.
        const json::value free = json::parse(team.at("id").as_string());
        const json::value own = json::parse(
            client.Ask("/v1/web2-teams/take-team", {{"teamID", free}}, "PUT").at("id").as_string());
        // The session must be opened again after each reset. One win and one loss, as played
        // below, don't end it yet.
        client.Ask(matches + "new-arena/session", {{"mode", "normal"}, {"teamID", own}});
        client.Ask(matches + "new-arena/session/select-parts", {{"selectedParts", json::array()}});
        for (const auto& mode : modes) {
            for (const int winner : {0, 1}) {
                SCOPED_TRACE(testing::Message() << team.at("name") << " " << mode.path << " " << winner << " "
                                                << json::serialize(mode.options));
                json::object options = mode.options;
                options.insert({{"teamID", own}, {"artifactID", nullptr}});
                client.Ask(mode.path + "/tickets", options);
                ASSERT_NO_FATAL_FAILURE(client.Connect());
                ASSERT_EQ(client.Request(18, {{"type", mode.start}}).at("success"), true);
                EXPECT_EQ(client.WaitFor("message").at("message"), "game_started");
                const json::value header = client.Request(6, {{"action", "get_info"}}).at("data");
                // A set of the ids from both sides: two teams of three give 6 only if no creature
                // occurs twice.
                std::set<std::string> fighters;
                for (const json::value& side : header.at("teams").as_array()) {
                    for (const json::value& one : side.at("fighters").as_array())
                        fighters.emplace(one.at("fighter_id").as_string());
                }
                EXPECT_EQ(fighters.size(), 6)
                    << "clients refuse a battle with the same creature on both sides";
                client.Ask("/practice/battle", {{"do", "end"}, {"winner", winner}});
                EXPECT_EQ(client.GetState().at("state"), "idle");
            }
        }
    }
}

TEST(Matchmaking, ASessionOfTheColiseumEndsWithItsLastWinOrLoss) {
    TestClient client;
    const std::string matches = "/v1/players/me/matches/new-arena/", session = matches + "session";
    // Starts a session and completes it with an empty choice of parts. Returns its state as the
    // server describes it.
    const auto begin = [&] {
        client.Ask(session, {{"mode", "normal"}, {"teamID", 1}});
        return client.Ask(session + "/select-parts", {{"selectedParts", json::array()}});
    };
    // Plays one battle of the session, where winner 0 is Mila and 1 her opponent, and returns the
    // session afterwards.
    const auto fight = [&](int winner) {
        client.Ask(matches + "tickets", json::object());
        client.Connect();
        client.Request(18, {{"type", "start_colosseum"}});
        // The command needs a running battle, so the start has to be confirmed first.
        client.WaitFor("message");
        client.server.Command("battle", R"({"do": "end", "winner": )" + std::to_string(winner) + "}");
        // The session is read only once the player is idle, since the result might not be counted
        // before.
        while (client.GetState().at("state") != "idle")
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return client.Ask(session);
    };
    // A currency that isn't listed counts as 0.
    const auto count = [&](const char* currency) {
        const json::value player = client.Ask("/v1/players/" + mila + "/currencies");
        for (const json::value& one : player.at("items").as_array()) {
            if (one.at("id") == currency) return one.at("amount").to_number<int>();
        }
        return 0;
    };
    json::value now = begin();
    EXPECT_EQ(now.at("collectibleTags"), json::value({"mystic", "xmas"})) << "Sir Barksalot and Drizzle";
    now = fight(1);
    EXPECT_EQ(now.at("lose"), 1);
    now = fight(0);
    EXPECT_EQ(now.at("win"), 1);
    EXPECT_EQ(now.at("winStreak"), 1);
    EXPECT_EQ(now.at("renewable"), false);
    // Taken while the first session is still running, so the sums below contain its reward and
    // everything that the second session costs and brings.
    const int before = count("gold"), tokens = count("mvkx_in");
    now = fight(1);
    EXPECT_EQ(now.at("sessionStatus"), "finished-fail");
    EXPECT_EQ(now.at("renewable"), true);
    // One win is worth 20, and each of the two tags adds a tenth of that, so 20 + 2 + 2 = 24.
    EXPECT_EQ(count("gold"), before + 24) << "the reward for one win, and a tenth for each rarity";

    begin();
    // Sets six wins after the session was opened, so that the next victory is the seventh and ends
    // it.
    client.server.Command("config", R"({"players": {")" + mila + R"(": {"coliseum": {"win": 6}}}})");
    now = fight(0);
    EXPECT_EQ(now.at("sessionStatus"), "finished-success");
    EXPECT_EQ(count("gold"), before + 24 - 200 + 25 + 1200) << "including the bonus for no losses";
    EXPECT_EQ(count("mvkx_in"), tokens + 1000);
    EXPECT_EQ(now.at("renewable"), false) << "there is no place for another chest";
    EXPECT_EQ(client.Ask(session, {{"mode", "normal"}, {"teamID", 1}}).at("_error"), 409292);
}

// The parameter is part of the path, of the start type and of the state, so a single test covers
// both modes.
class BackAgain : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Matchmaking, BackAgain, testing::Values("pvp", "pve"));

TEST_P(BackAgain, TheServerResumesTheBattle) {
    const std::string mode = GetParam();
    // The process id keeps test runs at the same time apart, and the mode keeps the two cases
    // apart. All three servers below use the same folder.
    const std::filesystem::path folder =
        testing::TempDir() + "practice-" + mode + "-" + std::to_string(getpid());
    json::value before;
    {
        // The block ends the first server before the second one opens its files.
        TestClient client({"--state", folder});
        client.Ask("/v1/players/me/matches/" + mode + "/tickets",
                   {{"teamID", 1}, {"artifactID", "bird"}, {"stageID", 1}});
        client.Connect();
        client.Request(18, {{"type", "start_" + mode}});
        client.WaitFor("message");
        // Kept in a variable, because the card below is a reference into it.
        const json::value view = client.Ask("/practice/battle");
        const json::value& card = view.at("firstTeam").at("hand").at(0).at("uniqueId");
        const json::object pick{{"round", 1}, {"card_data", {{"unique_id", card}}}};
        EXPECT_EQ(client.Request(13, pick).at("success"), true);
        // Taken after the pick, so the comparison after the restart also covers a card that was
        // played in a round still going on.
        before = client.Ask("/practice/battle");
    }
    // Copied into a string of its own, as it is needed after both servers have gone.
    const std::string uuid(before.at("uuid").as_string());
    {
        TestClient client({"--state", folder});
        const json::value state = client.GetState();
        EXPECT_EQ(state.at("state"), json::value("in_game_" + mode));
        EXPECT_EQ(state.at("data").at("connection"), json::value(client.Address()));
        const json::value after = client.Ask("/practice/battle?player=" + mila);
        EXPECT_EQ(after.at("firstTeam"), before.at("firstTeam"));
        // Without the saved picks the card would be missing from the hand and from the round as
        // well.
        EXPECT_EQ(after.at("round").at("firstPicks"), before.at("round").at("firstPicks"));

        client.Connect();
        EXPECT_EQ(client.Request(7, {{"action", "get_current_round_log"}}).at("success"), true);
        if (mode == "pve") {
            // The value 8 ends the scene but not the battle, so the resumed battle must be able to
            // go on to scene 1.
            client.server.Command("battle", R"({"do": "end", "winner": 8})");
            EXPECT_EQ(client.Request(16, {{"action", "go_to_next_scene"}}).at("success"), true);
            EXPECT_EQ(client.Ask("/practice/battle").at("scene"), 1);
        }
        EXPECT_EQ(client.Request(12, {{"round", 1}}).at("success"), true);
        EXPECT_EQ(client.Request(11, {{"action", "surrender"}}).at("success"), true);
    }
    // A third start shows that the end was saved too: the battle must not come back, but its log
    // can still be read, here without a token.
    TestClient client({"--state", folder});
    EXPECT_EQ(client.GetState().at("state"), "idle");
    EXPECT_GT(client.server.Ask("/content/battle-logs/" + uuid).body.size(), 100u) << "anybody may watch it";
    // The comparison gives 1 or 0, so one entry is expected after pvp and none after pve.
    EXPECT_EQ(client.Ask("/v1/users/me/battle-histories").at("items").as_array().size(), mode == "pvp");
    std::filesystem::remove_all(folder);
}

TEST(Matchmaking, StatesCanBeSetAndArePushed) {
    TestClient client;
    asio::ip::tcp::iostream stream;
    // Reading lines would block if nothing were pushed, so the stream gives up after 5 seconds.
    stream.expires_after(std::chrono::seconds(5));
    stream.connect("127.0.0.1", std::to_string(client.server.Port()));
    stream << "GET /v1/sse HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer " << client.token << "\r\n\r\n"
           << std::flush;
    std::string line;
    // States are changed only after the welcome, when the server has surely begun to push. Earlier
    // changes could be missed.
    while (std::getline(stream, line) && line != ": welcome") {
    }
    // The second argument is JSON and is inserted as it stands, so it must not be quoted again.
    const auto set = [&](const char* player, const char* doing) {
        client.server.Command("config",
                              "{\"players\": {\"" + std::string(player) + "\": {\"doing\": " + doing + "}}}");
    };
    set(otto.c_str(), R"({"state": "viewing"})"); // isn't pushed to Mila
    set(mila.c_str(), R"({"state": "queued", "data": {"mode": "tower"}})");
    // The first line read here is the empty one that ends the welcome, the second names the event.
    std::getline(stream, line);
    std::getline(stream, line);
    EXPECT_EQ(line, "event: state");
    std::getline(stream, line);
    // Skips the six characters of "data: ". If Otto's change had been pushed, it would have come
    // first and would have no mode.
    const json::value state = json::parse(line.substr(6));
    EXPECT_EQ(state.at("data").at("mode"), "tower");
    EXPECT_GT(state.at("lastTimeOnline").as_int64(), 0) << "clients set their clocks by it";
    EXPECT_EQ(state.at("data").at("connection"), json::value(client.Address()));

    // The player can start the battle as if the ticket had been requested. If the player's battle doesn't
    // exist, the state becomes idle.
    client.Connect();
    EXPECT_EQ(client.Request(18, {{"type", "start_tower"}}).at("success"), true);
    client.Request(11, {{"action", "surrender"}});
    // The reset removes the battle, and the state set next then claims one that doesn't exist. The
    // link stays open, so the request finds nothing, and the player is freed instead of being
    // stuck.
    client.server.Command("reset", "{}");
    set(mila.c_str(), R"({"state": "in_game_pvp"})");
    EXPECT_EQ(client.Request(6, {{"action", "get_info"}}).at("success"), false);
    EXPECT_EQ(client.GetState().at("state"), "idle");
    client.server.Command("challenge", "{}");
    EXPECT_EQ(client.GetState().at("state"), "challenged");
}

TEST(Matchmaking, RefusesInvalidTeams) {
    TestClient client;
    // Only the team varies between these tickets, so a refusal is due to the team.
    const auto options = [](int team) { return json::object{{"teamID", team}, {"artifactID", nullptr}}; };
    const std::string tickets = "/v1/players/me/matches/pvp/tickets", team = "/v1/players/me/teams";
    EXPECT_EQ(client.Ask(tickets, options(77)).at("_errorCode"), 404003);

    std::ifstream file(ProjectFile("tools/practice-server/data/creatures.json"));
    json::value creatures = json::parse(file);
    // Starts from the server's own data and changes two creatures: the first is in team 1, the
    // fourth in team 2.
    creatures.at("creatures").at(0).as_object()["banned"] = true;
    creatures.at("creatures").at(3).at("owner") = otto;
    client.server.Command("config", json::serialize(json::object{{"creatures", creatures}}));
    EXPECT_EQ(client.Ask(team + "/1").at("_errorCode"), 400047);
    // The ban is reported when the team is looked up, but it doesn't keep the team from getting a
    // ticket.
    EXPECT_EQ(client.Ask(tickets, options(1)).as_object().contains("connection"), true);
    EXPECT_EQ(client.Ask(tickets, options(2)).at("_error"), 400048) << "its creature has gone";
    // Otto now has the second creature of team 1, so the ticket that was given a moment ago is
    // refused.
    client.server.Command("config", R"({"players": {")" + otto + R"(": {"delegated": [{"id": 102}]}}})");
    EXPECT_EQ(client.Ask(tickets, options(1)).at("_error"), 400048) << "Otto has borrowed one";
    const json::value members = client.Ask(team, nullptr).at("items").at(0).at("fighters");
    EXPECT_EQ(members.at(0).at("isValid"), true);
    EXPECT_EQ(members.at(1).at("isValid"), false) << "but the others are still shown";
    // The first ticket for team 1 is still held, and giving it back makes the player idle.
    EXPECT_EQ(client.Ask("/v1/players/me/matches/pvp/tickets", {}, "DELETE").at("success"), true);
    EXPECT_EQ(client.GetState().at("state"), "idle");
}

/// Clients would repeat the request after a 403 or 409.
TEST(Matchmaking, RefusesWithAStatusThatClientsDontRetry) {
    TestClient client;
    const std::string me = "/v1/players/me/", matches = me + "matches/";
    // Each request is well formed but not possible for this player: a stage, floor or match that
    // isn't open, a mode without a session, and a friend who can't be challenged.
    const std::pair<std::string, json::object> cases[] = {
        {matches + "pve/tickets", {{"stageID", 9}}},
        {matches + "tower/tickets", {{"towerID", "lighthouse"}, {"floorIndex", 3}, {"difficulty", 2}}},
        {matches + "bracket/tickets", {{"bracketID", 77}, {"matchID", 1}, {"opponentID", otto}}},
        {matches + "new-arena/tickets", {}},
        {me + "challenge", {{"friendID", "0x0000000000000000000000000000000000001005"}}},
    };
    for (auto [path, options] : cases) {
        options.insert({{"teamID", 1}, {"artifactID", nullptr}});
        // Asks the server directly, because the client's own Ask returns the body without the
        // status.
        const auto answer = client.server.Ask(path, json::serialize(options),
                                              "Authorization: Bearer " + client.token + "\r\n");
        EXPECT_EQ(answer.status, 400) << path << " " << answer.body;
    }
}

TEST(BattleClock, RunsFasterWithTheSpeedOption) {
    TestClient client({"--speed", "50"});
    // Brings back the usual waits that the client had shortened, so that the clock has something
    // to speed up.
    client.server.Command("config", R"({"battles": {"seconds": {"opponent": 3, "computer": 1}}})");
    client.Ask("/v1/players/me/matches/pvp/tickets", {{"teamID", 1}, {"artifactID", nullptr}});
    client.Connect();
    const auto begin = std::chrono::steady_clock::now();
    client.Request(18, {{"type", "start_pvp"}});
    int rounds = 0;
    // The third round starts after 3 + 60 + 30 = 93 seconds, which at fifty times the speed is
    // less than 2. The limit of 10 leaves room for slow machines.
    while (rounds < 3) {
        if (client.WaitFor("message").at("message") == "round_started") rounds++;
    }
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10))
        << "at normal speed it takes 93 seconds";
}

TEST(BattleLink, CanBeSilencedForOnePlayer) {
    TestClient client;
    client.Connect();
    const std::string mine = R"({"path": "/battle", "player": ")" + mila + "\"}";
    const std::string others = R"({"path": "/battle", "player": ")" + otto + "\"}";
    client.server.Command("silence", mine);
    // Sent without waiting for a reply, as Request would block on a silenced link.
    client.link->Send({{"id", 262}, {"data", json::object()}}); // is ignored
    client.server.Command("say", R"({"path": "/battle", "text": "{}"})");
    // Names another player, so Mila's link must survive it, as the next request shows.
    client.server.Command("disconnect", others);
    client.server.Command("listen", mine);
    // Replies come in order, and Request returns the first one with an id. If the silenced request
    // had been answered, 262 would arrive here instead of 264.
    EXPECT_EQ(client.Request(8, {}).at("id"), 264);

    client.server.Command("silence", mine);
    client.link->Ping();
    // Gives the answer to the ping time to arrive before the link is cut.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    client.server.Command("disconnect", mine);
    EXPECT_THROW(client.link->ReceiveBytes(), beast::system_error);
    // Silence holds back messages but not the protocol's own answers. The answer is noticed only
    // while reading, so this has to follow ReceiveBytes.
    EXPECT_TRUE(client.link->WasPingAnswered());
}

TEST_F(Evening, DisconnectedPlayersArentMatched) {
    Queue(mila);
    // Mila keeps her ticket and her state, but as long as she is listed here, nobody may be
    // matched with her.
    disconnected = {mila};
    Queue(otto);
    Wait(5);
    EXPECT_EQ(playerStates.GetState(mila), "queued");
    EXPECT_FALSE(lobby.Find(otto).HasPlayer(mila)) << "the computer stepped in";
    disconnected.clear();
    lobby.OnConnected(mila, now);
    Wait(5);
    EXPECT_EQ(playerStates.GetState(mila), "queued") << "clients start again, or leave";
    // Being connected again isn't enough: her ticket takes part only after a new start, and then
    // the computer steps in as usual.
    EXPECT_EQ(Start(mila).at("success"), true);
    Wait(5);
    EXPECT_EQ(playerStates.GetState(mila), "in_game_pvp");
}

TEST_F(Evening, AFailedStartEndsTheLink) {
    // Every failure must lead to the same two texts, so that a client is never left waiting on an
    // open link.
    const auto ended = ElementsAre("reply", HasSubstr("connection_terminated"));
    EXPECT_EQ(Ask(mila, BattleRequest::Start, {{"type", "start_pvp"}}).at("success"), false);
    EXPECT_THAT(TakeTexts(mila), ended) << "without a ticket";
    lobby.GiveTicket(mila, "pvp", {});
    EXPECT_EQ(Ask(mila, BattleRequest::Start, {{"type", "start_tower"}}).at("success"), false);
    EXPECT_THAT(TakeTexts(mila), ended) << "with another ticket";

    json::object team = MakeSandboxTeam(101);
    // The ticket is granted although the card is unknown. The error appears when the battle is
    // built, and by then the player must be released.
    team.at("fighters").at(1).at("skills").at(0) = "cake-horn-02";
    lobby.GiveTicket(mila, "sandbox", {{"team", team}, {"bot_team", {team}}});
    Start(mila);
    EXPECT_THAT(TakeTexts(mila), ended) << "with cards that nobody knows";
    EXPECT_EQ(playerStates.GetState(mila), "idle");
    EXPECT_THROW(lobby.GiveTicket(mila, "new-arena", {}), RequestError) << "there is no session";

    // Takes all players away from the computer. Only existing entries are changed, so the loop
    // over them stays valid.
    for (const auto& [id, player] : world["players"]) world.Player(std::string(id)).at("isComputer") = false;
    Queue(mila);
    Wait(5);
    EXPECT_THAT(TakeTexts(mila), ended) << "with nobody to play against";
    EXPECT_EQ(playerStates.GetState(mila), "idle");
}

/// Mila challenges Otto or Greta.
struct ChallengeTest : Evening {
    // Sends a challenge and checks that both players are bound by it. Both must be idle before,
    // and the artifact level of 0 is the limit agreed for this battle.
    void Challenge(const std::string& from, const std::string& to) {
        challenges.Send(from, {{"friendID", to}, {"teamID", 1}, {"artifactID", "bird"}, {"artifactLevel", 0}},
                        now);
        EXPECT_EQ(playerStates.GetState(from), "challenging");
        EXPECT_EQ(playerStates.GetState(to), "challenged");
        EXPECT_EQ(playerStates.Describe(to).at("data").at("friendID"), json::value(from));
    }
    // Always answers as Otto, so the challenge must have been sent to him.
    void Answer(bool accepts) {
        challenges.Answer(otto, {{"isAccept", accepts}, {"teamID", 1}, {"artifactID", "bird"}}, now);
    }
    // The views point to the stored states, so compare them before anything changes those.
    std::vector<std::string_view> States() const {
        return {playerStates.GetState(mila), playerStates.GetState(otto)};
    }
};

TEST_F(ChallengeTest, AnAcceptedChallengeLeadsIntoABattle) {
    Challenge(mila, otto);
    EXPECT_THROW(challenges.Send(pip, {{"friendID", otto}}, now), RequestError) << "Otto is busy";
    Answer(true);
    EXPECT_THAT(States(), ElementsAre("queued", "queued"));
    EXPECT_EQ(playerStates.Describe(otto).at("data").at("mode"), "challenge");
    // The first to start has to wait for the other. Ten seconds are well over the 3 after which
    // the computer joins other battles.
    EXPECT_EQ(Start(otto).at("success"), true);
    Wait(10);
    EXPECT_THAT(States(), ElementsAre("queued", "queued")) << "no computer steps in";
    EXPECT_EQ(Start(mila).at("success"), true);
    EXPECT_THAT(States(), ElementsAre("in_game_pvp", "in_game_pvp"));
    EXPECT_TRUE(lobby.Find(mila).HasPlayer(otto));
    EXPECT_TRUE(Record().log.state.artifacts.empty()) << "above the level that was agreed";
    // A copy from before the end, since battles between friends must leave the rating as it was.
    const json::value score = world.Player(mila).at("stats").at("ranking").at("score");
    Ask(otto, BattleRequest::Surrender);
    EXPECT_EQ(world.Player(mila).at("stats").at("ranking").at("score"), score);
}

// Goes through the ways in which a challenge can end without a battle. Each pass starts with a new
// challenge, so an ending that leaves one of the two bound also breaks the next pass.
TEST_F(ChallengeTest, EndedChallengesFreeBothPlayers) {
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"refused", [&] { Answer(false); }},
        {"withdrawn", [&] { challenges.Withdraw(mila); }},
        {"withdrawn too late",
         [&] {
             // Accepting has already given both players tickets, so withdrawing must take those
             // back as well.
             Answer(true);
             challenges.Withdraw(mila);
         }},
        {"not answered", [&] { Wait(30); }},
        {"forgotten for something else",
         [&] {
             // The ticket replaces the challenge on Mila's side. When the challenge runs out after
             // 30 seconds, it must free Otto without touching her new place in the queue.
             lobby.GiveTicket(mila, "pvp", {});
             Wait(30);
             EXPECT_EQ(playerStates.GetState(mila), "queued");
             lobby.CancelTicket(mila);
         }},
        {"accepted, but nobody comes",
         [&] {
             // Neither player starts, so the tickets from the challenge run out by themselves.
             Answer(true);
             Wait(30);
         }},
    };
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        Challenge(mila, otto);
        end();
        EXPECT_THAT(States(), ElementsAre("idle", "idle"));
    }
}

TEST_F(ChallengeTest, TheComputerAcceptsEveryChallenge) {
    Challenge(mila, greta);
    // Greta's acceptance comes with a delay and gives Mila a ticket, which she still has to use by
    // starting.
    Wait(3);
    EXPECT_EQ(playerStates.GetState(mila), "queued");
    Start(mila);
    EXPECT_TRUE(lobby.Find(mila).HasPlayer(greta));
    EXPECT_EQ(lobby.Find().Record().sides[1].teamName, "Early Birds")
        << "Mila has borrowed one of the others";
}

} // namespace
