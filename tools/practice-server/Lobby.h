#pragma once

#include "Match.h"

#include <map>
#include <memory>

/// Who waits for a battle, who is in one and who watches. It brings players together and keeps what they
/// played. Times are given from outside, in seconds.
class Lobby {
public:
    Lobby(World& world, Post post);

    /// A ticket allows to play once: against another player, or the chimeras of a stage. The wish names the
    /// team, and an artifact or none.
    void GiveTicket(const std::string& player, const json::object& wish, std::optional<int> stage);
    void TakeTicketBack(const std::string& player);

    /// What a player is doing, as the player and all friends are told.
    json::object GetState(const std::string& player) const;
    void MarkOnline(const std::string& player);

    /// A line of this player has just been opened.
    void Greet(const std::string& player, double now);
    void Hear(const std::string& player, BattleRequest request, const json::object& data, double now,
              const Reply& reply);

    /// Does what is due, and tells when to come again.
    double Advance(double now);

    /// All that were played since the start, the latest last.
    const std::vector<std::shared_ptr<Match>>& Matches() const { return matches; }

private:
    struct Ticket {
        Side side;
        std::optional<int> stage;
    };

    /// What the lobby knows of a player.
    struct Guest {
        std::optional<Ticket> ticket;
        double waitsUntil = Clock::never; // for another player; then the computer plays
        double remindAt = Clock::never;
        std::shared_ptr<Match> match; // also when it is over, until the next ticket
        std::shared_ptr<Match> watched;
    };

    void Start(const std::string& player, double now);
    void Begin(const std::vector<std::string>& players, double now);
    std::string_view Watch(const std::string& watcher, const std::string& player);
    void StopWatching(const std::string& watcher);

    World& world;
    Post post;
    std::map<std::string, Guest> guests;
    std::map<std::string, std::int64_t> lastOnline; // by players, in Unix seconds
    std::vector<std::shared_ptr<Match>> matches;
};
