#include "Adventure.h"
#include "Brackets.h"
#include "Dates.h"
#include "Friends.h"
#include "Guilds.h"
#include "JsonBody.h"
#include "Lobby.h"
#include "PlayerStates.h"
#include "Purse.h"
#include "Routes.h"
#include "Scheduler.h"
#include "Season.h"
#include "Topics.h"
#include "Tournaments.h"
#include "Towers.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <bit>
#include <random>
#include <string>
#include <vector>

namespace {

using Dice = std::minstd_rand;

int Roll(Dice& dice, int sides) {
    return static_cast<int>(dice() % static_cast<unsigned>(sides));
}

/// Creates a random creature of any class, with parts mostly of the same class.
json::object MakeCreature(Dice& dice, std::int64_t id, const json::value& owner) {
    constexpr const char* classes[] = {"beast",   "bug",  "bird", "plant", "aquatic",
                                       "reptile", "mech", "dawn", "dusk"};
    constexpr int fighting = 6; // only these classes have cards
    const int own = Roll(dice, 9);
    json::object creature{{"id", id},
                          {"name", fmt::format("Cousin {}", id)},
                          {"owner", owner},
                          {"class", classes[own]},
                          {"shape", 1 + Roll(dice, 3)},
                          {"level", 1 + Roll(dice, 9)},
                          {"exp", Roll(dice, 1000)}};
    json::array& colors = creature["colors"].emplace_array();
    for (int i = 0; i < 6; i++) colors.push_back(1 + Roll(dice, 6));
    for (const char* type : {"eyes", "mouth", "ears", "horn", "back", "tail"}) {
        const int kind = own < fighting && Roll(dice, 3) > 0 ? own : Roll(dice, fighting);
        const int count = type == std::string_view("ears") ? 4 : 5; // of parts, which have even numbers
        creature[type] =
            fmt::format("{} {}{}{}", classes[kind], 2 + 2 * Roll(dice, count),
                        Roll(dice, 8) == 0 ? " grown" : "", Roll(dice, 20) == 0 ? " mystic" : "");
    }
    return creature;
}

/// Returns the id of the first new creature.
std::int64_t AddVexos(World& world, const json::value& owner, int count) {
    json::array& all = world["creatures"].at("creatures").as_array();
    std::int64_t highestId = 0;
    for (const json::value& creature : all) highestId = std::max(highestId, creature.at("id").as_int64());
    Dice dice(static_cast<unsigned>(highestId));
    for (int i = 1; i <= count; ++i) all.push_back(MakeCreature(dice, highestId + i, owner));
    world.Keep("creatures"); // teams may need them after a restart
    return highestId + 1;
}

/// Lets the other members of the player's guild lend it this many more creatures.
void AddGuildVexos(World& world, const std::string& player, int count) {
    std::vector<std::string> others;
    for (const auto& [id, member] : Guilds::GetMembership(world, player).guild.at("members").as_object()) {
        if (id != player) others.emplace_back(id);
    }
    // Each member lends an equal share of what the members before it have left over.
    for (std::size_t remaining = others.size(); remaining > 0; --remaining) {
        const int share = count / static_cast<int>(remaining);
        const std::string& member = others[remaining - 1];
        const std::int64_t firstCreature = AddVexos(world, json::value(member), share);
        Guilds::FillVault(world, member, firstCreature, share);
        count -= share;
    }
}

/// Adds a player with a long name, and returns the id.
std::string AddPerson(World& world) {
    constexpr const char* firstNames[] = {"Bartholomew", "Wilhelmina", "Archibald", "Persephone",
                                          "Maximilian"};
    constexpr const char* lastNames[] = {"Thistlewaite of Crumpet Hall", "Featherstone-Marmalade", "Quill",
                                         "von Regenschirm zu Teekanne"};
    const std::size_t number = world["players"].size();
    const std::string id = fmt::format("0x{:040x}", 0x70000 + number);
    json::object profile{{"name", fmt::format("{} {}", firstNames[number % 5], lastNames[number % 4])}};
    json::object& one = world.AddPlayer(id, {{"profile", std::move(profile)}});
    one.at("stats").at("ranking").at("score") = 1000 + 137 * static_cast<int>(number % 20);
    return id;
}

/// Adds players who have sent a friend request.
void AddRequests(World& world, const std::string& player, int count) {
    for (int i = 0; i < count; i++) Friends::Request(world, AddPerson(world), player);
    world.Keep("players");
    world.Keep("friends");
}

/// Adds friends. Some are online, some in a battle, and some away.
void AddFriends(World& world, PlayerStates& playerStates, const std::string& player, int count) {
    constexpr const char* states[] = {"idle", "idle", "in_game_pvp", "in_game_pve"};
    for (int i = 0; i < count; i++) {
        const std::size_t number = world["players"].size();
        const std::string id = AddPerson(world);
        // Requests in both directions make a friendship.
        Friends::Request(world, id, player);
        Friends::Request(world, player, id);
        world.Player(id).at("doing").at("state") = states[number % 4];
        if (number % 4 == 0) playerStates.MarkOnline(id);
    }
    world.Keep("players");
    world.Keep("friends");
}

/// Creates a bracket of `count` players, rounded up to a power of two of at least 4. `player` is among them.
void AddBracket(World& world, const std::string& player, int count) {
    std::vector<std::string> players(std::bit_ceil(static_cast<std::size_t>(std::max(count, 4))));
    for (std::string& one : players) one = AddPerson(world);
    players[players.size() / 3] = player;
    Brackets::Create(world, player, players);
    world.Keep("players");
}

/// Adds players to the given tournament, or to the second one, which has started.
void AddEntrants(World& world, const json::value* tournament, int count) {
    std::vector<std::string> entrants;
    for (int i = 0; i < count; i++) entrants.push_back(AddPerson(world));
    Tournaments::EnterPlayers(world, tournament ? *tournament : json::value(2), entrants);
    world.Keep("players");
}

/// Every third mail has a reward. Each mail is an hour older than the one before.
void AddMails(json::object& player, int count) {
    json::array& mails = player["mails"].as_array();
    const std::size_t before = mails.size();
    for (int i = 1; i <= count; ++i) {
        json::array rewards;
        if (i % 3 == 0)
            rewards.push_back({{"itemType", "currency"}, {"itemInfo", {{"id", "gold"}, {"amount", i}}}});
        mails.push_back({{"id", fmt::format("mail-{}", before + static_cast<std::size_t>(i))},
                         {"title", "Postcard {{number}}"},
                         {"content", "The weather is fine here, and the slimes say hello."},
                         {"args", {{"number", i}}},
                         {"rewardsV2", rewards},
                         {"isRead", i % 2 == 0},
                         {"isClaimed", false},
                         {"createdAt", Dates::FromNow(-3600 * i)}});
    }
}

/// Adds gears of both types and all levels, in turn.
void AddGears(World& world, json::object& player, int count) {
    for (int i = 0; i < count; ++i) Purse::AddGear(player, i % 2 ? "speed" : "hp", 1 + i / 2 % 5);
    world.Keep("players");
}

} // namespace

/// Adds data for tests. Each member of the body says how many more of something a player gets.
void AddFilling(Routes& routes, World& world, PlayerStates& playerStates, Lobby& lobby,
                Scheduler& scheduler) {
    routes.On("POST", "/practice/fill", [&](const Request& request) {
        const JsonBody body = request.ParseBody();
        const json::value* named = body.if_contains("player");
        const json::value owner = named ? *named : world["accounts"].at("accounts").at(0).at("player");
        const std::string player(owner.as_string());
        world.Player(player); // throws if there is no such player
        const auto count = [&](const char* what) {
            const json::value* wanted = body.if_contains(what);
            return wanted ? wanted->to_number<int>() : 0;
        };
        if (const int vexos = count("vexos")) AddVexos(world, owner, vexos);
        if (const int vexos = count("guildVexos")) AddGuildVexos(world, player, vexos);
        if (const int members = count("members")) Guilds::FillMembers(world, player, members);
        if (const int stages = count("stars")) {
            Adventure::ClearStages(world, world.Player(player), static_cast<std::size_t>(stages));
            world.Keep("players");
        }
        if (const int friends = count("friends")) AddFriends(world, playerStates, player, friends);
        if (const int requests = count("requests")) AddRequests(world, player, requests);
        if (const int messages = count("messages")) {
            Guilds::FillChat(world, player, messages);
            world.Keep("guilds");
        }
        if (const int mails = count("mails")) {
            AddMails(world.Player(player), mails);
            world.Keep("players");
        }
        for (int i = count("battles"); i > 0; --i) lobby.StartDuel(scheduler.Now(), player).PlayToTheEnd();
        if (const int gears = count("gears")) AddGears(world, world.Player(player), gears);
        if (const int steps = count("steps")) {
            Season::AddPassSteps(world, steps);
            world.Keep("season");
        }
        if (const int entrants = count("bracket")) AddBracket(world, player, entrants);
        if (const int tournaments = count("tournaments")) Tournaments::AddSamples(world, tournaments);
        if (const int entrants = count("entrants"))
            AddEntrants(world, body.if_contains("tournament"), entrants);
        if (const int floors = count("floors")) Towers::AddFloors(world, floors);
        scheduler.RunDueJobs();
        return Json({{"success", true}});
    });
}
