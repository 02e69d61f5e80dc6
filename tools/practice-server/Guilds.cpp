/*
 * Founds, shows, changes and disbands guilds, manages their members and pays out the prizes of a
 * season. A player's guild is found by searching all guilds, so the code relies on each player
 * being in one guild at most, which RequireNoGuild checks before founding and joining. Lists of
 * guilds come from Leaderboard, which ranks copies of them, and filters run after that. Guild
 * points count towards ranks and milestones until EndSeason mails the prizes and sets them to
 * zero, while contribution points stay.
 */
#include "Guilds.h"

#include "Connections.h"
#include "Dates.h"
#include "Diary.h"
#include "Mails.h"
#include "Midnight.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <fmt/core.h>

#include <algorithm>
#include <set>
#include <utility>

namespace {

json::object& GetGuilds(World& world) {
    return world["guilds"].at("guilds").as_object();
}

/// Returns null if the player has no guild.
json::key_value_pair* FindGuildOf(World& world, std::string_view player) {
    // If a player were in two guilds, only the first would be found. The pointer goes into the
    // world's list, so it may become void once a guild is added or erased.
    for (json::key_value_pair& guild : GetGuilds(world)) {
        if (guild.value().at("members").as_object().contains(player)) return &guild;
    }
    return nullptr;
}

// For IDs that come from a client: an unknown one ends the request with a 404.
json::object& GetGuild(World& world, const std::string& id) {
    json::value* guild = GetGuilds(world).if_contains(id);
    if (!guild) throw GameError(404, 404002, "This guild has gone home.");
    return guild->as_object();
}

std::string Lower(std::string_view text) {
    std::string lower(text);
    // The parameter is unsigned because std::tolower is undefined for most negative values, which
    // a plain char can have in UTF-8 text.
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return lower;
}

// Adds up one kind of points over the present members. The total falls when somebody leaves, since
// their record goes with them.
std::int64_t Sum(const json::value& guild, const char* points) {
    std::int64_t sum = 0;
    for (const auto& [id, member] : guild.at("members").as_object()) sum += member.at(points).as_int64();
    return sum;
}

// Relies on a guild having one owner: founding makes one, and the routes for roles and leaving
// can't change that. The view points into `guild`, so it must not outlive it.
std::string_view OwnerOf(const json::value& guild) {
    for (const auto& [id, member] : guild.at("members").as_object()) {
        if (member.at("role") == "owner") return id;
    }
    return {};
}

// Makes the form of a guild that clients see. The password and the members' records stay out of
// it; only counts, sums and the need for a password are shown.
json::object Show(const json::key_value_pair& entry) {
    const json::object& guild = entry.value().as_object();
    json::object shown{{"id", entry.key()},
                       {"ownerID", OwnerOf(guild)},
                       {"memberCounts", guild.at("members").as_object().size()},
                       {"passwordRequired", !guild.at("password").as_string().empty()},
                       {"totalContributionPoints", Sum(guild, "contributionPoints")},
                       {"totalGuildPoints", Sum(guild, "guildPoints")}};
    for (const char* member : {"name", "description", "avatar", "banner", "countryCode", "memberLimits",
                               "level", "xps", "verified"}) {
        shown[member] = guild.at(member);
    }
    return shown;
}

/// Returns the rewards for reaching certain numbers of guild points. A reward grows with the number of guilds
/// that have reached it, up to a limit.
json::array Milestones(World& world) {
    // A copy, because the amounts are multiplied below. The stored ones would otherwise grow with
    // every call.
    json::array milestones = world["guilds"].at("milestones").as_array();
    for (json::value& one : milestones) {
        const std::int64_t count = std::ranges::count_if(GetGuilds(world), [&](const auto& guild) {
            return Sum(guild.value(), "guildPoints") >= one.at("guildPointsFrom").as_int64();
        });
        json::value& reward = one.at("reward");
        json::value& amount = reward.at("amount");
        // With an amount of 100 and a maximum of 500, three guilds make it 300 and eight make it
        // 500. If no guild has got there yet, max() keeps it at 100 instead of 0.
        amount =
            std::min(amount.as_int64() * std::max<std::int64_t>(count, 1), reward.at("maxAmount").as_int64());
        one.as_object()["counter"] = count;
    }
    return milestones;
}

/// Returns all guilds by points, with their ranks and rewards for the season.
json::array Leaderboard(World& world) {
    json::array guilds;
    for (const json::key_value_pair& guild : GetGuilds(world)) guilds.push_back(Show(guild));
    // Stable, so guilds with equal points keep their stored order. They still get different ranks:
    // 50, 50 and 20 points give 1, 2 and 3.
    std::ranges::stable_sort(guilds, [](const json::value& a, const json::value& b) {
        return a.at("totalGuildPoints").as_int64() > b.at("totalGuildPoints").as_int64();
    });
    const json::array milestones = Milestones(world);
    int rank = 0;
    for (json::value& guild : guilds) {
        rank++;
        guild.as_object()["rank"] = rank;
        std::int64_t prize = 0;
        // The rewards of all milestones reached add up. With milestones at 100, 500 and 1000, a
        // guild with 600 points gets the first two.
        for (const json::value& one : milestones) {
            if (one.at("guildPointsFrom").as_int64() <= guild.at("totalGuildPoints").as_int64())
                prize += one.at("reward").at("amount").as_int64();
        }
        // Guilds without a prize have no "reward" at all, and EndSeason tests for that.
        if (prize > 0) guild.as_object()["reward"] = {{"id", "mvkx"}, {"amount", prize}};
    }
    return guilds;
}

/// Returns the guilds of the leaderboard for which `passes` is true.
json::array Choose(World& world, auto passes) {
    // The ranks are set before the choice, so a guild that is 7th overall still shows rank 7 when
    // it is the only one found.
    json::array chosen;
    std::ranges::copy_if(Leaderboard(world), std::back_inserter(chosen), passes);
    return chosen;
}

/// Returns a guild's members. The requesting player, players with an open event stream and computer players
/// are shown as online.
Response ShowMembers(World& world, const Connections& connections, const std::string& id,
                     const PlayerCall& call) {
    // The set holds views, not copies, so `call.id` and the connections in `streams` must last
    // until the loop below has ended.
    std::set<std::string_view> online{call.id};
    const auto streams = connections.Find("/sse");
    for (const auto& connection : streams) online.insert(connection->player);
    json::array items;
    for (const auto& [player, member] : GetGuild(world, id).at("members").as_object()) {
        // A copy of the member's record, so the new values, including the online time, go to the
        // client only.
        json::object& item = items.emplace_back(member).as_object();
        item["guildID"] = id;
        item["clientID"] = player;
        item["state"] = "idle";
        if (online.contains(player) || world.Player(player).at("isComputer").as_bool())
            item["lastTimeOnline"] = Dates::Now();
    }
    return Json({{"items", items}});
}

// Everybody starts without points, so those from a former guild don't come along.
json::object MakeMember(const char* role) {
    return {{"role", role},
            {"contributionPoints", 0},
            {"guildPoints", 0},
            {"revokes", json::array()},
            {"joinedAt", Dates::Now()},
            {"lastTimeOnline", Dates::Now()}};
}

/// Removes a member and the creatures that this member lent. Those that the member borrowed are free again.
void Remove(json::object& guild, const std::string& player) {
    // Both lists are treated alike and differ only in these names: the key that holds the
    // borrower, and the status of a creature that nobody has.
    struct Pool {
        const char* name;
        const char* borrowerKey;
        const char* freeStatus;
    };
    constexpr Pool pools[] = {{"vault", "rentedBy", "free"}, {"delegated", "assignedTo", "standby"}};

    // References to member records, such as GuildMembership::member, may be void from here on.
    guild.at("members").as_object().erase(player);
    for (const Pool& pool : pools) {
        json::array remaining;
        for (json::value& creature : guild.at(pool.name).as_array()) {
            // What the player lent goes along, even if somebody else has it just now.
            if (creature.at("ownerID") == json::value(player)) continue;
            if (creature.at(pool.borrowerKey) == json::value(player)) {
                // The end time of a vault creature can stay as it is, since UpdateStatus ignores
                // it for "free".
                creature.at(pool.borrowerKey) = nullptr;
                creature.at("status") = pool.freeStatus;
            }
            remaining.push_back(creature);
        }
        guild.at(pool.name) = std::move(remaining);
    }
}

/// Guilds have the same seasons as players, but clients number them one higher.
json::object ShowSeason(World& world) {
    const json::value& season = world["season"].at("season");
    // If the players' season is 3, clients get 4.
    return {{"season", season.at("id").as_int64() + 1},
            {"bonus", Milestones(world)},
            {"startTime", season.at("startAt")},
            {"endTime", season.at("endAt")}};
}

void RequireNoGuild(World& world, const std::string& player) {
    if (FindGuildOf(world, player)) throw GameError(409, 409220, "Leave your guild first.");
}

/// Applies the settings that founders and owners can choose.
void ChangeSettings(json::object& guild, const JsonBody& settings) {
    // Settings that don't come keep their value, either from the template for new guilds or from
    // the guild as it was.
    for (const char* member : {"name", "description", "countryCode", "avatar"}) {
        if (const json::value* text = settings.if_contains(member)) guild[member] = text->as_string();
    }
    // Checked after the loop, so it covers a new name as well as one that was kept.
    if (guild.at("name").as_string().empty()) throw GameError(400, 400220, "A guild needs a name.");
    // If a password is required and no new one comes, the old one stays.
    if (!settings.at("passwordRequired").as_bool()) {
        guild["password"] = "";
    } else if (const json::value* password = settings.if_contains("password")) {
        guild["password"] = password->as_string();
    }
}

/// Adds some simulated players to a new guild. Each lends it a creature that leaders can assign to members.
void AddSimulatedMembers(World& world, json::object& guild) {
    for (const auto& [id, lentCreature] : world["guilds"].at("joiners").as_object()) {
        // Joiners who are in a guild already stay there. If one new guild takes them all, the next
        // gets none until they are removed or that guild is disbanded.
        if (FindGuildOf(world, id)) continue;
        guild.at("members").as_object()[id] = MakeMember("intern");
        // This is the state that a creature also has after a revoke, so leaders can assign it at
        // once.
        guild.at("delegated")
            .as_array()
            .push_back({{"fighterID", lentCreature},
                        {"ownerID", id},
                        {"status", "standby"},
                        {"assignedTo", nullptr}});
    }
}

std::string FindFreeId(World& world) {
    // Takes the lowest free number, so IDs can come back: if guild-2 of three guilds is disbanded,
    // the next new guild is guild-2 again.
    int number = 1;
    while (GetGuilds(world).contains("guild-" + std::to_string(number))) number++;
    return "guild-" + std::to_string(number);
}

// Makes the caller the owner of a new guild, either for the founding cost or, with the right code,
// for nothing. The guild is built from a copy of the "founded" template and joins the others only
// when it is finished, so an exception on the way leaves no half-made guild in the list.
json::object FoundGuild(World& world, const PlayerCall& call) {
    RequireNoGuild(world, call.id);
    const json::object& rules = world["guilds"];
    const json::value& code = call.body.at("redeemCode");
    if (code.is_null() || code == "") {
        Purse::Pay(call.player, rules.at("foundingCost"));
    } else if (code != rules.at("redeemCode")) {
        throw GameError(400, 400221, "This code opens nothing. Is it upside down?");
    }
    json::object guild = rules.at("founded").as_object();
    ChangeSettings(guild, call.body);
    guild.at("members").as_object()[call.id] = MakeMember("owner");
    AddSimulatedMembers(world, guild);
    // FindFreeId returns a key that isn't in use, so this does insert. With a known key, emplace
    // would keep the old guild.
    const auto [entry, isNew] = GetGuilds(world).emplace(FindFreeId(world), std::move(guild));
    return Show(*entry);
}

void Join(World& world, const PlayerCall& call) {
    RequireNoGuild(world, call.id);
    json::object& guild = GetGuild(world, call.PathParameter());
    const json::value* password = call.body.if_contains("password");
    if (guild.at("password") != "" && (!password || *password != guild.at("password")))
        throw GameError(403, 403220, "Knock again, with the right password.");
    json::object& members = guild.at("members").as_object();
    // With a limit of 20, the 20th member still gets in, because 19 are there before. ssize()
    // gives a signed number, as as_int64() does.
    if (std::ssize(members) >= guild.at("memberLimits").as_int64())
        throw GameError(409, 409221, "No chair is free in this guild.");
    // Midnight::ChangeGuilds turns this intern into a member.
    members[call.id] = MakeMember("intern");
}

/// Returns the guild's record of `player`, for a leader to change. Throws if `membership` isn't a leader's,
/// or if `player` is the owner or not in the guild.
json::object& GetSubordinate(const GuildMembership& membership, const std::string& player) {
    membership.RequireLeader();
    json::value* member = membership.guild.at("members").as_object().if_contains(player);
    if (!member) throw GameError(404, 404221, "Nobody of that name is in the guild.");
    // Nobody else is out of reach: a commander may also change or remove another commander.
    if (member->at("role") == "owner") throw GameError(403, 403221, "The leader stays the leader.");
    return member->as_object();
}

void AddMembers(const PlayerRoutes& playerRoutes, World& world, const Connections& connections) {
    playerRoutes.OnGet("/v1/guild/users", [&](const PlayerCall& call) {
        const json::key_value_pair* guild = FindGuildOf(world, call.id);
        if (!guild) throw GameError(404, 404220, "You have no guild.");
        return ShowMembers(world, connections, guild->key(), call);
    });
    playerRoutes.OnGet("/v1/guilds/*/users", [&](const PlayerCall& call) {
        return ShowMembers(world, connections, call.PathParameter(), call);
    });
    playerRoutes.OnGet("/v1/guild/users/*", [&](const PlayerCall& call) {
        const json::key_value_pair* guild = FindGuildOf(world, call.PathParameter());
        // Having no guild is a normal answer here, unlike in the routes for the caller's own
        // guild, which end with a 404.
        if (!guild) return Json({{"id", nullptr}, {"role", "intern"}});
        return Json({{"id", guild->key()},
                     {"role", guild->value().at("members").at(call.PathParameter()).at("role")}});
    });
    playerRoutes.OnGet("/v1/guild/users/me/guild-points", [](const PlayerCall& call) {
        json::array sources;
        std::int64_t sum = 0;
        // These are today's points by source, not the season's total in the member's record.
        // AddPoints writes both.
        for (const auto& [source, amount] : Diary::Today(call.player).at("guildPoints").as_object()) {
            sources.push_back({{"source", source}, {"amount", amount}});
            sum += amount.as_int64();
        }
        return Json({{"guildPoints", sources}, {"todayGained", sum}});
    });

    playerRoutes.OnChange("POST", "/v1/guilds/*/join", [&](const PlayerCall& call) {
        Join(world, call);
        return Json({{"success", true}});
    });
    playerRoutes.OnChange("DELETE", "/v1/guild/users/me", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        // If owners could leave, nobody would pass RequireOwner any more, and the guild could be
        // neither changed nor disbanded.
        if (membership.GetRole() == "owner")
            throw GameError(403, 403222, "A leader can't leave. Disband the guild instead.");
        Remove(membership.guild, call.id);
        return Json({{"success", true}});
    });
    playerRoutes.OnChange("DELETE", "/v1/guild/users/*", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        GetSubordinate(membership, call.PathParameter()); // throws if the player may not remove this one
        Remove(membership.guild, call.PathParameter());
        return Json({{"success", true}});
    });
    playerRoutes.OnChange("PATCH", "/v1/guild/users/*", [&](const PlayerCall& call) {
        const json::value& role = call.body.at("role");
        // The role "owner" isn't accepted, which keeps a guild from getting a second one.
        if (role != "commander" && role != "member" && role != "intern")
            throw GameError(400, 400222, "There is no such role.");
        // The membership is a temporary, but `member` refers to the record in the world and stays
        // valid.
        json::object& member = GetSubordinate(Guilds::GetMembership(world, call.id), call.PathParameter());
        member["role"] = role;
        return Json({{"success", true}});
    });
}

} // namespace

// The view points into the member's record, so it must not be used after the role has changed.
std::string_view GuildMembership::GetRole() const {
    return member.at("role").as_string();
}
void GuildMembership::RequireOwner() const {
    if (GetRole() != "owner") throw GameError(403, 403223, "Only the leader may do that.");
}
void GuildMembership::RequireLeader() const {
    // A commander counts as a leader too. All others are left to RequireOwner, which lets the
    // owner pass and throws for the rest.
    if (GetRole() != "commander") RequireOwner();
}

// The result refers to the world's own data, so changes through it count at once. It must not be
// used after guilds or members have been added or removed.
GuildMembership Guilds::GetMembership(World& world, const std::string& player) {
    json::key_value_pair* guild = FindGuildOf(world, player);
    if (!guild) throw GameError(404, 404220, "You have no guild.");
    return {player, guild->value().as_object(), guild->value().at("members").at(player).as_object()};
}

// Records the points twice: in the member's total for the season, which decides ranks and prizes,
// and in the player's diary for today under `source`. Without a guild, a player gets neither.
void Guilds::AddPoints(World& world, const std::string& player, const char* source, int amount) {
    json::key_value_pair* guild = FindGuildOf(world, player);
    if (!guild) return;
    json::object& member = guild->value().at("members").at(player).as_object();
    Diary::Add(member, "guildPoints", amount);
    member["lastTimeOnline"] = Dates::Now();
    Diary::Add(Diary::Today(world.Player(player)).at("guildPoints").as_object(), source, amount);
}

// Adds `count` invented players to the guild of `player`. Their names, roles and points follow
// from i alone, so the same starting data gives the same members.
void Guilds::FillMembers(World& world, const std::string& player, int count) {
    constexpr const char* first[] = {"Ada",  "Bruno", "Cleo",  "Dov", "Elsie",
                                     "Finn", "Gus",   "Hazel", "Ivo", "Juno"};
    constexpr const char* last[] = {"Apricot", "Barnacle", "Cobble", "Drizzle", "Elderberry",
                                    "Fidget",  "Gosling",  "Hiccup", "Icicle"};
    json::object& guild = GetMembership(world, player).guild;
    json::object& members = guild.at("members").as_object();
    // `i` also moves past IDs that are taken, while `count` falls only when a player is added. A
    // second call therefore skips the players of the first and still adds as many as it should.
    for (int i = 0; count > 0; i++) {
        const std::string id = fmt::format("0x{:040x}", 0x20000 + i);
        if (world["players"].contains(id)) continue;
        json::object newcomer = world["newcomer"];
        json::object& profile = newcomer.at("profile").as_object();
        profile["clientID"] = id;
        profile["primaryAddress"] = id;
        // Ten first and nine last names have no common factor, so 90 different names come before
        // one repeats: i = 9 is Juno Apricot, and i = 10 is Ada Barnacle.
        profile["name"] = fmt::format("{} {}", first[i % std::size(first)], last[i % std::size(last)]);
        world["players"][id] = std::move(newcomer);
        json::object member = MakeMember(i % 5 == 0 ? "intern" : "member");
        // The values are spread to make the lists look varied: i = 13 gives 91 % 90 = 1
        // contribution point and 169 guild points. The times below go back up to 39 days for
        // joining and about 60 hours for the last visit.
        member["contributionPoints"] = i * 7 % 90;
        member["guildPoints"] = i * 13 % 290;
        member["joinedAt"] = Dates::FromNow(-86400L * (i % 40));
        member["lastTimeOnline"] = Dates::FromNow(-3700L * (i % 60));
        members[id] = std::move(member);
        --count;
    }
    // Raises the limit if the new members don't fit: 30 becomes 45 for 45 members. A limit that is
    // high enough stays.
    guild["memberLimits"] = std::max(guild.at("memberLimits").as_int64(), std::ssize(members));
    world.Keep("players");
    world.Keep("guilds");
}

void Guilds::EndSeason(World& world) {
    // Leaderboard returns copies made before the first reset, so setting points to zero below
    // can't change the ranks or prizes of the guilds that follow.
    for (const json::value& guild : Leaderboard(world)) {
        const json::value* prize = guild.as_object().if_contains("reward");
        const std::int64_t total = guild.at("totalGuildPoints").as_int64();
        for (auto& [id, member] : GetGuilds(world).at(guild.at("id").as_string()).at("members").as_object()) {
            // Reads and resets the points in one step, ahead of the `continue` below, so members
            // without a share also start the new season at zero.
            const std::int64_t points = std::exchange(member.at("guildPoints"), 0).as_int64();
            // `total` isn't 0 here, since only guilds with points have a prize.
            const std::int64_t share = prize ? prize->at("amount").as_int64() * points / total : 0;
            // Without a prize the share is 0, so `prize` can't be null after this line.
            if (share == 0) continue;
            const json::object reward{{"id", prize->at("id")}, {"amount", share}};
            Mails::Send(world.Player(id), "{{name}}: the season's prize",
                        "Your guild came in at rank {{rank}}. This is your share of the prize.",
                        {{"name", guild.at("name")}, {"rank", guild.at("rank")}},
                        {{{"itemType", "currency"}, {"itemInfo", reward}}});
        }
    }
}

/// Promotes new members, who may then chat, and gives each member a point per lent Vexo.
void Midnight::ChangeGuilds(World& world) {
    const json::object& simulated = world["guilds"].at("joiners").as_object();
    for (auto& [name, guild] : GetGuilds(world)) {
        // GetVault drops creatures that have left before they are counted. Those that are coming
        // or leaving still earn their owner a point, whether or not somebody has borrowed them.
        const json::value& vault = Guilds::GetVault(world, guild.as_object());
        for (auto& [id, member] : guild.at("members").as_object()) {
            // Simulated members stay interns until a leader promotes them.
            if (member.at("role") == "intern" && !simulated.contains(id)) member.at("role") = "member";
            const json::value owner(id);
            const auto lent = std::ranges::count_if(
                vault.as_array(), [&](const json::value& one) { return one.at("ownerID") == owner; });
            Diary::Add(member.as_object(), "contributionPoints", lent);
        }
    }
}

// Returns a JSON null for a player without a guild. Otherwise it gives a shorter form than Show,
// without adding up any points.
json::value Guilds::GetSummary(World& world, std::string_view player) {
    const json::key_value_pair* guild = FindGuildOf(world, player);
    if (!guild) return nullptr;
    json::object badge{{"id", guild->key()}, {"ownerID", OwnerOf(guild->value())}};
    for (const char* member : {"name", "avatar", "banner"}) badge[member] = guild->value().at(member);
    return badge;
}

/// Guilds and their members.
void AddGuilds(Routes& routes, World& world, const Connections& connections) {
    const PlayerRoutes playerRoutes(routes, world, {"guilds"});
    AddMembers(playerRoutes, world, connections);

    playerRoutes.OnGet("/v1/guilds/recommend", [&](const PlayerCall& call) {
        const json::array open = Choose(world, [](const json::value& guild) {
            // The member count comes from size() and is stored as an unsigned number, for which
            // as_int64() would throw. to_number accepts both kinds.
            return !guild.at("passwordRequired").as_bool() &&
                   guild.at("memberCounts").to_number<int>() < guild.at("memberLimits").to_number<int>();
        });
        return Json(Page(open, call.request));
    });
    playerRoutes.OnGet("/v1/guilds/search", [&](const PlayerCall& call) {
        // Both names are compared in lower case, and a part is enough: "OAK" finds "Old Oak Tree".
        const std::string wanted = Lower(call.request.Query("name"));
        const json::array found = Choose(world, [&](const json::value& guild) {
            return Lower(guild.at("name").as_string()).find(wanted) != std::string::npos;
        });
        return Json(Page(found, call.request));
    });
    playerRoutes.OnGet("/v1/guilds/*", [&](const PlayerCall& call) {
        GetGuild(world, call.PathParameter()); // throws if there is no such guild
        const auto isWanted = [&](const json::value& guild) {
            return guild.at("id") == json::value(call.PathParameter());
        };
        // Taken from the leaderboard, since Show alone would lack the rank and the reward.
        // GetGuild has made sure that the guild exists, so at(0) finds it.
        return Json(Choose(world, isWanted).at(0));
    });
    playerRoutes.OnGet("/v1/guild-seasons", [&](const PlayerCall&) { return Json(ShowSeason(world)); });
    playerRoutes.OnGet("/v1/guild-seasons/leaderboard",
                       [&](const PlayerCall& call) { return Json(Page(Leaderboard(world), call.request)); });

    playerRoutes.OnChange("POST", "/v1/guild",
                          [&](const PlayerCall& call) { return Json(FoundGuild(world, call)); });
    playerRoutes.OnChange("PATCH", "/v1/guild", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        membership.RequireOwner();
        ChangeSettings(membership.guild, call.body);
        // GetMembership has found the guild already, so FindGuildOf can't return null here.
        return Json(Show(*FindGuildOf(world, call.id)));
    });
    playerRoutes.OnChange("DELETE", "/v1/guild", [&](const PlayerCall& call) {
        Guilds::GetMembership(world, call.id).RequireOwner();
        // The vault, the delegated creatures and the treasury are part of the guild's object and
        // go with it. Its members are free to join or found another guild at once.
        GetGuilds(world).erase(FindGuildOf(world, call.id)->key());
        return Json({{"success", true}});
    });
}
