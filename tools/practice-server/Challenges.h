#pragma once

#include <map>
#include <string>

class JsonBody;
class PlayerStates;
class World;

/// Friends who challenge each other to a battle. Once both agree, each has a ticket for it. Whom the computer
/// plays always agrees. Times are given from outside, in seconds.
class Challenges {
public:
    Challenges(World& world, PlayerStates& doings)
        : world(world)
        , doings(doings) {}

    void Send(const std::string& player, const JsonBody& options, double now);
    void Withdraw(const std::string& player);
    void Answer(const std::string& player, const JsonBody& options, double now);

    /// Does what is due, and tells when to come again.
    double Advance(double now);

private:
    struct Offer {
        std::string to;
        double until; // when the computer says yes, or nobody waits any longer
    };

    void Accept(const std::string& challenger, const std::string& player, const JsonBody& options,
                double now);
    void End(const std::string& player, const std::string& other);
    bool IsComputer(const std::string& player) const;
    double GetSeconds(const char* name) const;

    World& world;
    PlayerStates& doings;
    std::map<std::string, Offer> offers; // by challengers
};
