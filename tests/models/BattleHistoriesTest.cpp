/*
 * Reads a server's answer into battle histories and merges it with older, locally recorded
 * battles. The reading tests share one answer, in which a battle is put together from two team
 * entries, a gene list and artifact lists. The merging test fills an old history by hand and then
 * calls MergeOld on a freshly read one.
 */
#include "models/battle/BattlePvPHistoriesData.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

// The second battle lists team 1 before team 0, so the sides must come from "index" and not from
// the order in the list.
const char* answer = R"({"items": [
    {"uuid": "half", "team": [{"index": 0, "owner": "me"}]},
    {"uuid": "whole", "winner": "otto", "createdAt": "2021-05-01T10:00:00Z",
     "genesMap": [{"fighterID": 7, "genes512": "0x1"}],
     "team": [{"index": 1, "id": "t1", "owner": "otto", "fighterIDs": [7, 8],
               "gearInfoMaps": [{"fighterID": 7, "gearType": "speed", "gearLevel": 3}, {"fighterID": 8}]},
              {"index": 0, "id": "t0", "owner": "me", "usedArtifacts": ["bug"],
               "broughtArtifacts": [{"cursedType": "bug", "level": 2}]}]}]})";

TEST(BattleHistoriesTest, BattlesHaveBothTeams) {
    const auto histories = BattlePvPHistoriesData::FromJson(Json::Parse(answer));
    ASSERT_TRUE(histories && histories->battles.size() == 1) << "a battle with only one team is left out";
    const PvPHistoryData& battle = *histories->battles.front();
    EXPECT_EQ(battle.firstClientId + battle.secondClientId, "meotto");
    EXPECT_EQ(battle.GetOpponentId("me"), "otto");
    EXPECT_EQ(battle.GetOpponentId("ME"), "otto") << "some servers write ids with capitals";
    // The winner is given as the owner "otto" and becomes 1, the index of his team.
    EXPECT_EQ(battle.winner, 1);
    // The name joins the artifact's type with its level from broughtArtifacts, here "bug" and 2.
    EXPECT_EQ(battle.firstTeamartifactSpriteName, "bug_lv2");
    EXPECT_TRUE(battle.firstTeamIsUsedArtifact);
    ASSERT_EQ(battle.fighters.size(), 2);
    EXPECT_EQ(battle.fighters[0].gearType, 2);
    EXPECT_EQ(battle.fighters[0].gearLevel, 3);
    EXPECT_EQ(battle.fighters[0].customGenes, "0x1");
    // genesMap has no entry for fighter 8, so its genes stay empty while the fighter itself is
    // kept.
    EXPECT_EQ(battle.fighters[1].customGenes, "");
}

TEST(BattleHistoriesTest, HistoriesMayBeEmpty) {
    for (const char* empty : {R"({"items": []})", R"({"items": null})", R"({"pagination": {}})"}) {
        const auto histories = BattlePvPHistoriesData::FromJson(Json::Parse(empty));
        EXPECT_TRUE(histories && histories->battles.empty()) << empty;
    }
    EXPECT_FALSE(BattlePvPHistoriesData::FromJson({}));
}

TEST(BattleHistoriesTest, LocalBattlesAreKept) {
    BattlePvPHistoriesData old;
    for (int i = 0; i < 120; ++i) {
        BattleGameInfo info;
        info.uuid = i == 0 ? "whole" : std::to_string(i);
        auto battle = std::make_shared<PvPHistoryData>(PvPHistoryData::FromLocal(info, 0));
        // Battle 0 has the uuid of a battle in the answer and battle 1 isn't local. That leaves 2
        // to 119 as new local battles, with 119 the latest.
        battle->isLocal = i != 1;
        battle->createdAt += i;
        old.battles.push_back(battle);
    }
    const auto histories = BattlePvPHistoriesData::FromJson(Json::Parse(answer));
    histories->MergeOld(old);
    // 118 local battles and one from the server would make 119, but the merged list ends at 100,
    // newest first.
    EXPECT_EQ(histories->battles.size(), 100);
    EXPECT_EQ(histories->battles.front()->uuid, "119");
    old.battles.resize(3);
    const auto few = BattlePvPHistoriesData::FromJson(Json::Parse(answer));
    few->MergeOld(old);
    EXPECT_EQ(few->battles.size(), 2) << "only local battles that the server doesn't list yet are kept";
    // If both sides know a battle, the server's entry wins.
    EXPECT_FALSE(few->GetBattleHistotyState("whole")->isLocal);
}

} // namespace
