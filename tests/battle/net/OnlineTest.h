#pragma once

#include "../../store/StoreTest.h"

#include "BattleCourse.h"
#include "PracticeServer.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/LiveBattleDataProcessor.h"
#include "engine/data/Json.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

/// A client that enters battles on a practice server. Its frames run as fast as the server answers, but each
/// advances the game's clock by a normal frame's length.
class OnlineTest : public StoreTest {
protected:
    struct Account {
        std::string id;
        std::string token;
    };

    void SetUp() override;
    void TearDown() override;

    static bool RunFramesUntil(const std::function<bool()>& condition);
    static BattleConnectorV2& Connector() { return *BattleConnectorV2::Instance(); }

    /// `player` is the end of a player id in accounts.json.
    Account SignIn(const std::string& player = "0a11") const;
    Json Ask(const Account& who, const std::string& path, const Json& body = {}) const;
    /// Returns everything that the server knows about the latest battle.
    Json GetServerBattle() const { return Json::Parse(server.Ask("/practice/battle").body); }
    /// Returns the recording of the latest battle, which has to be over.
    std::string DownloadBattle() const;

    std::string Address() const { return "ws" + server.Address().substr(4) + "/battle"; }
    void Connect(const Account& who);
    void TakeTicket(const Account& who, const std::string& mode) const;
    /// Takes a ticket and enters the battle, like matchmaking. The first frame stays in the connector.
    void Enter(const Account& who, const std::string& mode);
    /// Creates the game stage from `info` and the first frame, which Enter has left in the connector.
    static void PushStage(const BattleGameInfo& info);
    /// Sends a request and returns the response. Drops all messages that arrive before the response.
    static std::shared_ptr<BattleJsonResponse> SendAndWait(const BattleRequestMessage& request);

    PracticeServer server;
};

/// Plays any card that is allowed, and records all turns.
class Player {
public:
    explicit Player(BattleDataProcessor& battle, int team = 0);

    void Act();
    bool IsOver() const { return course.GetPhase() == BattleCourse::Phase::Over; }

    std::vector<std::string> Hand() const;

    BattleDataProcessor& battle;
    const int team;
    BattleCourse course{battle, team};
    std::vector<std::vector<std::string>> rounds; ///< The turns of each round

private:
    std::string asked; ///< The card that was submitted last
    bool isReady = false;
};

/// Lists everything that a turn shows.
std::string Describe(const TurnResult& turn);
/// Replays a finished battle, and returns the turns of each round.
std::vector<std::vector<std::string>> Replay(const std::string& messages);
