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

/// A player who goes into battles on a practice server. Frames go by as fast as the server answers, each as
/// long as it would be.
class OnlineTest : public StoreTest {
protected:
    struct Account {
        std::string id;
        std::string token;
    };

    void SetUp() override;
    void TearDown() override;

    static bool LiveUntil(const std::function<bool()>& condition);
    static BattleConnectorV2& Connector() { return *BattleConnectorV2::Instance(); }

    /// One of the players of accounts.json, by the last digits of the id.
    Account SignIn(const std::string& player = "0a11") const;
    Json Ask(const Account& who, const std::string& path, const Json& body = {}) const;
    /// All that the server knows of the latest battle.
    Json GetServerBattle() const { return Json::Parse(server.Ask("/practice/battle").body); }
    /// Its messages, once it is over.
    std::string DownloadBattle() const;

    std::string Address() const { return "ws" + server.Address().substr(4) + "/battle"; }
    void Connect(const Account& who);
    void TakeTicket(const Account& who, const std::string& mode) const;
    /// Takes a ticket and enters the battle, as matchmaking does: the first frame waits in the connector.
    void Enter(const Account& who, const std::string& mode);
    /// That frame and the header make the stage.
    static void PushStage(const BattleGameInfo& info);
    /// The answer to a request; others are thrown away.
    static std::shared_ptr<BattleJsonResponse> SendAndWait(const BattleRequestMessage& request);

    PracticeServer server;
};

/// Somebody who plays whatever he can, and remembers what he saw.
class Player {
public:
    explicit Player(BattleDataProcessor& battle, int team = 0);

    void Act();
    bool IsOver() const { return course.GetPhase() == BattleCourse::Phase::Over; }

    std::vector<std::string> Hand() const;

    BattleDataProcessor& battle;
    const int team;
    BattleCourse course{battle, team};
    std::vector<std::vector<std::string>> rounds; ///< The turns of each.

private:
    std::string asked; ///< The card that is about to leave his hand.
    bool isReady = false;
};

/// Everything that a turn shows.
std::string Describe(const TurnResult& turn);
/// The same of a whole battle that is over, round by round.
std::vector<std::vector<std::string>> Replay(const std::string& messages);
