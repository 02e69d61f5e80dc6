/*
 * Stores what each player is doing, as a state with data and a wish, in the player's entry in the
 * world, and pushes changes to that player's open /sse lines. Set ties this together: it stores
 * the new doing, marks the players to be kept and announces what Show makes of it.
 */
#include "Doings.h"

#include "Lines.h"
#include "World.h"

#include <boost/json.hpp>

#include <algorithm>
#include <ctime>

namespace {

// Returns a copy, empty if the member is missing or of another type, so lookups can be chained
// without checks.
json::object GetObject(const json::object& object, std::string_view name) {
    const json::value* member = object.if_contains(name);
    return member && member->is_object() ? member->get_object() : json::object();
}

std::string GetText(const json::object& object, std::string_view name) {
    const json::value* member = object.if_contains(name);
    return member && member->is_string() ? std::string(member->get_string()) : "";
}

} // namespace

const json::object& Doings::Get(const std::string& player) const {
    return world.Player(player).at("doing").as_object();
}

// The view points into the stored doing, so it mustn't be used after a Set that replaces it.
std::string_view Doings::GetState(const std::string& player) const {
    return Get(player).at("state").as_string();
}

std::string Doings::GetMode(const std::string& player) const {
    return GetText(GetObject(Get(player), "data"), "mode");
}

std::string Doings::GetFriend(const std::string& player) const {
    const json::object data = GetObject(Get(player), "data");
    // If the data has both members, "challengee" wins.
    return GetText(data, data.contains("challengee") ? "challengee" : "friendID");
}

json::object Doings::GetWish(const std::string& player) const {
    return GetObject(Get(player), "wish");
}

void Doings::Set(const std::string& player, std::string_view state, json::object data, json::object wish) {
    if (!world["players"].contains(player)) return;
    json::object doing{{"state", state}, {"data", std::move(data)}, {"wish", std::move(wish)}};
    // An unchanged doing is neither kept nor announced again.
    if (Get(player) == doing) return;
    world.Player(player).at("doing") = std::move(doing);
    world.Keep("players");
    // Has to follow the assignment, since Show reads the doing back from the world.
    Announce(player);
}

void Doings::Announce(const std::string& player) const {
    const std::string event = "event: state\ndata: " + json::serialize(Show(player)) + "\n\n";
    for (const auto& line : lines.Find("/sse")) {
        if (line->player == player) line->say(event);
    }
}

void Doings::MarkOnline(const std::string& player) {
    lastOnline[player] = std::time(nullptr);
}

json::object Doings::Show(const std::string& player) const {
    const auto seen = lastOnline.find(player);
    const bool isHere =
        world.Player(player).at("isComputer").as_bool() ||
        std::ranges::any_of(lines.Find("/sse"), [&](const auto& line) { return line->player == player; });
    // Players without a line show when they were last marked online, or 0 if they never were.
    const std::int64_t time = isHere ? std::time(nullptr) : seen == lastOnline.end() ? 0 : seen->second;
    json::object shown{{"playerID", player}, {"lastTimeOnline", time}, {"state", Get(player).at("state")}};
    if (GetState(player) == "idle") return shown;
    json::object data = GetObject(Get(player), "data");
    // Changes only the copy, so the connection never gets into the stored doing.
    data["connection"] = world["battles"].at("connection");
    shown["data"] = std::move(data);
    return shown;
}
