/*
 * Reads creature data from JSON answers and checks the lookups built on it: genes and equipment,
 * experience, search results and page cursors. Newer data takes over what is missing from older
 * data through MergeOld. Two tests touch state that outlives them, the status registry and the
 * clock, and leave the registry empty and the clock on device time.
 */
#include "engine/core/Clock.h"
#include "engine/data/JsonRecord.h"
#include "models/creatures/CreatureStatusRegistry.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/ItemListState.h"
#include "models/creatures/QueryVexosResponse.h"
#include "models/creatures/VexoGxpListData.h"

#include <gtest/gtest.h>

namespace {

TEST(CreaturesTest, GenesAreReadUpToTheFirstGap) {
    // A null entry such as "vexo1" is skipped, but the missing "vexo3" ends the reading, so
    // "vexo4" is not found. Ids may be texts or numbers.
    const auto genes = GenesData::FromGraphQLCustomVexos(Json::Parse(R"({"data": {
        "vexo0": {"id": "7", "newGenes": "0xA", "hasMysticSuit": true,
                  "equipment": [{"attributes": {"key": "hat"}}, {"attributes": {"key": "scarf"}}]},
        "vexo1": null,
        "vexo2": {"id": 8, "newGenes": "0xB", "equipment": []},
        "vexo4": {"id": 9, "newGenes": "0xC"}}})"));
    EXPECT_EQ(genes->vexos, (OrderedMap<int, std::string>{{7, "0xA"}, {8, "0xB"}}));
    EXPECT_EQ(genes->GetVexoEquipments("7")->equipments, (std::vector<std::string>{"hat", "scarf"}));
    EXPECT_FALSE(genes->GetVexoEquipments(8)->hasMysticSuit);
    EXPECT_EQ(genes->GetVexoGenes("8"), "0xB");
    EXPECT_EQ(genes->GetVexoGenes("abc"), "");

    const auto one =
        GenesData::FromGraphQLSingleVexo(Json::Parse(R"({"data": {"vexo": {"id": 8, "newGenes": "0xD"}}})"));
    one->MergeOld(*genes);
    // Creature 8 keeps its new genes "0xD" and its place in front; 7 is added from the older data.
    EXPECT_EQ(one->vexos, (OrderedMap<int, std::string>{{8, "0xD"}, {7, "0xA"}}));
    EXPECT_TRUE(one->GetVexoEquipments(7)->hasMysticSuit);

    for (const char* text : {"", "[]", R"({"data": null})", R"({"errors": []})"}) {
        EXPECT_FALSE(GenesData::FromGraphQLCustomVexos(Json::Parse(text))) << text;
        EXPECT_FALSE(GenesData::FromGraphQLSingleVexo(Json::Parse(text))) << text;
    }
}

TEST(CreaturesTest, FightersAreRememberedForOneMoreBattle) {
    using namespace CreatureStatusRegistry;
    using Ids = std::vector<std::string>;
    const auto enterBattle = [](const Ids& fighters) {
        // The order matters: Locked must move to SecondChance after the old SecondChance entries
        // became Normal, or one call would take a creature through both steps. ClearStatuses then
        // drops the Normal ones.
        ReplaceStatus(CreatureStatus::SecondChance, CreatureStatus::Normal);
        ReplaceStatus(CreatureStatus::Locked, CreatureStatus::SecondChance);
        SetStatuses(fighters, CreatureStatus::Locked);
        ClearStatuses();
        return GetCreatureIds();
    };
    SetStatus("a", CreatureStatus::Locked);
    SetStatus("old", CreatureStatus::Normal);
    EXPECT_EQ(enterBattle({"b", "c"}), (Ids{"a", "b", "c"}));
    // "a" was Locked, became SecondChance in the first battle and Normal in this one, so it is
    // gone. "b" and "c" are locked again.
    EXPECT_EQ(enterBattle({"b", "c"}), (Ids{"b", "c"}));
    // "b" and "c" didn't fight this time, but their second chance keeps them for one more call.
    EXPECT_EQ(enterBattle({}), (Ids{"b", "c"}));
    EXPECT_EQ(enterBattle({}), Ids());
}

TEST(CreaturesTest, ExperienceIsOutdatedAfterAMinute) {
    // The clock has to be under control before the list is read, because the age of an entry is
    // measured from then.
    Clock::UseTestTime();
    const auto list =
        VexoGxpListData::FromJson(Json::Parse(R"({"vexo_xp_list": [{"vexo_id": 7, "xp": 3}]})"));
    const VexoGxpData& entry = *list->GetByVexoId(7);
    EXPECT_EQ(entry.xp, 3);
    Clock::AddTestTime(60);
    // Exactly 60 seconds is still fresh; 61 is not.
    EXPECT_FALSE(entry.IsOutdated());
    Clock::AddTestTime(1);
    EXPECT_TRUE(entry.IsOutdated());
    Clock::UseDeviceTime();

    EXPECT_EQ(VexoGxpListData::FromJson(Json::Parse(R"({"vexo_xp_list": []})"))->entries.Count(), 0);
    for (const char* text : {"", "{}", R"({"vexo_xp_list": 1})"}) {
        EXPECT_FALSE(VexoGxpListData::FromJson(Json::Parse(text))) << text;
    }
}

TEST(CreaturesTest, PaginationIsReadFromEitherKey) {
    const auto page = [](const char* text) { return JsonRecord::Read<ItemListState>(text)->GetPagination(); };
    EXPECT_FALSE(page(R"({"items": []})"));
    EXPECT_TRUE(page(R"({"metadata": {"hasNext": true}})")->hasNext);
    // If both keys are present, "pagination" wins over "metadata".
    EXPECT_EQ(page(R"({"metadata": {"offset": 1}, "pagination": {"offset": 2}})")->offset, 2);
    for (const auto& [cursor, hasPrevious] :
         {std::pair(Pagination{0, 20}, false), {Pagination{20, 20}, true}, {Pagination{40, 0}, false}}) {
        EXPECT_EQ(cursor.HasPrevious(), hasPrevious) << cursor.offset;
    }
}

TEST(CreaturesTest, SearchResultsAreRead) {
    const auto found = QueryVexosResponse::FromJson(
        Json::Parse(R"({"totalVexos": "2", "vexos": [{"id": 7, "class": "bird", "partIds": [4, -1]}]})"));
    // The total is sent as a text and counts more creatures than the answer lists.
    EXPECT_EQ(found->totalVexos, 2);
    const VexoData& vexo = found->vexos.at(0);
    EXPECT_EQ(vexo.characterClass, CharacterClass::bird);
    EXPECT_EQ(vexo.GetPartIdAt(0), 4);
    // Indexes past the end or below zero give -1 instead of failing.
    EXPECT_EQ(vexo.GetPartIdAt(2), -1);
    EXPECT_EQ(vexo.GetPartIdAt(-1), -1);
    EXPECT_FALSE(QueryVexosResponse::FromJson(Json::Parse("x")));
}

} // namespace
