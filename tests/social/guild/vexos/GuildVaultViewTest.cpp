/*
 * Plays through the guild vault by tapping in its views against a test server, then compares what
 * the views show, what the client's state holds and, for borrowing, how many requests were sent.
 * Cards() and TapCard() look at the top view alone, so tests wait for the view they need before
 * using them. server.Command and Break change the server's data or replies, which the client
 * notices at a later request, so they are placed after the steps that need normal replies and
 * before the tap or load under test.
 */
#include "social/guild/vexos/GuildVaultView.h"

#include "SignedIn.h"
#include "app/Main.h"
#include "app/util/CommonExtensions.h"
#include "content/creatures/GuildVexosLoader.h"
#include "models/creatures/MyVexosData.h"
#include "models/economy/CurrencyData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "roster/MyVexosLoader.h"
#include "roster/VexoFilterQuery.h"
#include "social/guild/GuildService.h"
#include "store/GameProfileStateCache.h"
#include "store/actions/GuildActions.h"
#include "ui/creatures/GuildVexoView.h"

namespace {

/// Greta lends #401, which is free, and Mila borrows #402. Otto can extend his loan of #421, and his own #201
/// is on its way to the vault.
class GuildVaultViewTest : public SignedIn {
protected:
    // Waits for the first card, so it suits only a vault that lists at least one Vexo; an empty
    // one fails the expectation.
    static void Open() {
        Show(ViewNames::GuildVault);
        EXPECT_TRUE(RunUntil([] { return !Cards().empty(); }));
    }
    // Returns the ids in ascending order, whatever sort order the view uses, so tests can compare
    // them with ascending lists. Hidden cards and those with a negative data index are left out.
    static std::vector<int> Cards() {
        std::vector<int> ids;
        const BaseUIView* top = UIManager::Instance()->GetCurrentView();
        for (const GuildVexoView* card : top->GetComponentsInChildren<GuildVexoView>()) {
            if (card->GetObject()->IsActiveInTree() && card->dataIndex >= 0)
                ids.push_back(card->GetData().fighterID);
        }
        std::ranges::sort(ids);
        return ids;
    }
    // Waits for a pause of the event system to end before tapping. If no visible card has the id,
    // the test is marked as failed but goes on, since ADD_FAILURE doesn't stop it.
    static void TapCard(int id) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        const BaseUIView* top = UIManager::Instance()->GetCurrentView();
        for (const GuildVexoView* card : top->GetComponentsInChildren<GuildVexoView>()) {
            if (card->GetObject()->IsActiveInTree() && card->GetData().fighterID == id)
                return Hands::Tap(PlaceOf(*card->GetObject()));
        }
        ADD_FAILURE() << "#" << id << " isn't seen";
    }
    static void TapTwice(const char* name) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        // The place is looked up once, because the first tap may already close the view, and a
        // second lookup could then find nothing.
        const Vec2 place = PlaceOf(*Find(name));
        Hands::Tap(place);
        Hands::Tap(place);
    }
    static bool Says(const std::string& words) {
        return RunUntil([&] { return TextOf("Toast").find(words) != std::string::npos; });
    }
    // Gives nullopt while the state has no such Vexo. Comparing that with a status is simply
    // false, so a RunUntil can keep waiting.
    static std::optional<GuildVexoStatus> StatusOf(int id) {
        const GuildVexo* lent = State().GetGuildVexos()->Get(id);
        return lent ? std::optional(lent->status) : std::nullopt;
    }
    static double Gold() { return State().GetCurrencies()->GetAmount("gold"); }
};

TEST_F(GuildVaultViewTest, TabsListBorrowedAndLentVexos) {
    Open();
    EXPECT_EQ(Cards(), (std::vector{201, 401, 402, 411, 421}));
    Tap("borrowed");
    EXPECT_EQ(Cards(), std::vector{402});
    Tap("lent");
    EXPECT_EQ(Cards(), std::vector<int>());
    EXPECT_EQ(TextOf("message"), LocText::Get("locid.guild.vault.lent.empty"));

    // Some servers send ids in upper case.
    const std::string me = "0x0000000000000000000000000000000000000A11";
    // Both entries name the player by the upper-case id, #401 as its owner and #411 as its
    // borrower, so the tabs fill only if the case of ids is ignored.
    const Json vault = Json::List({Json{{"fighterID", 401}, {"ownerID", me}, {"status", "free"}},
                                   Json{{"fighterID", 411}, {"rentedBy", me}, {"status", "supporting"}}});
    server.Command(
        "faults",
        Json{{"path", "/v1/guild/vexos"}, {"do", "status"}, {"status", 200}, {"body", {{"items", vault}}}}
            .ToText());
    // The lent tab is still open, so its list has to go from empty to #401 without another tap on
    // the tab.
    Tap("refresh");
    EXPECT_TRUE(RunUntil([] { return Cards() == std::vector{401}; }));
    Tap("borrowed");
    EXPECT_EQ(Cards(), std::vector{411});
}

TEST_F(GuildVaultViewTest, BorrowingShowsThePriceAndIsPaidOnce) {
    // The gold has to be loaded before it is read, as this amount is the base for both the preview
    // and the final balance.
    Finish(StoreActions::GetCurrencies());
    const double before = Gold();
    Open();
    TapCard(401);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    // leftView previews the balance that remains after the price of 20.
    EXPECT_EQ(TextOf("leftView"), CommonExtensions::FormatShortNumber(before - 20));
    TapTwice("buttonSubmit");
    EXPECT_TRUE(Says("yours for a day"));
    // The double tap must end in a single request. Paying twice would leave before - 40.
    EXPECT_EQ(CountRequests("/v1/guild/vexos/support"), 1);
    EXPECT_EQ(Gold(), before - 20);
    Tap("borrowed");
    EXPECT_EQ(Cards(), (std::vector{401, 402}));
}

TEST_F(GuildVaultViewTest, AnIncompleteResponseIsFollowedByAReload) {
    Open();
    TapCard(401);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    // Stores the loan on the server in advance, because the support request below gets a fixed
    // reply. The end in 2099 keeps the loan from looking expired.
    server.Command("config", R"({"guilds": {"guilds": {"teapot": {"vault": [{"fighterID": 401,
        "status": "supporting", "ownerID": "0x0000000000000000000000000000000000001001", "rentedBy": ")" +
                                 mila + R"(", "updatedAt": "2020-01-01T00:00:00Z",
        "validUntil": "2099-01-01T00:00:00Z"}]}}}})");
    // The reply has status 200 and new currencies but no Vexo, so the loan has to come from the
    // vault's list.
    server.Command("faults", R"({"path": "/v1/guild/vexos/support", "do": "status", "status": 200,
        "body": {"currencies": [{"id": "gold", "amount": 5}]}})");
    Tap("buttonSubmit");
    EXPECT_TRUE(RunUntil([] { return StatusOf(401) == GuildVexoStatus::supporting; }));
}

TEST_F(GuildVaultViewTest, ALostResponseIsFollowedByAReload) {
    // Both troubles lose the reply, but with "close" the server hasn't lent the Vexo, while with
    // "cut" it has. The client can't tell them apart, so the message is the same and the reload
    // shows the outcome.
    const struct {
        const char* trouble;
        const char* told;
        bool isBorrowed;
    } cases[] = {{"close", "got lost", false}, {"cut", "got lost", true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.trouble);
        server.Command("reset", "{}");
        Open();
        // The client may still hold the vault from before the reset, so it is loaded again and
        // #401 must be free before it is tapped.
        Tap("refresh");
        EXPECT_TRUE(RunUntil([] { return StatusOf(401) == GuildVexoStatus::free; }));
        TapCard(401);
        EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
        Break("/v1/guild/vexos/support", one.trouble);
        Tap("buttonSubmit");
        EXPECT_TRUE(RunUntil([&] { return TextOf("messageText").find(one.told) != std::string::npos; }));
        const auto status = one.isBorrowed ? GuildVexoStatus::supporting : GuildVexoStatus::free;
        EXPECT_TRUE(RunUntil([&] { return StatusOf(401) == status; }));
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(GuildVaultViewTest, ARefusedReloadDoesntAskToTryAgain) {
    Open();
    TapCard(401);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    Break("/v1/guild/vexos/support", "cut");
    // Set only now, because Open() needed the list. With nine refusals, repeated attempts to
    // reload are refused as well.
    server.Command("faults", R"({"path": "/v1/guild/vexos", "do": "status", "status": 404, "times": 9})");
    Tap("buttonSubmit");
    // Asserts instead of expecting, since the text below means nothing without the popup.
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("got lost"))
        << "and not that the player should try again";
}

TEST_F(GuildVaultViewTest, QuestionsCloseWhenAnotherMemberWasFaster) {
    Open();
    TapCard(401);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    server.Command("config",
                   R"({"guilds": {"guilds": {"teapot": {"vault": [{"fighterID": 401, "status": "supporting",
        "ownerID": "0x0000000000000000000000000000000000001001", "rentedBy": "0x0000000000000000000000000000000000001004",
        "updatedAt": "2026-01-01T00:00:00Z", "validUntil": "2100-01-01T00:00:00Z"}]}}}})");
    // The reload comes from an action and not from a tap, so the question has to close by itself
    // when the state changes.
    Finish(StoreActions::Guild_GetAllVexos(0, 100));
    EXPECT_TRUE(Sees(ViewNames::GuildVault));
    // The configured list replaces the whole vault, which is why the other four Vexos are gone.
    EXPECT_EQ(Cards(), std::vector{401});
}

TEST_F(GuildVaultViewTest, RemovedMembersAreToldAndTheViewsClose) {
    for (const char* opened :
         {ViewNames::GuildRegisterVexo, ViewNames::GuildVexoConfirm, ViewNames::GuildVexoFilter}) {
        SCOPED_TRACE(opened);
        server.Command("reset", "{}");
        // The previous round ended with the player removed, so the client has to learn of the
        // restored membership before the vault is opened.
        Finish(StoreActions::Guild_CheckUserGuild(mila));
        Open();
        if (opened == ViewNames::GuildRegisterVexo) Tap("buttonRegister");
        if (opened == ViewNames::GuildVexoFilter) Tap("filter");
        if (opened == ViewNames::GuildVexoConfirm) TapCard(401);
        EXPECT_TRUE(Sees(opened));
        // The null takes the player out of the guild's members. The client finds out with the
        // check that follows.
        server.Command("config",
                       R"({"guilds": {"guilds": {"teapot": {"members": {")" + mila + R"(": null}}}}})");
        Finish(StoreActions::Guild_CheckUserGuild(mila));
        EXPECT_TRUE(Says("no longer in this guild"));
        // An empty panel layer means that the vault has closed too, and not just the view above
        // it.
        EXPECT_TRUE(RunUntil([] { return UIManager::Instance()->GetTopView(LayerType::Panel).empty(); }));
        // Without this, the next round could find the words in the old toast.
        UIManager::Instance()->HideAll(LayerType::Toast, true);
    }
}

TEST_F(GuildVaultViewTest, TheVaultStaysCompleteDuringAReload) {
    server.Command("fill", R"({"guildVexos": 150})");
    const auto count = [] { return TextOf("tmpTitle"); };
    // Another screen, such as the home screen, has started to load the vault.
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    // The delay keeps the load running long enough for the view to open in the middle of it.
    server.Command("faults", R"({"path": "/v1/guild/vexos", "do": "delay", "seconds": 0.5, "times": 9})");
    GuildService::GetVexos({}, true);
    Show(ViewNames::GuildVault);
    // The expectation inside the condition runs at every check, so a retry button that shows up
    // only briefly is also caught. The title counts 155: the 150 filled in and the 5 that were
    // there.
    EXPECT_TRUE(RunUntil([&] {
        EXPECT_FALSE(Find("retry"));
        return count().find("(155)") != std::string::npos;
    }));
    // During this second load the title must keep 155 at every check, so a partly loaded list
    // mustn't replace the complete one.
    GuildService::GetVexos({}, true);
    EXPECT_TRUE(RunUntil([&] {
        EXPECT_NE(count().find("(155)"), std::string::npos) << count();
        return !GuildVexosLoader::Instance()->IsFetching();
    }));
}

TEST_F(GuildVaultViewTest, ATapOnAnExpiredVexoReloadsTheVault) {
    Open();
    EXPECT_EQ(StatusOf(402), GuildVexoStatus::supporting);
    server.Command(
        "config", R"({"guilds": {"guilds": {"teapot": {"vault": [{"fighterID": 402, "status": "wait_to_renew",
        "ownerID": "0x0000000000000000000000000000000000001001", "rentedBy": ")" +
                      mila + R"(",
        "updatedAt": "2020-01-01T00:00:00Z", "validUntil": "2099-01-01T00:00:00Z"}]}}}})");
    constexpr int days = 86'400;
    // Puts the client's idea of the server's time 172,800 seconds ahead, past the end of a loan
    // that lasts a day. The state still says supporting, so only the clock tells the client that
    // it is out of date.
    Main::RecordServerTime(Date::Now().Seconds() + 2 * days);
    TapCard(402);
    EXPECT_TRUE(RunUntil([] { return StatusOf(402) == GuildVexoStatus::wait_to_renew; }));
    // The tap must reload the vault and not open the confirmation.
    EXPECT_EQ(Seen(), ViewNames::GuildVault);
}

TEST_F(GuildVaultViewTest, AFailedListCanBeLoadedWithRetry) {
    const struct {
        const char *view, *path;
        std::size_t count;
    } cases[] = {{ViewNames::GuildVault, "/v1/guild/vexos", 5},
                 {ViewNames::GuildRegisterVexo, "/v1/vexos", 12}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.view);
        Break(one.path, "nonsense");
        Show(one.view);
        EXPECT_TRUE(RunUntil([] { return Find("retry"); }));
        Tap("retry");
        // The second view opens above the vault, but Cards() reads just the top one, so 12 doesn't
        // include the vault's 5.
        EXPECT_TRUE(RunUntil([&] { return Cards().size() == one.count; }));
    }
}

TEST_F(GuildVaultViewTest, PlayersLendVexosAndTakeThemBack) {
    Open();
    Tap("buttonRegister");
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::GuildRegisterVexo && Cards().size() == 12; }));
    // These are seven taps for six places: 101 to 106 fill the selection, and 107 must not be
    // added.
    for (int id = 101; id <= 107; ++id) TapCard(id);
    EXPECT_EQ(TextOf("buttonRegister"), "Lend (6/6)");
    // Changing the sort order clears the selection.
    Tap("right");
    EXPECT_EQ(TextOf("buttonRegister"), "Lend (0/6)");
    EXPECT_FALSE(Find("buttonRegister")->GetComponent<Button>()->IsInteractable());
    TapCard(106);
    TapCard(107);
    Tap("buttonRegister");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    // Tapped twice to check that a hasty confirmation still lends exactly #106 and #107.
    TapTwice("ok");
    EXPECT_TRUE(Sees(ViewNames::GuildVault));
    Tap("lent");
    EXPECT_TRUE(RunUntil([] { return Cards() == std::vector{106, 107}; }));

    TapCard(107);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    Tap("buttonYes");
    EXPECT_TRUE(Says("on its way home"));
    // A Vexo that is taken back stays in the vault's state as leaving at first; it isn't removed
    // at once.
    EXPECT_EQ(StatusOf(107), GuildVexoStatus::leaving);
}

TEST_F(GuildVaultViewTest, TheRostersFilterDoesntLimitLending) {
    VexoFilterQuery bugs;
    bugs.classes = {"bug"};
    bugs.Save();
    MyVexosLoader::Instance()->Fetch();
    // Two items prove that the saved filter limits the roster, so the 12 cards below show that
    // lending ignores it.
    EXPECT_TRUE(RunUntil([] { return State().GetMyVexos()->items.size() == 2; }));
    Open();
    Tap("buttonRegister");
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::GuildRegisterVexo && Cards().size() == 12; }));
    // Saves an empty query so that the bug filter doesn't outlive this test.
    VexoFilterQuery().Save();
}

TEST_F(GuildVaultViewTest, BorrowingCanBeExtended) {
    SignIn("careful@practice.test");
    Open();
    Tap("borrowed");
    TapCard(421);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    EXPECT_NE(TextOf("tmpTimer"), "");
    Tap("buttonSubmit");
    EXPECT_TRUE(Says("another day"));
    EXPECT_EQ(StatusOf(421), GuildVexoStatus::supporting);
}

TEST_F(GuildVaultViewTest, LoadsTheLeadersNamesForRequests) {
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    Show(ViewNames::GuildDelegation);
    // Reads the name from the cache, so the view must have had it loaded.
    EXPECT_TRUE(RunUntil([] { return GameProfileStateCache::GetProfileNameSync(otto) == "Otto Quill"; }));
}

TEST_F(GuildVaultViewTest, LeadersTakeBackAssignedVexos) {
    SignIn("careful@practice.test");
    Open();
    Tap("buttonDelegation");
    EXPECT_TRUE(RunUntil([] { return Cards() == std::vector{403, 422}; }));
    EXPECT_EQ(TextOf("buttonSubmit"), "Assign");
    // Vexos stay selected while the search hides them.
    TapCard(403);
    // The search for "42" matches #422 but not #403, whose selection still counts while its card
    // is hidden.
    Tap("inputSearch");
    Type("42");
    EXPECT_EQ(Cards(), std::vector{422});
    EXPECT_EQ(TextOf("tmpSelectingVexos"), "Selected (1/3)");

    // #422 is already assigned, so the tap asks whether to take it back and leaves the selection
    // at 1.
    TapCard(422);
    EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
    Tap("buttonYes");
    EXPECT_TRUE(Says("Done"));
    EXPECT_EQ(State().GetGuildDelegatedVexos()->Get(422)->status, DelegationStatus::standby);
    EXPECT_EQ(TextOf("tmpSelectingVexos"), "Selected (1/3)");
}

} // namespace
