/*
 * Keeps what each player is doing in the player's record and reports it to event streams. Set
 * writes the record, marks the document for saving and then calls Push, which sends the result of
 * Describe. The getters read the same record, but the times of last contact are kept only in
 * memory.
 */
#include "PlayerStates.h"

#include "Connections.h"
#include "World.h"

#include <boost/json.hpp>

#include <algorithm>
#include <ctime>

namespace {

// Returns a copy, which is empty if the member is missing or isn't an object, so lookups can be
// chained without checks.
json::object GetObject(const json::object& object, std::string_view name) {
    const json::value* member = object.if_contains(name);
    return member && member->is_object() ? member->get_object() : json::object();
}

std::string GetText(const json::object& object, std::string_view name) {
    const json::value* member = object.if_contains(name);
    return member && member->is_string() ? std::string(member->get_string()) : "";
}

} // namespace

const json::object& PlayerStates::Get(const std::string& player) const {
    return world.Player(player).at("doing").as_object();
}

std::string_view PlayerStates::GetState(const std::string& player) const {
    return Get(player).at("state").as_string();
}

std::string PlayerStates::GetMode(const std::string& player) const {
    return GetText(GetObject(Get(player), "data"), "mode");
}

std::string PlayerStates::GetFriend(const std::string& player) const {
    const json::object data = GetObject(Get(player), "data");
    // A challenge takes precedence if the data has both members.
    return GetText(data, data.contains("challengee") ? "challengee" : "friendID");
}

json::object PlayerStates::GetTicketOptions(const std::string& player) const {
    return GetObject(Get(player), "wish");
}

void PlayerStates::Set(const std::string& player, std::string_view state, json::object data,
                       json::object options) {
    if (!world["players"].contains(player)) return;
    json::object doing{{"state", state}, {"data", std::move(data)}, {"wish", std::move(options)}};
    // Setting an equal state again neither saves nor sends anything.
    if (Get(player) == doing) return;
    // The record must change before the push, because Describe reads the state from there.
    world.Player(player).at("doing") = std::move(doing);
    world.Keep("players");
    Push(player);
}

void PlayerStates::Push(const std::string& player) const {
    // The blank line ends the event. Serialized JSON has no raw line breaks, so one data line is
    // enough.
    const std::string event = "event: state\ndata: " + json::serialize(Describe(player)) + "\n\n";
    // A player can have several streams open, and each gets the event.
    for (const auto& connection : connections.Find("/sse")) {
        if (connection->player == player) connection->sendText(event);
    }
}

void PlayerStates::MarkOnline(const std::string& player) {
    lastOnline[player] = std::time(nullptr);
}

json::object PlayerStates::Describe(const std::string& player) const {
    const auto isOwn = [&](const auto& connection) { return connection->player == player; };
    const bool isHere = world.Player(player).at("isComputer").as_bool() ||
                        std::ranges::any_of(connections.Find("/sse"), isOwn);
    const auto seen = lastOnline.find(player);
    // Stays 0 for a player who has no stream and wasn't marked online since this object was
    // created.
    std::int64_t time = 0;
    if (isHere) {
        time = std::time(nullptr);
    } else if (seen != lastOnline.end()) {
        time = seen->second;
    }
    json::object shown{{"playerID", player}, {"lastTimeOnline", time}, {"state", Get(player).at("state")}};
    if (GetState(player) == "idle") return shown;
    json::object data = GetObject(Get(player), "data");
    // Added to the copy on each call, so the saved data doesn't need to have it.
    data["connection"] = world["battles"].at("connection");
    shown["data"] = std::move(data);
    return shown;
}
