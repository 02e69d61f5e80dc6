#pragma once

#include "battle/Battle.h"

#include <boost/json/fwd.hpp>

#include <functional>
#include <string>

class PlayerStates;
class World;

namespace json = boost::json;

/// The requests that clients send over the battle link. The value is the lowest byte of the request's id.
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

/// Sends messages to players and watchers. Messages to disconnected players are lost.
struct Post {
    std::function<bool(const std::string& player)> isConnected;
    std::function<void(const std::string& player, const std::string& text)> sendText;
    std::function<void(const std::string& player, const std::string& frame)> sendFrame;
};

/// Responds to a request, with either an error or data.
using Reply = std::function<void(std::string_view error, const json::object& data)>;
constexpr std::string_view noError;

/// Runs a battle: handles requests, sends messages to players and watchers, and limits the time of each
/// round. The caller passes the time in seconds.
class Match {
public:
    Match(World& world, PlayerStates& playerStates, const Post& post,
          BattleRecord start); // must contain the sides

    void Begin(double now);
    void Resume(double now); // after a restart of the server
    void HandleRequest(const std::string& player, BattleRequest request, const json::object& data, double now,
                       const Reply& reply);
    void Advance(double now);
    double GetDueTime() const; // when to call Advance next
    void PlayToTheEnd() {      // only if the computer plays both sides
        while (!IsOver()) Advance(GetDueTime());
    }

    /// Repeats the latest status messages to a watcher who was disconnected.
    void ResendStatus(const std::string& watcher) const;

    /// Asks the player to solve a captcha. The answer is checked against the puzzle named by GetPuzzleName.
    void AskForCaptcha(const std::string& player) const;
    static std::string GetPuzzleName(const std::string& player) { return "battle-" + player; }

    /// Forces an event that would otherwise take luck or time. The README lists the commands.
    void Force(const json::object& command);

    /// Returns whether the player takes part. False if the computer plays for a player who has an account,
    /// since that player may be doing something else.
    bool HasPlayer(const std::string& player) const { return GetTeam(player) >= 0; }
    bool IsOver() const { return battle.IsOver(); }
    const BattleRecord& Record() const { return battle.record; }
    BattleRecord& Record() { return battle.record; }

private:
    int GetTeam(const std::string& player) const; // -1 if the player isn't in the battle
    void SendCurrentRound(const std::string& player, double now, const Reply& reply) const;
    void GoToNextScene(const std::string& player, double now, const Reply& reply);
    void HandleInput(const std::string& player, BattleRequest request, const json::object& data, double now,
                     const Reply& reply);
    std::string_view ApplyInput(int team, BattleRequest request, const json::object& data);
    void BeginRound(double now);
    void SetDueTimes(double now);
    void AnnounceRound(double now);
    void PlayRoundIfReady(double now); // also starts the next round, or finishes the battle
    void Finish();
    void CountArtifactUses();

    void SendNewFrames();
    void SendToPlayers(const std::string& text) const;
    void SendToAll(const std::string& text) const;
    void ResendMissed(const std::string& player, double now) const;
    bool IsTerse() const; // whether the server never repeats information
    json::object Header() const;
    std::string RoundStartedText() const;
    std::string SecondsLeftText(double now) const;

    World& world;
    PlayerStates& playerStates;
    const Post& post;
    CardTable cards;
    Battle battle;
    std::size_t sentMessages; // how many messages of the log were sent
    bool losesNextFrame = false;
};
