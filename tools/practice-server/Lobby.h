#pragma once

#include "Match.h"

#include <map>
#include <memory>

class Doings;
class Puzzles;

/// Who waits for a battle, who is in one and who watches. It brings players together. Times are given from
/// outside, in seconds.
class Lobby {
public:
    Lobby(World& world, Doings& doings, Puzzles& puzzles, Post post);

    /// A ticket allows to play once, in the way that the mode says (Tickets.h).
    void GiveTicket(const std::string& player, std::string_view mode, const json::object& wish);
    void TakeTicketBack(const std::string& player);

    /// A line of this player has just been opened.
    void Greet(const std::string& player, double now);
    void Hear(const std::string& player, BattleRequest request, const json::object& data, double now,
              const Reply& reply);

    /// Does what is due, and tells when to come again.
    double Advance(double now);

    /// Lets two whom the computer plays fight each other, or one of them this player, for whom it plays, too.
    Match& StartDuel(double now, const std::string& player = {});

    /// Running battles outlive the server; this lets them go on.
    void Resume(double now);
    void Clear();

    /// The latest battle that the player plays or played; any when none is named. Refuses when there is none.
    Match& Find(const std::string& player = {}) const;

private:
    /// What the lobby knows of a player.
    struct Guest {
        std::optional<Side> side; // that waits for another one
        std::vector<Side> scenes; // or for these
        double computerAt = Clock::never;
        double remindAt = Clock::never;
        std::shared_ptr<Match> match; // also when it is over, until the next ticket
        std::shared_ptr<Match> watched;
    };

    std::string_view Enter(const std::string& player, const json::object& data);
    void Seek(const std::string& player, double now);
    std::string GetOpponent(const std::string& player) const;
    bool IsWaiting(const std::string& player) const;
    void TryBegin(const std::vector<std::string>& players, double now);
    void Begin(const std::vector<std::string>& players, double now);
    Match& Begin(BattleRecord record, double now);
    int FindStrength(const BattleRecord& record) const;
    Side MakeOpponent(const std::string& player, Dice& dice) const;
    std::string ChooseComputer(const std::string& player, Dice& dice) const;
    std::vector<std::string> FindComputers() const;
    std::string_view Watch(const std::string& watcher, const std::string& player);
    void StopWatching(const std::string& watcher);
    void Keep();
    bool HasEnded(const BattleRecord& record) const;

    World& world;
    Doings& doings;
    Puzzles& puzzles;
    Post post;
    std::map<std::string, Guest> guests;
    std::vector<std::shared_ptr<Match>> matches; // the latest last
    std::size_t kept = 0;                        // messages of running battles
};
