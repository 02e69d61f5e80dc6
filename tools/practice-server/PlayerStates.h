#pragma once

#include <boost/json.hpp>

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

class Connections;
class World;

namespace json = boost::json;

/// What each player is doing: waiting for a battle, playing, watching. It stands in his record, as "doing": a
/// "state", its "data" as clients know them, and the "wish" with which he asked for it.
class PlayerStates {
public:
    PlayerStates(World& world, const Connections& connections)
        : world(world)
        , connections(connections) {}

    std::string_view GetState(const std::string& player) const;
    std::string GetMode(const std::string& player) const;   // of his battle or ticket; empty without one
    std::string GetFriend(const std::string& player) const; // whom he challenges, watches or is challenged by
    json::object GetTicketOptions(const std::string& player) const;

    /// His own event streams hear of it. Who isn't of this world, like chimeras, does nothing.
    void Set(const std::string& player, std::string_view state, json::object data = {},
             json::object options = {});
    void Push(const std::string& player) const;
    void MarkOnline(const std::string& player);

    /// As the player and all friends are told, with the present address of the battle server.
    json::object Describe(const std::string& player) const;

private:
    const json::object& Get(const std::string& player) const;

    World& world;
    const Connections& connections;
    std::map<std::string, std::int64_t> lastOnline; // in Unix seconds
};
