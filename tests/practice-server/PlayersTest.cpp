/*
 * Sends requests to a running practice server, or opens its World directly, and checks the answers
 * about players, creatures and teams and what a restart preserves. Ask signs a request with a
 * token and parses the answer, and small helpers build teams, run searches and cut numbers out of
 * genes. Tests of saved state use a folder of their own: they let one server or World write to it,
 * end it, and start another on the same folder. The expected ids and counts come from the practice
 * data, so changes there can break these tests.
 */
#include "PracticeServer.h"
#include "ProjectFiles.h"
#include "Routes.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace json = boost::json;
using namespace std::string_literals;

namespace {

// Mila's address. Requests need it where a path or a search names the player instead of relying on
// the token.
const std::string player = "0x0000000000000000000000000000000000000a11";

json::value Ask(const PracticeServer& server, const std::string& token, const std::string& path,
                const std::string& body = {}, const std::string& method = {}) {
    // An explicit method wins; otherwise a request with a body is a POST and one without is a GET.
    // PUT and DELETE therefore have to be named.
    const std::string verb = !method.empty() ? method : body.empty() ? "GET" : "POST";
    return json::parse(server.Send(verb, path, body, "Authorization: Bearer " + token + "\r\n").body);
}

TEST(Players, HomeScreenRequestsSucceed) {
    const PracticeServer server;
    const std::string token = server.SignIn();
    // The suffix s turns the literals into strings. The list mixes them with joined strings, and
    // its elements must have one type.
    for (const std::string& path :
         {"/season/config"s, "/tournaments"s, "/players/" + player + "/tournaments", "/user-artifacts"s,
          "/players/" + player + "/currencies", "/players/" + player + "/chests",
          "/user-gears?offset=0&limit=100"s, "/players/me/matches/new-arena/session"s, "/players/me/stats"s,
          "/players/me/states"s, "/guild-seasons"s, "/guild/users/" + player, "/guilds/teapot"s,
          "/players/" + player + "/delegated-vexos?limit=100&offset=0",
          "/players/me/teams?offset=0&limit=10"s}) {
        // Uses the server's own Ask, because the helper above returns just the body and drops the
        // status.
        const auto answer = server.Ask("/v1" + path, "", "Authorization: Bearer " + token + "\r\n");
        EXPECT_EQ(answer.status, 200) << path << answer.body;
    }
    const json::value profiles =
        Ask(server, token, "/v1/players/profile?clientIDs=" + player + "&clientIDs=0xnobody");
    // The unknown address is left out of the answer and doesn't make the request fail.
    ASSERT_EQ(profiles.at("items").as_array().size(), 1);
    EXPECT_EQ(profiles.at("items").at(0).at("name"), "Mila Marrow");
}

TEST(Players, ErrorsNameTheMissingMember) {
    const PracticeServer server;
    const json::value refusal =
        Ask(server, server.SignIn(), "/v1/players/me/challenge", R"({"teamID": "1"})");
    EXPECT_EQ(refusal.at("_errorMessage"), R"(The request lacks "friendID")");
}

/// Returns the value of `width` bits of the genes, from the bit `at` on.
int Bits(std::string_view genes, int at, int width) {
    int value = 0;
    for (; width > 0; width--, at++) {
        // Skips the two characters of the prefix. A digit holds four bits, the highest first, so
        // bit 65 is in character 2 + 16 and is shifted down by 3 - 1 = 2. Five bits from 0 on in
        // "28" are 0010 and 1, which makes 5.
        const int digit = std::stoi(std::string(1, genes[2 + at / 4]), nullptr, 16);
        value = value * 2 + (digit >> (3 - at % 4) & 1);
    }
    return value;
}

TEST(Creatures, AreSentAsGenes) {
    const PracticeServer server;
    const json::value page =
        Ask(server, "", "/v1/vexos",
            R"({"classes": ["reptile"], "clientID": ")" + player + R"(", "offset": 0, "limit": 1})");
    // One creature per page, and there is more than one reptile.
    EXPECT_EQ(page.at("pagination").at("hasNext"), true);
    const json::value& kettle = page.at("items").at(0);
    EXPECT_EQ(kettle.at("id"), 105);
    const std::string genes(kettle.at("genes_512").as_string());
    // Two characters of prefix and 128 digits of four bits make 512 bits. The check must stop the
    // test, since Bits doesn't look at the length.
    ASSERT_EQ(genes.size(), 130);
    EXPECT_EQ(Bits(genes, 0, 5), 5) << "class";
    EXPECT_EQ(Bits(genes, 65, 9), 2) << "shape";
    EXPECT_EQ(Bits(genes, 104, 6), 5) << "third primary colour";
    // The parts follow the first 128 bits in blocks of 64, and the ears are the third block, so
    // their class starts at bit 281.
    EXPECT_EQ(Bits(genes, 128 + 2 * 64 + 25, 5), 3) << "class of the ears";
    EXPECT_EQ(Bits(genes, 128 + 2 * 64 + 56, 8), 2) << "last number of the ears";

    const json::value several =
        Ask(server, "", "/graphql-server/graphql",
            R"({"query": "{vexo0: vexo(vexoId: \"105\") {id newGenes} vexo1: vexo(vexoId: \"9\") {id}}"})");
    // Both interfaces must send the same genes. An unknown id gives null for its own name and
    // leaves the other result intact.
    EXPECT_EQ(several.at("data").at("vexo0").at("newGenes").as_string(), genes);
    EXPECT_TRUE(several.at("data").at("vexo1").is_null());
}

/// Returns the ids that a search finds, each followed by a space.
std::string Find(const PracticeServer& server, const std::string& search) {
    // The search is pasted in front of the page's members, so it must be a list of JSON members
    // without braces, and not empty.
    const json::value page = Ask(server, "", "/v1/vexos", "{" + search + R"(, "offset": 0, "limit": 100})");
    std::string ids;
    // Keeps the order of the answer, so the comparisons below check the sorting as well.
    for (const json::value& one : page.at("items").as_array()) ids += json::serialize(one.at("id")) + " ";
    return ids;
}

// Values within one list are alternatives, while different criteria must hold together. A part
// with an empty list sets no condition, which is why the mouth alone decides in the second case.
// The number of collectibles is a minimum: one mystic part finds 102, and two find nothing.
TEST(Creatures, MatchAllSearchCriteria) {
    const PracticeServer server;
    const std::string mine = R"("clientID": ")" + player + "\"";
    const struct {
        const char* search;
        const char* found;
    } cases[] = {
        {R"("classes": ["bird", "reptile"])", "105 106 111 112 "},
        {R"("parts": {"mouth": ["reptile-mouth-08"], "horn": []})", "105 107 "},
        {R"("parts": {"horn": ["plant-horn-16"]})", "101 "}, // its second card
        {R"("parts": {"mouth": [], "horn": []}, "classes": ["reptile"])", "105 111 "},
        {R"("purenessMin": 3, "purenessMax": 5)", "103 105 107 108 109 111 "},
        {R"("collections": ["meo", "meo_2"])", "105 106 "},
        {R"("collections": ["mystic"], "collectibleCount": 1)", "102 "},
        {R"("collections": ["mystic"], "collectibleCount": 2)", ""},
        {R"("classes": ["aquatic", "dusk"], "includeDelegate": true)", "103 109 415 "},
    };
    for (const auto& [search, found] : cases) EXPECT_EQ(Find(server, mine + ", " + search), found) << search;
    // Without an owner the search must find nothing, not the creatures of everybody.
    EXPECT_EQ(Find(server, R"("clientID": null, "ownerAddress": null)"), "");

    const json::value offers = Ask(
        server, "", "/graphql",
        R"({"query": "{ vexos(from: 0, size: 20, criteria: {parts: [\"horn-tulip-cup\"], classes: [Plant]}) }"})");
    ASSERT_EQ(offers.at("data").at("vexos").at("results").as_array().size(), 1);
    EXPECT_EQ(offers.at("data").at("vexos").at("results").at(0).at("name"), "Custard");
}

TEST(Creatures, CanBeAddedByTheThousand) {
    const PracticeServer server;
    server.Command("fill", R"({"vexos": 3000})");
    // Skipping 3000 of 3012 creatures leaves twelve, well below the limit of the page, so one that
    // is missing or added twice would show.
    const json::value last =
        Ask(server, "", "/v1/vexos", R"({"clientID": ")" + player + R"(", "offset": 3000, "limit": 100})");
    EXPECT_EQ(last.at("items").as_array().size(), 12) << "including the twelve that she had";
}

TEST(Players, OneFillCommandAddsSeveralThings) {
    const PracticeServer server;
    // The token is made once, when the lambda is created, and serves both counts. A page holds 100
    // entries, so the gears must stay below that for the difference to be right.
    const auto count = [&, token = server.SignIn()](const std::string& path) {
        return Ask(server, token, "/v1/" + path + "?offset=0&limit=100").at("items").as_array().size();
    };
    const std::size_t gears = count("user-gears");
    server.Command("fill", R"({"friends": 30, "battles": 5, "gears": 7})");
    EXPECT_EQ(count("user-gears"), gears + 7) << "although other players were added in between";
}

TEST(Teams, FreeTeamsExistForEveryClass) {
    const PracticeServer server;
    const std::string token = server.SignIn();
    for (const char* kind : {"beast", "bug", "bird", "plant", "aquatic", "reptile", "mech", "dawn", "dusk"}) {
        // The limit of nine is above the expected three, so additional teams would be noticed.
        const json::value teams =
            Ask(server, token, std::string("/v1/web2-teams?limit=9&offset=0&tags=") + kind);
        EXPECT_EQ(teams.at("items").as_array().size(), 3) << kind;
    }
}

std::string MakeTeam(const char* name, int third) {
    json::array members;
    for (const int id : {101, 104, third}) {
        // The position is the size before the member is added, so the three get 0, 1 and 2.
        members.push_back({{"position", members.size()},
                           {"fighterID", id},
                           {"gearType", "hp"},
                           {"gearPriority", 1},
                           {"partOptions", nullptr}});
    }
    return json::serialize(json::value{{"artifact", nullptr}, {"name", name}, {"members", members}});
}

TEST(Teams, OnlyTeamsOfOwnCreaturesAreSaved) {
    // The process id keeps test runs at the same time out of each other's folders.
    const std::string folder = testing::TempDir() + "practice-state-" + std::to_string(getpid());
    {
        // The block ends the first server before the second one reads the folder.
        const PracticeServer server({"--state", folder});
        const std::string token = server.SignIn();
        // Creature 201 isn't Mila's, and the error names it. The next team gets the id 3, so the
        // refused one hasn't used up a number.
        EXPECT_EQ(Ask(server, token, "/v1/players/me/teams", MakeTeam("Borrowed", 201)).at("_errorDetails"),
                  201);
        EXPECT_EQ(Ask(server, token, "/v1/players/me/teams", MakeTeam("Own", 106)).at("id"), "3");
        EXPECT_EQ(Ask(server, token, "/v1/players/me/teams/2", MakeTeam("Renamed", 105), "PUT").at("name"),
                  "Renamed");
        Ask(server, token, "/v1/players/me/teams/1", "", "DELETE");
    }
    const PracticeServer server({"--state", folder});
    const json::value teams =
        Ask(server, server.SignIn(), "/v1/players/me/teams?offset=0&limit=10").at("items");
    // Of the teams 1, 2 and 3 the first was deleted. The renamed second and the new third remain,
    // in this order.
    ASSERT_EQ(teams.as_array().size(), 2);
    EXPECT_EQ(teams.at(0).at("name"), "Renamed");
    EXPECT_EQ(teams.at(1).at("fighters").at(2).at("fighter_id"), "106");
    std::filesystem::remove_all(folder);
}

/// Older servers saved the members of lent teams in another order.
TEST(State, LentTeamsFollowTheData) {
    const std::string folder = testing::TempDir() + "practice-old-" + std::to_string(getpid());
    const std::string greta = "0x0000000000000000000000000000000000001001";
    {
        World old(ProjectFile("tools/practice-server/data"), folder, "localhost");
        json::value& lent = old.Player(greta).at("teams").at(0);
        // Puts the first member last, which gives the order of an older server.
        std::swap(lent.at("members").at(0), lent.at("members").at(2));
        json::value borrowed = lent;
        // The copy refers to Greta's team by its id. This link marks it as borrowed, so it is
        // tested along with the original.
        borrowed.as_object()["freeTeam"] = lent.at("id");
        old.Player(player).at("teams") = json::array{borrowed};
        // Writes the changed players to the folder, from which the second World starts.
        old.Keep("players");
    }
    World world(ProjectFile("tools/practice-server/data"), folder, "localhost");
    Routes routes;
    AddTeams(routes, world);
    // Creature 403 comes first in the data and was moved to the third place above. Both the
    // lender's team and the copy must have it in front again.
    for (const std::string& one : {greta, player})
        EXPECT_EQ(world.Player(one).at("teams").at(0).at("members").at(0).at("fighterID"), 403) << one;
    std::filesystem::remove_all(folder);
}

TEST(State, SurvivesWriteErrorsAndDamagedFiles) {
    const std::filesystem::path folder = testing::TempDir() + "practice-damage-" + std::to_string(getpid());
    const std::string path = "/v1/players/me/teams";
    const auto countTeams = [&](const PracticeServer& server) {
        // Signs in anew for each count, because the servers differ from call to call.
        return Ask(server, server.SignIn(), path + "?offset=0&limit=10").at("items").as_array().size();
    };
    std::size_t count = 0;
    {
        const PracticeServer server({"--state", folder});
        Ask(server, server.SignIn(), path, MakeTeam("Kept", 105));
        count = countTeams(server);
        // A directory in the place of the new file makes saving fail. It isn't empty, so it can't
        // simply be removed or replaced like a file.
        std::filesystem::create_directories(folder / "players.new/in the way");
        Ask(server, server.SignIn(), path, MakeTeam("Lost", 106));
        // The team exists in memory although it couldn't be saved.
        EXPECT_EQ(countTeams(server), count + 1) << "the server keeps running";
    }
    // After the restart the unsaved team is gone, but the earlier one is still there: the failed
    // attempt hasn't harmed the last good file.
    EXPECT_EQ(countTeams(PracticeServer({"--state", folder})), count);

    // Cuts the file off in the middle of a name, as an interrupted write could.
    std::ofstream(folder / "players.json") << "{\"0x";
    // The server must start nevertheless and offer teams. The damaged file is kept under another
    // name, so its contents aren't lost.
    EXPECT_GT(countTeams(PracticeServer({"--state", folder})), 0u);
    EXPECT_TRUE(std::filesystem::exists(folder / "players.json.broken"));
    std::filesystem::remove_all(folder);
}

} // namespace
