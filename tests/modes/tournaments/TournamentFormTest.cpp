/*
 * Checks the form for creating a tournament and the dialog for dividing its prize. The form is
 * opened either empty or filled from an existing Tournament, then submitted, and the result is
 * looked up by name in the client's store. Several tests lose the server's answer on purpose,
 * because the form must stay open when nothing was created and close when the tournament exists
 * after all. The last test gives the prize dialog good and bad rows and watches what it hands to
 * its callback.
 */
#include "../../screens/SignedIn.h"
#include "models/modes/TournamentsData.h"
#include "modes/tournaments/TournamentCreateViewData.h"
#include "modes/tournaments/form/TournamentPickerData.h"
#include "store/actions/ModeActions.h"

namespace {

// Covers a single rank, as the range begins and ends with it.
RewardSchema PayPercentage(int rank, int percentage) {
    return {.fromTop = rank, .toTop = rank, .percentage = percentage};
}

RewardSchema PayAmount(int rank, int amount) {
    return {.fromTop = rank, .toTop = rank, .amount = amount};
}

class TournamentFormTest : public SignedIn {
protected:
    static bool CanPress(const std::string& name) {
        return Find(name)->GetComponent<Selectable>()->IsInteractable();
    }
    // The whole prize goes to the first rank, so the form can be submitted without further input.
    static void OpenFilled(const std::string& name) {
        Tournament wanted;
        wanted.name = name;
        wanted.description = "Where is it?";
        wanted.rewardSchema = {{.fromTop = 1, .toTop = 1, .amount = 100, .percentage = 100}};
        Show(ViewNames::TournamentCreate, {.initData = TournamentCreateViewData{wanted}});
    }
    // Looks only in the client's store, so it gives null until the list has been loaded with the
    // new tournament. The first match wins, which is why the names within a test must differ.
    static TournamentsData::Tour FindMade(const std::string& name) {
        for (const TournamentsData::Tour& one : State().GetTournaments()->tournaments) {
            if (one->name == name) return one;
        }
        return nullptr;
    }
};

TEST_F(TournamentFormTest, CopiesKeepTheRulesButNotTheProgress) {
    Tournament old;
    old.name = "Frog Cup";
    old.description = "For frogs";
    old.isCancelled = true;
    old.currentPlayers = 12;
    old.guildId = "somebody else's";
    old.totalReward = {CurrencyId::gold, 800}; // 80 percent of what the host paid
    // Each share is 333 of 999, or 33 whole percent. Three of them make 99, so the first rank gets
    // the missing one and ends up with 34.
    old.rewardSchema = {PayAmount(1, 333), PayAmount(2, 333), PayAmount(3, 333)};
    Show(ViewNames::TournamentCreate, {.initData = TournamentCreateViewData{old}});
    // The price is worked out backwards from the reward: 800 / 0.8 = 1000.
    EXPECT_EQ(TextOf("priceView"), "1,000");
    Tap("buttonSubmit");
    ASSERT_TRUE(RunUntil([] { return FindMade("Frog Cup") != nullptr; }));

    const auto made = FindMade("Frog Cup");
    EXPECT_FALSE(made->isCancelled);
    // The count may differ from zero, but the 12 players of the old tournament must not be carried
    // over.
    EXPECT_LT(made->currentPlayers, 12);
    EXPECT_EQ(made->guildId, "");
    EXPECT_EQ(made->totalReward.amount, 800) << "a copy of the copy costs the same";
    EXPECT_EQ(made->rewardSchema[0].percentage, 34) << "the shares add up to 100 percent";
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::TournamentCreate; }));
}

TEST_F(TournamentFormTest, StaysOpenAfterALostAnswerUnlessTheTournamentExists) {
    OpenFilled("Fog Cup");
    // With "close" nothing is created, so the form has to stay for another attempt.
    Break("/user-created-tournaments", "close");
    Tap("buttonSubmit");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(Sees(ViewNames::TournamentCreate));

    // With "cut" the server creates the tournament and only the answer is lost. The client has to
    // discover it by loading its lists.
    Break("/user-created-tournaments", "cut");
    Tap("buttonSubmit");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_TRUE(RunUntil([] { return FindMade("Fog Cup") != nullptr; }));
    Tap("ok");
    // The popup must be gone first, or the next check would see it instead of the view below.
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::CommonErrorPopup; }));
    EXPECT_NE(Seen(), ViewNames::TournamentCreate) << "otherwise the player might pay for a second one";
}

TEST_F(TournamentFormTest, ALostTournamentIsntMistakenForTheNextOne) {
    OpenFilled("Fog Cup");
    Break("/user-created-tournaments", "cut");
    Break("/tournaments", "status"); // so the client can't find out whether it exists
    // A failed ASSERT ends only this lambda, not the test.
    const auto submit = [] {
        Tap("buttonSubmit");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        Tap("ok");
        EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::CommonErrorPopup; }));
    };
    submit();
    // Now the list loads, and Fog Cup becomes known to the client after its form has already
    // reported an error.
    Finish(StoreActions::Tour_GetListByPlayer());
    EXPECT_TRUE(FindMade("Fog Cup"));
    OpenFilled("Mist Cup");
    // Fog Cup is in the store by now, but it must not be taken as proof that Mist Cup was created.
    submit();
    EXPECT_EQ(Seen(), ViewNames::TournamentCreate) << "the second tournament doesn't exist yet";
}

TEST_F(TournamentFormTest, RequiresNameDescriptionAndPassword) {
    Show(ViewNames::TournamentCreate);
    EXPECT_FALSE(CanPress("buttonSubmit"));
    Tap("inputName");
    Type("Cup");
    Tap("inputDesc");
    Type("For all");
    EXPECT_TRUE(CanPress("buttonSubmit"));
    // The next type needs a password, so a form that was complete a moment ago no longer is.
    Tap("selectType/right");
    EXPECT_FALSE(CanPress("buttonSubmit")) << "without a password nobody could join";
}

TEST_F(TournamentFormTest, RefusesMoreWinnersThanPlayers) {
    Tournament wanted;
    wanted.name = wanted.description = "Crowd";
    wanted.maxPlayers = 5;
    // Six paid ranks are one more than the five players allowed.
    for (int rank = 1; rank <= 6; ++rank) wanted.rewardSchema.push_back(PayAmount(rank, 10));
    Show(ViewNames::TournamentCreate, {.initData = TournamentCreateViewData{wanted}});
    Tap("buttonSubmit");
    EXPECT_NE(TextOf("tmpError"), "");
    // The next larger capacity has room for all six winners, and the error has to vanish without
    // another submission.
    Tap("selectCapacity/right");
    EXPECT_EQ(TextOf("tmpError"), "");
    Tap("buttonSubmit");
    EXPECT_TRUE(RunUntil([] { return FindMade("Crowd") != nullptr; }));
}

TEST_F(TournamentFormTest, ThePrizeMustGoToTheFirstRanksWithoutAGap) {
    struct Case {
        std::vector<RewardSchema> rows;
        bool isGood;
    };
    // The good rows start at rank 1, leave no gap and, if given in percent, add up to 100, as 60 +
    // 40 does. The bad ones skip rank 2, begin with rank 2, or add up to only 95.
    const Case cases[] = {{{PayPercentage(1, 60), PayPercentage(2, 40)}, true},
                          {{PayPercentage(1, 50), PayPercentage(3, 50)}, false},
                          {{PayPercentage(2, 50), PayPercentage(3, 50)}, false},
                          {{PayPercentage(1, 95)}, false},
                          {{PayAmount(1, 500), PayAmount(2, 300), PayAmount(3, 200)}, true}};
    for (const Case& one : cases) {
        // Starts empty in each round, so rows from an earlier case can't make a later one pass.
        std::vector<RewardSchema> chosen;
        const SelectSchemaViewData data{one.rows,
                                        [&](const std::vector<RewardSchema>& rows) { chosen = rows; }};
        Show(ViewNames::SelectSchema, {.initData = data});
        EXPECT_EQ(CanPress("buttonSubmit"), one.isGood);
        // Bad rows can't be submitted, so the dialog is closed instead and the callback must not
        // have been called.
        Tap(one.isGood ? "buttonSubmit" : "close");
        EXPECT_EQ(chosen.size(), one.isGood ? one.rows.size() : 0);
        // The callback refers to a variable of this round, so the dialog should be gone before the
        // round ends.
        EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::SelectSchema; }));
    }
}

} // namespace
