/*
 * Feeds JSON answers through store actions and checks which fields of the economy slices change:
 * balances, artifacts, battle passes, letters and the chest booster. A test usually gives a slice
 * known content with a list request, then reduces an action whose answer is partial, malformed or
 * late. Results are read from State() again after a step, because reducing an answer can put a new
 * object in place of the old one. The steps of a test build on each other.
 */
#include "AnsweredStoreTest.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/MailsData.h"
#include "models/economy/QuestsData.h"
#include "models/economy/ShopData.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/slices/MailsStateReducer.h"

using namespace StoreActions;

namespace {

class EconomySlicesTest : public AnsweredStoreTest {
protected:
    // Writes the amount before the id, in the order of the entries, and ends with a space: 100
    // gold and 5 gem give "100 gold 5 gem ".
    static std::string Balances() {
        std::string text;
        for (const auto& [id, amount] : State().GetCurrencies()->entries)
            text += fmt::format("{} {} ", amount, id);
        return text;
    }
};

TEST_F(EconomySlicesTest, AnyAnswerCanUpdateBalances) {
    // Starting from 100 gold and 5 gem, a currency reward sets the balance (150, not 250), and an
    // amount may be text. If both lists are present, the currencies count and the reward of 1 gold
    // doesn't. Rewards of another type or without one, entries without an id or amount, and an
    // answer that is a bare list change nothing.
    const struct {
        const char* answer;
        const char* balances;
    } cases[] = {
        {R"({"rewards": [{"itemType": "currency", "itemID": "gold", "amount": 150}]})", "150 gold 5 gem "},
        {R"({"currencies": [{"id": "gold", "amount": "150"}]})", "150 gold 5 gem "},
        {R"({"currencies": [{"id": "gem", "amount": 7}], "rewards": [{"itemType": "currency", "itemID": "gold", "amount": 1}]})",
         "100 gold 7 gem "},
        {R"({"rewards": [{"itemType": "artifact", "itemID": "gold", "amount": 1}, {"itemID": "gem", "amount": 1}]})",
         "100 gold 5 gem "},
        {R"({"currencies": ["gold", {"id": "gem"}, {"amount": 3}]})", "100 gold 5 gem "},
        {R"([{"id": "gold", "amount": 1}])", "100 gold 5 gem "},
    };
    for (const auto& [answer, balances] : cases) {
        Reduce(GetCurrencies(), R"({"items": [{"id": "gold", "amount": 100}, {"id": "gem", "amount": 5}]})");
        Reduce(Quest_CheckIn(), answer);
        EXPECT_EQ(Balances(), balances) << answer;
    }

    const auto before = State().GetCurrencies();
    // A wheel answer is an exception to the rule above, and objects in place of lists are ignored.
    // Neither may even replace the slice.
    Reduce(SpinWheel(""), R"({"currencies": [{"id": "gold", "amount": 1}]})");
    Reduce(Quest_CheckIn(), R"({"currencies": {"gold": 1}, "rewards": {"gold": 1}})");
    EXPECT_EQ(State().GetCurrencies(), before);
}

TEST_F(EconomySlicesTest, WheelPrizesAreAddedAndRewardsSetTheAmount) {
    const auto count = [] { return State().GetArtifacts()->items.at(0).amount; };
    Reduce(Artifact_GetList(), R"({"items": [{"id": "plant", "level": 3, "amount": 5}]})");
    // The prize is added to the known amount, 5 + 2 = 7, while the reward below states the new
    // total, so 2 replaces 7.
    Reduce(SpinWheel(""), R"({"slot": {"itemType": "artifact", "itemInfo": {"id": "plant", "amount": 2}}})");
    EXPECT_EQ(count(), 7);
    Reduce(Quest_CheckIn(), R"({"rewards": [{"itemType": "artifact", "itemID": "plant", "amount": 2}]})");
    EXPECT_EQ(count(), 2);
    EXPECT_EQ(State().GetArtifacts()->items.at(0).level, 3) << "a reward doesn't contain the level";
}

TEST_F(EconomySlicesTest, PassesWithoutAScoreKeepTheKnownOne) {
    const auto passes = [] { return State().GetBattlePass(); };
    Reduce(GetUserHighestTier(), R"({"score": 500, "tier": "bronze-3"})");
    // A missing score and a null one both mean that the answer doesn't know it, so 500 and
    // bronze-3 stay.
    for (const char* lean :
         {R"({"items": [{"type": "normal"}]})",
          R"({"items": [{"type": "normal"}], "highestScore": null, "highestTier": null})"}) {
        Reduce(BattlePass_Get(), lean);
        EXPECT_TRUE(passes()->HasItems());
        EXPECT_EQ(fmt::format("{} {}", passes()->highestScore, passes()->highestTier), "500 bronze-3");
    }
    // Zero and an empty tier are real values, so they do replace the known ones.
    Reduce(BattlePass_Get(), R"({"items": [], "highestScore": 0, "highestTier": ""})");
    EXPECT_EQ(fmt::format("{} {}", passes()->highestScore, passes()->highestTier), "0 ");
}

TEST_F(EconomySlicesTest, AnyAnswerMarksALetterAsRead) {
    for (const char* answer :
         {"", "{}", R"({"success": true})", R"({"id": "b"})", R"({"id": "b", "isRead": true})"}) {
        // Without this, the letter marked in the previous round could still count as read, and the
        // answer under test would prove nothing.
        Reduce(RemoveData(MailsStateReducer::Name()));
        Reduce(GetMails(), R"({"items": [{"id": "a"}, {"id": "b", "title": "Tea"}]})");
        Reduce(ReadMail("b"), answer);
        const auto mails = State().GetMails()->items;
        EXPECT_TRUE(mails.size() == 2 && !mails[0].isRead && mails[1].isRead) << answer;
        EXPECT_EQ(mails[1].title, "Tea") << answer;
    }
}

TEST_F(EconomySlicesTest, PartialAnswersKeepOtherFields) {
    Reduce(GetMails(), R"({"items": [{"id": "a", "title": "Tea"}]})");
    Reduce(ClaimMail("a"), R"({"mail": {"id": "a"}})");
    EXPECT_EQ(State().GetMails()->items.at(0).title, "Tea");
    EXPECT_TRUE(State().GetMails()->items.at(0).isClaimed);

    Reduce(Artifact_GetList(),
           R"({"items": [{"id": "plant", "amount": 5, "todayUsed": 20, "todayUseCap": 20,
                          "upgradeFee": {"id": "gold", "amount": 100}}]})");
    const auto plant = [] { return *State().GetArtifacts()->Get("plant"); };
    // Amount and use count are missing from the answer and stay, but a missing fee means that
    // there is none.
    Reduce(Artifact_Upgrade("plant"), R"({"artifact": {"id": "plant", "level": 2}})");
    EXPECT_EQ(fmt::format("{} {} {}", plant().level, plant().amount, plant().todayUsed), "2 5 20");
    EXPECT_FALSE(plant().upgradeFee) << "the highest level has no upgrade fee";
    // Recharging sets the use count from 20 back to 0, although the answer doesn't mention it.
    Reduce(Artifact_Recharge("plant"), R"({"artifact": {"id": "plant", "rechargeable": false}})");
    EXPECT_EQ(fmt::format("{} {}/{}", plant().rechargeable, plant().todayUsed, plant().todayUseCap),
              "false 0/20");
    Reduce(Quest_CheckIn(), R"({"artifacts": [{"id": "plant", "amount": 6}]})");
    EXPECT_EQ(fmt::format("{} {}", plant().level, plant().amount), "2 6");

    Reduce(GetChestBooster(), R"({"price": {"id": "gem", "amount": 30}})");
    Reduce(BuyChestBooster(), R"({"booster": {"validUntil": "2030-01-01T00:00:00Z"}})");
    EXPECT_EQ(State().GetChestBooster()->price.amount, 30);
    EXPECT_TRUE(State().GetChestBooster()->validUntil.IsSet());
}

/// Purchases and claims change balances or goods, so the response has to contain them.
TEST_F(EconomySlicesTest, ClaimsWithoutGoodsInTheAnswerNeedAReread) {
    Reduce(GetMails(), R"({"items": [{"id": "a"}]})");
    // The flag is the expected needsReread. A list of currencies or artifacts with an entry counts
    // as goods, but an empty list, null or a list called "items" doesn't.
    const std::pair<const char*, bool> cases[] = {
        {R"({"mail": {"id": "a"}, "items": [{"id": 1}]})", true},
        {R"({"mail": {"id": "a"}, "currencies": [], "artifacts": null})", true},
        {R"({"mail": {"id": "a"}, "currencies": [{"id": "gold", "amount": 5}]})", false},
        {R"({"mail": {"id": "a"}, "artifacts": [{"id": "plant", "amount": 5}]})", false}};
    for (const auto& [answer, isTooLittle] : cases) {
        for (const ActionPtr& claim :
             {ClaimMail("a"), ClaimChest(0, "gold-chest"), Quest_Claim({}),
              BattlePass_Claim(BattlePassType::normal, 0), BattlePass_Buy(BattlePassType::premium, "")}) {
            Reduce(claim, answer);
            EXPECT_EQ(claim->needsReread, isTooLittle) << *claim->apiUrl << answer;
        }
    }
}

TEST_F(EconomySlicesTest, OlderAnswersDontResetAClaimedLetter) {
    const auto mail = [] { return State().GetMails()->items.at(0); };
    const std::string unread = R"({"items": [{"id": "a"}]})";
    Reduce(GetMails(), unread);
    // Both are created before the claim but answered after it, so neither the missing isClaimed
    // nor the unread listing may undo what the claim has set.
    const ActionPtr reading = ReadMail("a"), listing = GetMails();
    Reduce(ClaimMail("a"), R"({"mail": {"id": "a", "isClaimed": true}})");
    Reduce(reading, R"({"id": "a", "isRead": true})");
    Reduce(listing, unread);
    EXPECT_TRUE(mail().isRead && mail().isClaimed);

    const ActionPtr later = GetMails();
    // Moves the creation time ahead instead of waiting, so that this listing counts as newer than
    // the claim.
    later->initTime += 5;
    Reduce(later, unread);
    EXPECT_FALSE(mail().isRead || mail().isClaimed) << "a newer answer overrides what is known";
}

} // namespace
