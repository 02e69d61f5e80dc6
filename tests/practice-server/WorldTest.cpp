#include "World.h"

#include "ProjectFiles.h"

#include <boost/json.hpp>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

const std::string mila = "0x0000000000000000000000000000000000000a11";

/// A folder of data that changes between two starts of the server.
struct WorldTest : testing::Test {
    WorldTest() { std::filesystem::copy(ProjectFile("tools/practice-server/data"), folder / "data"); }
    ~WorldTest() override { std::filesystem::remove_all(folder); }

    World Open() const { return World(folder / "data", folder / "state", "127.0.0.1:1"); }
    void Write(const std::string& name, const json::value& content) const {
        std::ofstream(folder / "data" / name) << content;
    }

    const std::filesystem::path folder = [] {
        const auto path =
            std::filesystem::path(testing::TempDir()) / ("practice-data-" + std::to_string(getpid()));
        std::filesystem::create_directories(path);
        return path;
    }();
};

TEST_F(WorldTest, LaterDataReachesAWorldThatIsKept) {
    const json::object creature{{"id", 1}, {"owner", "a"}, {"level", 3}},
        other{{"id", 2}, {"owner", "b"}, {"level", 3}};
    Write("creatures.json", {{"creatures", {creature, other}}});
    {
        World world = Open();
        world["creatures"].at("creatures").at(0).at("owner") = "c";
        world.Keep("creatures");
    }
    json::object stronger = creature, third = creature;
    stronger["level"] = 7;
    stronger["owner"] = "b";
    third["id"] = 3;
    Write("creatures.json", {{"creatures", {third, stronger}}});
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(json::serialize(Open()["creatures"]),
                  R"({"creatures":[{"id":1,"owner":"c","level":7},{"id":3,"owner":"a","level":3}]})");
    }
}

/// Earlier servers kept whole documents, and nothing of the data.
TEST_F(WorldTest, AnEarlierWorldLacksOnlyWhatIsNew) {
    std::filesystem::create_directories(folder / "state");
    const json::object creature{{"id", 101}, {"owner", "c"}};
    std::ofstream(folder / "state/creatures.json") << json::object{{"creatures", {creature}}};
    json::object guilds = Open()["guilds"];
    guilds.at("guilds").at("teapot").at("members").as_object().erase(mila);
    std::ofstream(folder / "state/guilds.json") << guilds;
    std::filesystem::remove(folder / "state/data.json");

    World world = Open();
    const json::array& creatures = world["creatures"].at("creatures").as_array();
    EXPECT_GT(creatures.size(), 50u);
    EXPECT_EQ(creatures.at(0), creature);
    EXPECT_FALSE(world["guilds"].at("guilds").at("teapot").at("members").as_object().contains(mila))
        << "she has left";
}

} // namespace
