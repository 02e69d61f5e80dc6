#pragma once

#include "battle/Battle.h"

#include <boost/json/fwd.hpp>

#include <functional>
#include <string>

class PlayerStates;
class World;

namespace json = boost::json;

/// What a client can ask for on its battle link: the lowest byte of the request's id.
enum class BattleRequest {
    Authenticate = 1,
    LeaveQueue = 3,
    Watch = 4,
    StopWatching = 5,
    GetInfo = 6,
    GetCurrentRound = 7,
    GetMessages = 8,
    GetRound = 9,
    GetFirstMessage = 10,
    Surrender = 11,
    Ready = 12,
    Pick = 13,
    UndoOrCast = 14,
    Discard = 15,
    GoToNextScene = 16,
    Start = 18,
    SolveCaptcha = 19,
};

/// The way to those who play or watch. What is meant for somebody without a line is lost.
struct Post {
    std::function<bool(const std::string& player)> isConnected;
    std::function<void(const std::string& player, const std::string& text)> sendText;
    std::function<void(const std::string& player, const std::string& frame)> sendFrame;
};

/// Answers a request: with an error, or with what was asked for.
using Reply = std::function<void(std::string_view error, const json::object& data)>;
constexpr std::string_view noError;

/// A battle as its players live it: what they ask, what they are told, and when their time is up. Times are
/// given from outside, in seconds.
class Match {
public:
    Match(World& world, PlayerStates& doings, const Post& post,
          BattleRecord start); // the sides have to stand in the record

    void Begin(double now);
    void Resume(double now); // after the server was away
    void HandleRequest(const std::string& player, BattleRequest request, const json::object& data, double now,
                       const Reply& reply);
    void Advance(double now);
    double GetDueTime() const; // when Advance has something to do
    void PlayToTheEnd() {      // only where nobody is to be waited for
        while (!IsOver()) Advance(GetDueTime());
    }

    /// For a watcher whose line was away: the latest of the texts that watchers get.
    void ResendStatus(const std::string& watcher) const;

    /// Whether the player is a machine; his answer goes to the puzzle of that name.
    void AskForCaptcha(const std::string& player) const;
    static std::string GetPuzzleName(const std::string& player) { return "battle-" + player; }

    /// Forces what dice and patience would take long to bring; the README lists the commands.
    void Force(const json::object& command);

    /// Who can sign in isn't in a battle that the computer plays for him: he may do something else.
    bool HasPlayer(const std::string& player) const { return GetTeam(player) >= 0; }
    bool IsOver() const { return battle.IsOver(); }
    const BattleRecord& Record() const { return battle.record; }
    BattleRecord& Record() { return battle.record; }

private:
    int GetTeam(const std::string& player) const; // -1 for all others
    void SendCurrentRound(const std::string& player, double now, const Reply& reply) const;
    void GoToNextScene(const std::string& player, double now, const Reply& reply);
    void HandleInput(const std::string& player, BattleRequest request, const json::object& data, double now,
                     const Reply& reply);
    std::string_view ApplyInput(int team, BattleRequest request, const json::object& data);
    void BeginRound(double now);
    void SetDueTimes(double now);
    void AnnounceRound(double now);
    void PlayRoundIfReady(double now); // plays the round when it is time, and does what follows
    void Finish();
    void CountArtifactUses();

    void SendNewFrames();
    void SendToPlayers(const std::string& text) const;
    void SendToAll(const std::string& text) const;
    void ResendMissed(const std::string& player, double now) const;
    bool IsTerse() const; // as servers may be: they say once what clients have to know
    json::object Header() const;
    std::string RoundStartedText() const;
    std::string SecondsLeftText(double now) const;

    World& world;
    PlayerStates& doings;
    const Post& post;
    CardTable cards;
    Battle battle;
    std::size_t sentMessages; // messages
    bool losesNextFrame = false;
};
