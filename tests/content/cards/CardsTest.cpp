/*
 * Writes small card tables as JSON into a temporary resource folder and checks what the dictionary
 * and the registry make of them. The dictionary finds ability rows by card name, and the registry
 * builds battle cards from packed ids and remembers them by unique id. Tests without the fixture
 * cover the conversions of names and ids and the kinds of cards, which need no tables.
 */
#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Resources.h"
#include "engine/platform/Files.h"

#include <gmock/gmock.h>

#include <filesystem>

using testing::ElementsAre;

namespace {

/// Uses card tables that the tests write, some of them late.
class CardsTest : public testing::Test {
protected:
    CardsTest() {
        Resources::ClearFolders();
        Resources::AddFolder(folder);
        Locator<AbilityCardInfoDictionary>::Set(abilities);
        Locator<CardRegistry>::Set(std::make_shared<CardRegistry>());
    }
    ~CardsTest() override {
        Locator<CardRegistry>::Set(nullptr);
        Locator<AbilityCardInfoDictionary>::Set(nullptr);
        Resources::ClearFolders();
        std::filesystem::remove_all(folder);
    }

    void Write(const std::string& table, std::string_view rows) {
        std::filesystem::create_directories(folder + "/configs");
        Files::Write(folder + "/configs/" + table + ".json", rows);
    }

    // The process id keeps test runs at the same time out of each other's folder, which the
    // destructor deletes.
    const std::string folder = testing::TempDir() + "cards" + std::to_string(getpid());
    const std::shared_ptr<AbilityCardInfoDictionary> abilities =
        std::make_shared<AbilityCardInfoDictionary>();
    CardRegistry& Cards() { return *Locator<CardRegistry>::Instance(); }
};

std::string SpriteOf(int packedId) {
    return BattleCardInfo::SpriteNameFromPackedId(packedId);
}

} // namespace

TEST_F(CardsTest, SkipsInvalidRowsAndLoadsLateTables) {
    // A miss must not be remembered, as the table is written after this first lookup.
    EXPECT_EQ(abilities->GetCardInfo("beast-mouth-02"), nullptr);

    // A row that is no object and one with a text among its numbers are skipped. The attack given
    // as text still becomes 125, and of the tips just the one with a single @ is kept, split into
    // speed and Fast.
    Write("card-abilities", R"({
        "bad-row-01": 5,
        "bad-row-02": {"descParams": ["two"]},
        "beast-mouth-02": {"skillName": "Nibble", "defaultAttack": "125", "descParams": [2, 10],
                           "tips": ["speed@Fast", "nothing", "one@too@many"]},
        "slime-001": {"skillName": "Old"}
    })");
    const AbilityCardInfo* nibble = abilities->GetCardInfo("beast-mouth-02");
    ASSERT_TRUE(nibble);
    EXPECT_EQ(nibble->cardName, "Nibble");
    EXPECT_EQ(nibble->defaultAttack, 125);
    EXPECT_THAT(nibble->descParams, ElementsAre(2, 10));
    EXPECT_EQ(nibble->tips, (OrderedMap<std::string, std::string>{{"speed", "Fast"}}));

    // The late table replaces the row of slime-001 but leaves the object behind `nibble` where it
    // is.
    Write("card-abilities-slime", R"({"slime-001": {"skillName": "Wobble"}})");
    const auto all = abilities->GetAll();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0], nibble) << "pointers must stay valid";
    EXPECT_EQ(all[1]->cardName, "Wobble");
}

TEST(CardIdTest, RecognisesEvolvedCards) {
    using Cards = AbilityCardInfoDictionary;
    EXPECT_TRUE(Cards::IsVexoCard("a-b-"));
    EXPECT_FALSE(Cards::IsVexoCard("slime-001"));
    // An evolved card has 12 added to its number: 14 goes back to 02 and 112 to 100. 12 itself
    // stays, as do the name without a number and the slime.
    const std::pair<const char*, const char*> cards[] = {
        {"beast-mouth-14", "beast-mouth-02"}, {"beast-mouth-112", "beast-mouth-100"},
        {"beast-mouth-12", "beast-mouth-12"}, {"beast-mouth-x", "beast-mouth-x"},
        {"slime-014", "slime-014"},           {"", ""}};
    for (const auto& [card, plain] : cards) {
        EXPECT_EQ(Cards::NormalizeCard(card), plain);
        EXPECT_EQ(Cards::IsLv2Card(card), std::string_view(card) != plain) << card;
    }
}

TEST(CardIdTest, UnpacksServerCardIds) {
    // In these ids the low three bits, doubled, give the number: 0x4A has 2 there, so 04; 281, or
    // 0x119, has 1, so 02. 0x20000000 adds 12 for the evolved card. 0x10000000 makes a slime whose
    // number is the low byte, and it wins when both are set, as in -1. The fighter's index is the
    // hex digit above the low byte.
    EXPECT_EQ(SpriteOf(0x4A), "bug-horn-04");
    EXPECT_EQ(SpriteOf(0x2000004A), "bug-horn-16");
    EXPECT_EQ(SpriteOf(281), "plant-mouth-02");
    EXPECT_EQ(SpriteOf(0x1FF), "reptile-tail-14");
    EXPECT_EQ(SpriteOf(0x1000FFFF), "slime-255");
    EXPECT_EQ(SpriteOf(0x4A | 0x4FFFF000), "bug-horn-04") << "unused bits are ignored";
    EXPECT_EQ(SpriteOf(-1), "slime-255");
    EXPECT_EQ(BattleCardInfo::FighterIndexFromPackedId(0x1000FFFF), 15);
    EXPECT_EQ(BattleCardInfo::FighterIndexFromPackedId(281), 1);
}

TEST_F(CardsTest, RemembersBattleCardsUntilTheyAreCleared) {
    Write("card-abilities", R"({"plant-mouth-02": {"skillName": "Bite", "iconId": "heal"}})");
    Write("card-abilities-slime", "{}");
    const auto bite = Cards().RegisterCard(101, "281", "5");
    ASSERT_TRUE(bite);
    EXPECT_EQ(bite->vexoId, "101");
    EXPECT_EQ(bite->cardName, "Bite");
    EXPECT_EQ(bite->cardClass, CardClass::PlantAbility);
    EXPECT_EQ(bite->cardPart, CardPart::AbilityMouth);

    EXPECT_EQ(Cards().RegisterCard(102, "74", "5"), bite) << "the first registration counts";
    EXPECT_EQ(Cards().GetEncodedCardId("5"), "281");
    // A failed registration takes its unique id too: 6 stays without a card even for a valid
    // number. An empty card id takes nothing, so 7 can still be registered.
    EXPECT_EQ(Cards().RegisterCard(101, "no number", "6"), nullptr);
    EXPECT_EQ(Cards().RegisterCard(101, "281", "6"), nullptr);
    EXPECT_EQ(Cards().RegisterCard(101, "", "7"), nullptr);
    EXPECT_EQ(Cards().RegisterCard(101, std::to_string(0x10000007), "7")->cardClass, CardClass::NoneAbility);

    Cards().ClearBattleCards();
    EXPECT_EQ(Cards().GetByUniqueId("5"), nullptr);
    EXPECT_EQ(Cards().RegisterCard(102, "74", "5")->cardSprite, "bug-horn-04");
    EXPECT_EQ(Cards().GetEncodedCardId("5"), "74");
}

TEST_F(CardsTest, HasADefaultCardForEachAbility) {
    EXPECT_EQ(Cards().GetDefaultCard("bug-horn-04"), nullptr);
    Write("card-abilities", R"({"bug-horn-04": {"defaultEnergy": 1, "defaultAttack": 130}})");
    const auto card = Cards().GetDefaultCard("bug-horn-04");
    ASSERT_TRUE(card);
    EXPECT_EQ(card->uniqueId, "default-bug-horn-04");
    EXPECT_EQ(card->attackStats, 130);
    EXPECT_EQ(card->energy, 1);
    EXPECT_EQ(card->partValue, 4);
    EXPECT_EQ(card->fighterLevel, 1);
}

TEST(CardUtilsTest, RecognisesKindsOfCards) {
    const AbilityCardData plant("1", "101", "plant-back-02"), slime("2", "102", "slime-001");
    const ActionItemCardData potion("3", "101", "potion", 5);
    AbilityCardData unnamed("", "101", "plant-back-02");
    EXPECT_EQ(potion.cardSprite, "action-potion-05");
    EXPECT_EQ(potion.cardPart, CardPart::ItemPotion);

    // Cards of one class chain even if they belong to different creatures, while an item doesn't
    // chain even with itself.
    EXPECT_TRUE(plant.IsChainCard(AbilityCardData("4", "103", "plant-horn-04")));
    EXPECT_FALSE(plant.IsChainCard(slime));
    EXPECT_FALSE(potion.IsChainCard(potion));

    EXPECT_TRUE(CardUtils::IsDummyCard(nullptr));
    EXPECT_TRUE(CardUtils::IsDummyCard(&unnamed));
    EXPECT_FALSE(CardUtils::IsDummyCard(&potion));
    EXPECT_TRUE(CardUtils::IsAbilityCard(&slime));
    EXPECT_FALSE(CardUtils::IsAbilityCard(&potion));
    EXPECT_TRUE(CardUtils::IsActionItemCard(&potion));
}
