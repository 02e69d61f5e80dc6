/*
 * Checks how a battle is entered from the first binary frame of the battle connection. The test
 * builds state frames, has the practice server send them, and waits until the connector holds one
 * before it calls TryEnter. A full state creates the PvP stage, while other frames yield a result
 * that says why there is none. The connector is a singleton, so each attempt sees what the
 * previous one left in it.
 */
#include "matchmaking/BattleEntry.h"

#include "../battle/net/StateWriter.h"
#include "../store/PracticeStoreTest.h"

#include "battle/net/BattleConnectorV2.h"
#include "battle/net/CardBattleStage.h"
#include "models/LocalPlayerProfile.h"

#include <gmock/gmock.h>

namespace {

using BattleEntry::Result;
using namespace StateWriter;

/// The test decides which frames the battle server sends.
class BattleEntryTest : public PracticeStoreTest {
protected:
    void SetUp() override { Connect(); }

    void Connect() {
        const auto login = State().GetLoginData();
        Connector().Initialize("ws" + server.Address().substr(4) + "/battle", login->userId,
                               login->gameToken);
        ASSERT_TRUE(RunUntil([] { return Connector().IsAuthorized(); }));
    }
    static BattleConnectorV2& Connector() { return *BattleConnectorV2::Instance(); }

    void SendState(const std::string& operations) {
        // The operations follow eight leading bytes as decimal numbers in a JSON array. The loop
        // reads unsigned chars, so the byte 0xFF becomes 255 and not -1.
        std::string bytes = "0,0,0,0,0,0,0,1";
        for (const unsigned char byte : operations) bytes += "," + std::to_string(byte);
        server.Command("say", R"({"path": "/battle", "bytes": [)" + bytes + "]}");
        ASSERT_TRUE(RunUntil([] { return Connector().PeekBinary(); }));
    }
    static std::string CreateBattle(int fighter, int other) {
        const auto team = [](int id) { return Node({{0, List({Node({{0, Number(id)}})})}}); };
        return Whole({{0, team(fighter)}, {1, team(other)}});
    }
    static Result Enter() { return BattleEntry::TryEnter({.uuid = "b1"}); }
    static auto GetStage() { return LocalPlayerProfile::Instance()->GetCardBattleStage<PvPBattleStage>(); }
};

TEST_F(BattleEntryTest, EntersOnlyWithAFullState) {
    EXPECT_EQ(Enter(), Result::Waiting);
    SendState(Replace({}, 5, Number(1)));
    EXPECT_EQ(Enter(), Result::MissedStart);
    // The partial state was consumed by the attempt above, so nothing is left to read.
    EXPECT_EQ(Enter(), Result::Waiting);
    SendState(CreateBattle(7, 8));
    EXPECT_EQ(Enter(), Result::Entered);
    ASSERT_TRUE(GetStage());
    EXPECT_EQ(GetStage()->battleGameInfo->uuid, "b1");
    EXPECT_EQ(GetStage()->fighters[1].id, "8");
    EXPECT_TRUE(Connector().PeekBinary()) << "the battle's processor has to read it too";
}

TEST_F(BattleEntryTest, LeavesInvalidBattles) {
    // The first battle has the fighter ID 7 in both teams, and the second is cut off after nine
    // bytes.
    for (const std::string& broken : {CreateBattle(7, 7), CreateBattle(7, 8).substr(0, 9)}) {
        SendState(broken);
        EXPECT_EQ(Enter(), Result::Invalid);
        EXPECT_EQ(Enter(), Result::Waiting);
        EXPECT_FALSE(GetStage());
        ASSERT_TRUE(RunUntil([] { return Connector().IsTerminated(); }));
        // Refusing a battle terminates the connection, so the next case needs a new one.
        Connect();
    }
}

} // namespace
