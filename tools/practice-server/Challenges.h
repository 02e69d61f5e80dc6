#pragma once

#include <map>
#include <string>

class JsonBody;
class PlayerStates;
class World;

/// Challenges between friends. If both agree, each gets a ticket for the battle. Computer players always
/// accept. The caller passes the time in seconds.
class Challenges {
public:
    Challenges(World& world, PlayerStates& playerStates)
        : world(world)
        , playerStates(playerStates) {}

    void Send(const std::string& player, const JsonBody& options, double now);
    void Withdraw(const std::string& player);
    void Answer(const std::string& player, const JsonBody& options, double now);

    /// Handles the challenges that are due. Returns when to call it again.
    double Advance(double now);

private:
    struct Offer {
        std::string to;
        double until; // when the computer accepts, or the challenge expires
    };

    void Accept(const std::string& challenger, const std::string& player, const JsonBody& options,
                double now);
    void End(const std::string& player, const std::string& other);
    bool IsComputer(const std::string& player) const;
    double GetSeconds(const char* name) const;

    World& world;
    PlayerStates& playerStates;
    std::map<std::string, Offer> offers; // by challenger
};
