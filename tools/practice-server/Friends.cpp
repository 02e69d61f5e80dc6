/*
 * Manages friendships, friend requests and blocked players in the lists of world["friends"], and
 * serves them to clients. A request and a friendship are the same record, told apart by its
 * "friendStatus". Either player can be the first in a record, so lookups go through Find and
 * OtherOf. Computer players accept without a timer: their answer is worked out when Friendships is
 * next called, by the listing or by AreFriends.
 */
#include "Friends.h"

#include "Dates.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>

namespace {

// Values of "friendStatus", as clients know them.
constexpr int asked = 0, agreed = 1;

// The result refers to the world's own data. Adding or erasing an entry can move the others, so a
// pointer from Find or Get is good only until the next such change.
json::array& List(World& world, const char* name) {
    return world["friends"].at(name).as_array();
}

/// Returns all friendships. Computer players accept requests after three seconds.
json::array& Friendships(World& world) {
    json::array& friendships = List(world, "friendships");
    for (json::value& one : friendships) {
        if (one.at("friendStatus") != asked) continue;
        // The receiver is whichever of the two didn't send the request; only the receiver's answer
        // is simulated.
        const bool isFromFirst = one.at("clientID_1") == one.at("fromClientID");
        const json::value& receiver = one.at(isFromFirst ? "clientID_2" : "clientID_1");
        if (!world.Player(receiver.as_string()).at("isComputer").as_bool()) continue;
        // The time lies in the past, so the sign is turned to get an age: a request from 5 seconds
        // ago is accepted, one from 2 seconds ago stays open.
        const std::int64_t age = -Dates::SecondsUntil(one.at("createdAt").as_string());
        constexpr std::int64_t thinkingTime = 3; // in seconds
        if (age >= thinkingTime) one.at("friendStatus") = agreed;
    }
    return friendships;
}

/// Returns the other player of a friendship; null if `player` isn't part of it.
json::value OtherOf(const json::value& friendship, const std::string& player) {
    const json::value& first = friendship.at("clientID_1");
    const json::value& second = friendship.at("clientID_2");
    if (first == json::value(player)) return second;
    return second == json::value(player) ? first : nullptr;
}

/// Returns the friendship or request between two players, or the end of the list if there is none.
json::value* Find(json::array& friendships, const std::string& player, const std::string& other) {
    // For records of other people OtherOf gives null, which equals no player's id, so they are
    // passed over.
    return std::ranges::find_if(
        friendships, [&](const json::value& one) { return OtherOf(one, player) == json::value(other); });
}

// Like Find, but throws instead of returning the end of the list, so callers can use the pointer
// without a check.
json::value* Get(World& world, const std::string& player, const std::string& other) {
    json::array& friendships = List(world, "friendships");
    json::value* found = Find(friendships, player, other);
    if (found == friendships.end()) throw GameError(404, 404250, "You two haven't met.");
    return found;
}

// Both sends and accepts. If A asks B, a record with status 0 is added; if B then asks A, the same
// record gets status 1. When A asks again, nothing changes. Searching in both directions first is
// what keeps a pair from getting two records here.
json::value RequestFriendship(World& world, const std::string& player, const std::string& other) {
    if (player == other) throw GameError(400, 400250, "You are your own friend already.");
    world.Player(other); // throws if there is no such player
    json::array& friendships = List(world, "friendships");
    json::value* known = Find(friendships, player, other);
    if (known == friendships.end()) {
        return friendships.emplace_back(json::object{{"clientID_1", player},
                                                     {"clientID_2", other},
                                                     {"fromClientID", player},
                                                     {"friendStatus", asked},
                                                     {"createdAt", Dates::Now()}});
    }
    // A request from the other player accepts the first one.
    if (known->at("fromClientID") != json::value(player)) known->at("friendStatus") = agreed;
    return *known;
}

/// Returns a page of the entries for which `isMine` is true.
Response ShowPage(const json::array& list, const Request& request, auto isMine) {
    // Filtered before it is cut into pages, so that the pagination counts the player's own entries
    // and not everybody's.
    json::array mine;
    std::ranges::copy_if(list, std::back_inserter(mine), isMine);
    json::object page = Page(mine, request);
    return Json({{"_items", page.at("items")}, {"pagination", page.at("pagination")}});
}

} // namespace

// Doesn't call world.Keep. Callers that add many requests do so once at the end.
void Friends::Request(World& world, const std::string& player, const std::string& other) {
    RequestFriendship(world, player, other);
}

bool Friends::AreFriends(World& world, const std::string& player, const std::string& other) {
    // Friendships rather than List, so that a computer player's acceptance counts as soon as it is
    // due.
    json::array& friendships = Friendships(world);
    const json::value* found = Find(friendships, player, other);
    return found != friendships.end() && found->at("friendStatus") == agreed;
}

/// Friends, friend requests and blocked players.
void AddFriends(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world, {"friends"});
    const std::string path = "/v1/players/me/friends";
    playerRoutes.OnGet(path, [&](const PlayerCall& call) {
        return ShowPage(Friendships(world), call.request,
                        [&](const json::value& one) { return !OtherOf(one, call.id).is_null(); });
    });
    playerRoutes.OnChange("POST", path, [&](const PlayerCall& call) {
        return Json(RequestFriendship(world, call.id, std::string(call.body.at("friendID").as_string())));
    });
    playerRoutes.OnChange("PUT", path + "/*", [&](const PlayerCall& call) {
        // Accepts a request, so the sender is turned away. Get has thrown already if there is no
        // record, which means that the call below can't create a new one.
        if (Get(world, call.id, call.PathParameter())->at("fromClientID") == json::value(call.id))
            throw GameError(403, 403250, "Now it's for the other to say yes.");
        return Json(RequestFriendship(world, call.id, call.PathParameter()));
    });
    playerRoutes.OnChange("DELETE", path + "/*", [&](const PlayerCall& call) {
        // Neither sender nor status matters here: the same call withdraws a request, declines it
        // or ends a friendship.
        List(world, "friendships").erase(Get(world, call.id, call.PathParameter()));
        return Json({{"success", true}});
    });

    playerRoutes.OnGet(path + "/block", [&](const PlayerCall& call) {
        return ShowPage(List(world, "blocked"), call.request,
                        [&](const json::value& one) { return one.at("clientID") == json::value(call.id); });
    });
    playerRoutes.OnChange("POST", path + "/block", [&](const PlayerCall& call) {
        const std::string other(call.body.at("blockID").as_string());
        json::array& friendships = List(world, "friendships");
        // Blocking also ends a friendship or an open request between the two, whoever sent it.
        if (json::value* known = Find(friendships, call.id, other); known != friendships.end())
            friendships.erase(known);
        const json::value entry{{"clientID", call.id}, {"blockedID", other}};
        json::array& blocked = List(world, "blocked");
        // Entries have no time or id, so equal ones can be found by value. Blocking somebody twice
        // leaves one entry and gives the same answer.
        if (std::ranges::find(blocked, entry) == blocked.end()) blocked.push_back(entry);
        return Json(entry);
    });
    playerRoutes.OnChange("DELETE", path + "/unblock/*", [&](const PlayerCall& call) {
        json::array& blocked = List(world, "blocked");
        const auto found = std::ranges::find(
            blocked, json::value{{"clientID", call.id}, {"blockedID", call.PathParameter()}});
        // Unblocking a player who isn't blocked succeeds as well and changes nothing.
        if (found != blocked.end()) blocked.erase(found);
        return Json({{"success", true}});
    });
}
