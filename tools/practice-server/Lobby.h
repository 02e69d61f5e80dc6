#pragma once

#include "Match.h"

#include <map>
#include <memory>

class PlayerStates;
class Puzzles;

/// Finds opponents for waiting players, and runs their battles. The caller passes the time in seconds.
class Lobby {
public:
    Lobby(World& world, PlayerStates& playerStates, Puzzles& puzzles, Post post);

    /// A ticket allows one battle in the given mode (see Tickets.h).
    void GiveTicket(const std::string& player, std::string_view mode, const json::object& options);
    void CancelTicket(const std::string& player);

    /// Must be called when the player has opened a battle link.
    void OnConnected(const std::string& player, double now);
    void HandleRequest(const std::string& player, BattleRequest request, const json::object& data, double now,
                       const Reply& reply);

    /// Handles everything that is due. Returns when to call it again.
    double Advance(double now);

    /// Starts a battle between two computer players or, if `player` is given, between this one and a computer
    /// player. The computer plays both sides.
    Match& StartDuel(double now, const std::string& player = {});

    /// Resumes the battles that were running when the server stopped.
    void Resume(double now);
    void Clear();

    /// Returns the player's latest battle, running or over; without a player, the latest of all. Throws if
    /// there is none.
    Match& Find(const std::string& player = {}) const;

private:
    /// The lobby's record of a player.
    struct Guest {
        std::optional<Side> side; // set while the player waits for an opponent
        std::vector<Side> scenes; // in a stage, tower or sandbox: the computer's side in each scene
        double computerJoinsAt = DueTimes::never;
        double resendAt = DueTimes::never;
        std::shared_ptr<Match> match; // the current or last battle, until the next ticket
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
    void SaveBattles();
    bool HasEnded(const BattleRecord& record) const;

    World& world;
    PlayerStates& playerStates;
    Puzzles& puzzles;
    Post post;
    std::map<std::string, Guest> guests;
    std::vector<std::shared_ptr<Match>> matches; // latest last
    std::size_t savedMessages = 0;               // number of messages when battles were last saved
};
