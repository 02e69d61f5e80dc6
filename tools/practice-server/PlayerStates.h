#pragma once

#include <boost/json.hpp>

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

class Connections;
class World;

namespace json = boost::json;

/// What each player is doing: waiting for a battle, playing or watching. It's saved in the player's record as
/// "doing". There, "state" and "data" are what clients get, and "wish" has the ticket's options.
class PlayerStates {
public:
    PlayerStates(World& world, const Connections& connections)
        : world(world)
        , connections(connections) {}

    std::string_view GetState(const std::string& player) const;
    std::string GetMode(const std::string& player) const;   // of the battle or ticket; empty if there is none
    std::string GetFriend(const std::string& player) const; // of a challenge, or the player being watched
    json::object GetTicketOptions(const std::string& player) const;

    /// Changes the state and sends it to the player's event streams. Does nothing for opponents that aren't
    /// players, such as chimeras.
    void Set(const std::string& player, std::string_view state, json::object data = {},
             json::object options = {});
    void Push(const std::string& player) const;
    void MarkOnline(const std::string& player);

    /// Returns the state as the player and friends get it, with the battle server's current address.
    json::object Describe(const std::string& player) const;

private:
    const json::object& Get(const std::string& player) const;

    World& world;
    const Connections& connections;
    std::map<std::string, std::int64_t> lastOnline; // in Unix seconds
};
