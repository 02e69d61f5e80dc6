#pragma once

#include "Match.h"

#include <map>
#include <memory>

class PlayerStates;
class Puzzles;

/// Who waits for a battle, who is in one and who watches. It brings players together. Times are given from
/// outside, in seconds.
class Lobby {
public:
    Lobby(World& world, PlayerStates& doings, Puzzles& puzzles, Post post);

    /// A ticket allows to play once, in the way that the mode says (Tickets.h).
    void GiveTicket(const std::string& player, std::string_view mode, const json::object& options);
    void TakeTicketBack(const std::string& player);

    /// A line of this player has just been opened.
    void OnConnected(const std::string& player, double now);
    void HandleRequest(const std::string& player, BattleRequest request, const json::object& data, double now,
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
        double computerJoinsAt = DueTimes::never;
        double resendAt = DueTimes::never;
        std::shared_ptr<Match> match; // also when it is over, until the next ticket
        std::shared_ptr<Match> watchedMatch;
    };

    void Start(const std::string& player, const json::object& data, double now, const Reply& reply);
    void LeaveQueue(const std::string& player, const Reply& reply);
    void SolveCaptcha(const std::string& player, const json::object& data, const Reply& reply);
    void PassToMatch(const std::string& player, BattleRequest request, const json::object& data, double now,
                     const Reply& reply);
    std::shared_ptr<Match> GetMatch(const std::string& player) const;
    std::string_view UseTicket(const std::string& player, const json::object& data);
    void FindOpponent(const std::string& player, double now);
    bool CanMeet(const std::string& player, const std::string& other) const;
    std::string GetRequiredOpponent(const std::string& player) const;
    bool IsWaiting(const std::string& player) const;
    void TryBegin(const std::vector<std::string>& players, double now);
    void Begin(const std::vector<std::string>& players, double now);
    Match& Begin(BattleRecord record, double now);
    int GetComputerStrength(const BattleRecord& record) const;
    Side MakeComputerSide(const std::string& player, Dice& dice) const;
    std::string ChooseComputerPlayer(const std::string& player, Dice& dice) const;
    std::vector<std::string> FindComputerPlayers() const;
    std::string_view Watch(const std::string& watcher, const std::string& player);
    void StopWatching(const std::string& watcher);
    void Keep();
    bool HasEnded(const BattleRecord& record) const;

    World& world;
    PlayerStates& doings;
    Puzzles& puzzles;
    Post post;
    std::map<std::string, Guest> guests;
    std::vector<std::shared_ptr<Match>> matches; // the latest last
    std::size_t savedMessages = 0;               // messages of running battles
};
