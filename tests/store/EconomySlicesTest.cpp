#include "AnsweredStoreTest.h"
#include "models/economy/ArtifactsData.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/MailsData.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"

using namespace StoreActions;

namespace {

class EconomySlicesTest : public AnsweredStoreTest {
protected:
    static std::string Balances() {
        std::string text;
        for (const auto& [id, amount] : State().GetCurrencies()->entries)
            text += fmt::format("{} {} ", amount, id);
        return text;
    }
};

TEST_F(EconomySlicesTest, EveryAnswerMayTellBalances) {
    const struct {
        const char* answer;
        const char* balances;
    } cases[] = {
        {R"({"rewards": [{"itemType": "currency", "itemID": "gold", "amount": 150}]})", "150 gold 5 gem "},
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
    Reduce(SpinWheel(""), R"({"currencies": [{"id": "gold", "amount": 1}]})");
    Reduce(Quest_CheckIn(), R"({"currencies": {"gold": 1}, "rewards": {"gold": 1}})");
    EXPECT_EQ(State().GetCurrencies(), before);
}

TEST_F(EconomySlicesTest, ArtifactsAreWonOrSet) {
    const auto count = [] { return State().GetArtifacts()->items.at(0).amount; };
    Reduce(Artifact_GetList(), R"({"items": [{"id": "plant", "level": 3, "amount": 5}]})");
    Reduce(SpinWheel(""), R"({"slot": {"itemType": "artifact", "itemInfo": {"id": "plant", "amount": 2}}})");
    EXPECT_EQ(count(), 7);
    Reduce(Quest_CheckIn(), R"({"rewards": [{"itemType": "artifact", "itemID": "plant", "amount": 2}]})");
    EXPECT_EQ(count(), 2);
}

TEST_F(EconomySlicesTest, AClaimedLetterStaysClaimedWhenOlderAnswersCome) {
    const auto mail = [] { return State().GetMails()->items.at(0); };
    const std::string unread = R"({"items": [{"id": "a"}]})";
    Reduce(GetMails(), unread);
    const ActionPtr reading = ReadMail("a"), listing = GetMails();
    Reduce(ClaimMail("a"), R"({"mail": {"id": "a", "isClaimed": true}})");
    Reduce(reading, R"({"id": "a", "isRead": true})");
    Reduce(listing, unread);
    EXPECT_TRUE(mail().isRead && mail().isClaimed);

    const ActionPtr later = GetMails();
    later->initTime += 5;
    Reduce(later, unread);
    EXPECT_FALSE(mail().isRead || mail().isClaimed) << "a newer answer knows better";
}

} // namespace
