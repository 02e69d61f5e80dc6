#include "Friends.h"

#include "Dates.h"
#include "Page.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>

namespace {

// As clients know them.
constexpr int asked = 0, agreed = 1;

json::array& List(World& world, const char* name) {
    return world["friends"].at(name).as_array();
}

/// Whom the computer plays says yes after three seconds.
json::array& Friendships(World& world) {
    json::array& friendships = List(world, "friendships");
    for (json::value& one : friendships) {
        if (one.at("friendStatus") != asked) continue;
        const json::value& other =
            one.at(one.at("clientID_1") == one.at("fromClientID") ? "clientID_2" : "clientID_1");
        const bool isComputer = world.Player(other.as_string()).at("isComputer").as_bool();
        if (isComputer && Dates::SecondsUntil(one.at("createdAt").as_string()) <= -3)
            one.at("friendStatus") = agreed;
    }
    return friendships;
}

/// Who the other one of a friendship is; null when the player isn't in it.
json::value OtherOf(const json::value& friendship, const std::string& player) {
    const json::value &first = friendship.at("clientID_1"), &second = friendship.at("clientID_2");
    if (first == json::value(player)) return second;
    return second == json::value(player) ? first : nullptr;
}

/// A friendship or what may become one; the end of the list when there is none.
json::value* Find(json::array& friendships, const std::string& player, const std::string& other) {
    return std::ranges::find_if(
        friendships, [&](const json::value& one) { return OtherOf(one, player) == json::value(other); });
}

json::value* Get(World& world, const std::string& player, const std::string& other) {
    json::array& friendships = List(world, "friendships");
    json::value* found = Find(friendships, player, other);
    if (found == friendships.end()) throw GameError(404, 404250, "You two haven't met.");
    return found;
}

json::value Ask(World& world, const std::string& player, const std::string& other) {
    if (player == other) throw GameError(400, 400250, "You are your own friend already.");
    world.Player(other);
    json::array& friendships = List(world, "friendships");
    json::value* known = Find(friendships, player, other);
    if (known == friendships.end()) {
        return friendships.emplace_back(json::object{{"clientID_1", player},
                                                     {"clientID_2", other},
                                                     {"fromClientID", player},
                                                     {"friendStatus", asked},
                                                     {"createdAt", Dates::Now()}});
    }
    // Who asks somebody that has asked, too, agrees.
    if (known->at("fromClientID") != json::value(player)) known->at("friendStatus") = agreed;
    return *known;
}

/// The entries of a list that are about the player, a page at a time.
Answer ShowPage(const json::array& list, const Request& request, auto isMine) {
    json::array mine;
    std::ranges::copy_if(list, std::back_inserter(mine), isMine);
    json::object page = Page(mine, request);
    return Json({{"_items", page.at("items")}, {"pagination", page.at("pagination")}});
}

} // namespace

void Friends::Add(World& world, const std::string& player, const std::string& other, bool agrees) {
    Ask(world, player, other);
    if (agrees) Ask(world, other, player);
}

bool Friends::Are(World& world, const std::string& player, const std::string& other) {
    json::array& friendships = Friendships(world);
    const json::value* found = Find(friendships, player, other);
    return found != friendships.end() && found->at("friendStatus") == agreed;
}

/// Friends, those who would like to be, and those who shall stay away.
void AddFriends(Routes& routes, World& world) {
    const Visits visits(routes, world, {"friends"});
    const std::string path = "/v1/players/me/friends";
    visits.OnGet(path, [&](const Visit& visit) {
        return ShowPage(Friendships(world), visit.request,
                        [&](const json::value& one) { return !OtherOf(one, visit.id).is_null(); });
    });
    visits.OnChange("POST", path, [&](const Visit& visit) {
        return Json(Ask(world, visit.id, std::string(visit.wish.at("friendID").as_string())));
    });
    visits.OnChange("PUT", path + "/*", [&](const Visit& visit) {
        if (Get(world, visit.id, visit.Part())->at("fromClientID") == json::value(visit.id))
            throw GameError(403, 403250, "Now it's for the other to say yes.");
        return Json(Ask(world, visit.id, visit.Part()));
    });
    visits.OnChange("DELETE", path + "/*", [&](const Visit& visit) {
        List(world, "friendships").erase(Get(world, visit.id, visit.Part()));
        return Json({{"success", true}});
    });

    visits.OnGet(path + "/block", [&](const Visit& visit) {
        return ShowPage(List(world, "blocked"), visit.request,
                        [&](const json::value& one) { return one.at("clientID") == json::value(visit.id); });
    });
    visits.OnChange("POST", path + "/block", [&](const Visit& visit) {
        const std::string other(visit.wish.at("blockID").as_string());
        json::array& friendships = List(world, "friendships");
        if (json::value* known = Find(friendships, visit.id, other); known != friendships.end())
            friendships.erase(known);
        const json::value entry{{"clientID", visit.id}, {"blockedID", other}};
        json::array& blocked = List(world, "blocked");
        if (std::ranges::find(blocked, entry) == blocked.end()) blocked.push_back(entry);
        return Json(entry);
    });
    visits.OnChange("DELETE", path + "/unblock/*", [&](const Visit& visit) {
        json::array& blocked = List(world, "blocked");
        const auto found =
            std::ranges::find(blocked, json::value{{"clientID", visit.id}, {"blockedID", visit.Part()}});
        if (found != blocked.end()) blocked.erase(found);
        return Json({{"success", true}});
    });
}
