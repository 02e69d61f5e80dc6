/*
 * Checks how saved state and a changed data folder are merged when the server starts again. The
 * tests write JSON files, open a World or a PracticeServer on them, change the files and open it
 * again. Both the copied data and the saved state lie below the fixture's folder, so what one
 * start leaves behind is what the next one finds.
 */
#include "World.h"

#include "PracticeServer.h"
#include "ProjectFiles.h"

#include <boost/json.hpp>
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

const std::string mila = "0x0000000000000000000000000000000000000a11";

/// A data folder that changes between two starts of the server.
struct WorldTest : testing::Test {
    // The folder member is initialized before this body runs, so it exists by now. Without
    // options, the copy takes the files directly in the data folder, but not those in subfolders.
    WorldTest() { std::filesystem::copy(ProjectFile("tools/practice-server/data"), folder / "data"); }
    ~WorldTest() override { std::filesystem::remove_all(folder); }

    // Reads both folders anew, so each call acts as a restart.
    World Open() const { return World(folder / "data", folder / "state", "127.0.0.1:1"); }
    // Replaces the whole file. The stream is a temporary, so the content is written out and closed
    // before the next statement.
    void Write(const std::string& name, const json::value& content) const {
        std::ofstream(folder / "data" / name) << content;
    }

    const std::filesystem::path folder = [] {
        // The process ID keeps test processes that run at the same time out of each other's
        // folders.
        const auto path =
            std::filesystem::path(testing::TempDir()) / ("practice-data-" + std::to_string(getpid()));
        std::filesystem::create_directories(path);
        return path;
    }();
};

TEST_F(WorldTest, SavedWorldsFollowNewData) {
    const json::object creature{{"id", 1}, {"owner", "a"}, {"level", 3}},
        other{{"id", 2}, {"owner", "b"}, {"level", 3}};
    Write("creatures.json", {{"creatures", {creature, other}}});
    {
        // This world must be gone before the data changes, as a stopped server would be.
        World world = Open();
        world["creatures"].at("creatures").at(0).at("owner") = "c";
        world.Keep("creatures");
    }
    // The new data raises creature 1 to level 7 and gives it to "b", adds creature 3 and drops
    // creature 2. The merged list has level 7 from the data but keeps the saved owner "c", loses
    // creature 2, and puts 1 before 3 although the data lists 3 first.
    json::object stronger = creature, third = creature;
    stronger["level"] = 7;
    stronger["owner"] = "b";
    third["id"] = 3;
    Write("creatures.json", {{"creatures", {third, stronger}}});
    // The second start must not merge the same changes again with another result.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(json::serialize(Open()["creatures"]),
                  R"({"creatures":[{"id":1,"owner":"c","level":7},{"id":3,"owner":"a","level":3}]})");
    }
}

/// Older servers saved whole documents, but not the contents of the data folder.
TEST_F(WorldTest, OldSavedWorldsGainOnlyNewData) {
    std::filesystem::create_directories(folder / "state");
    const json::object creature{{"id", 101}, {"owner", "c"}};
    std::ofstream(folder / "state/creatures.json") << json::object{{"creatures", {creature}}};
    // The temporary World ends with this statement, so the guilds are copied out of it.
    json::object guilds = Open()["guilds"];
    guilds.at("guilds").at("teapot").at("members").as_object().erase(mila);
    std::ofstream(folder / "state/guilds.json") << guilds;
    // Without this file, the state folder looks like one that an older server left.
    std::filesystem::remove(folder / "state/data.json");

    World world = Open();
    const json::array& creatures = world["creatures"].at("creatures").as_array();
    // One creature was saved, so the others come from the data. The saved one must stay exactly as
    // it was, without gaining fields such as a level.
    EXPECT_GT(creatures.size(), 50u);
    EXPECT_EQ(creatures.at(0), creature);
    EXPECT_FALSE(world["guilds"].at("guilds").at("teapot").at("members").as_object().contains(mila))
        << "Mila has left the guild";
}

/// Saved players still refer to things that were removed from the data.
TEST_F(WorldTest, RequestsSucceedAfterDataIsRemoved) {
    // The first server starts and stops with the full data, so the second one finds its state.
    const std::vector<std::string> options{"--data", folder / "data", "--state", folder / "state"};
    { const PracticeServer before(options); }
    {
        World world(folder / "data", "", "127.0.0.1:1");
        // The players are collected in full before the goods are emptied, so they still refer to
        // things that no longer exist.
        json::object people, economy = world["economy"];
        for (const json::value& account : world["accounts"].at("accounts").as_array())
            people[account.at("player").as_string()] = world.Player(account.at("player").as_string());
        // Since at() throws for a missing key, a renamed list fails here instead of being added
        // under its old name.
        for (const char* goods : {"stickers", "gears", "quests", "store"}) economy.at(goods) = json::array();
        Write("players.json", people);
        Write("economy.json", economy);
        Write("creatures.json", {{"creatures", json::array()}});
    }
    const PracticeServer server(options);
    const std::string token = "Authorization: Bearer " + server.SignIn() + "\r\n";
    // Each word is a path below /v1/, in which {} becomes Mila's address. Paths without {} ignore
    // that argument.
    std::istringstream lists(
        "players/me/teams web2-teams?tags=plant towers/lighthouse shop/stickers/players/{} user-gears "
        "user-artifacts user-quests user-store/items mails/players/me players/{}/chests "
        "players/{}/delegated-vexos players/{}/tournaments user-created-tournaments/2 season/leaderboard "
        "season/user-battle-passes players/me/matches/new-arena/session players/me/friends "
        "players/me/friends/states guild/users guild/vexos guild/owner/delegated-vexos "
        "guild-seasons/leaderboard users/me/battle-histories");
    for (std::string list; lists >> list;) {
        const PracticeServer::Answer answer =
            server.Ask("/v1/" + fmt::format(fmt::runtime(list), mila), "", token);
        EXPECT_EQ(answer.status, 200) << list << ": " << answer.body;
    }
}

} // namespace
