/*
 * Drives the form that founds or edits a guild as a player would, by taps and typed text, and
 * compares the screen with what the server received and charged. BeginGuild opens the form and
 * fills it in, and the tests then change the balance, the configuration or the server's next
 * answer before tapping the button. Amounts are in mvkx, a thousandth of a VKX, so the starting
 * 9000 less the price of 8000 leaves 1000. Server settings have to be fetched into the store
 * before the form can show them.
 */
#include "SignedIn.h"
#include "models/economy/CurrencyData.h"
#include "social/guild/GuildService.h"
#include "social/guild/form/GuildCreateView.h"
#include "store/actions/GuildActions.h"

namespace {

/// Pip has no guild, and 9 VKX, one more than founding a guild costs.
class GuildFormTest : public SignedIn {
protected:
    // Runs after the base class has been set up and before the test's body, so each test here
    // starts as Pip unless it signs in again.
    GuildFormTest() { SignIn("curious@practice.test"); }

    static void Fill(const char* field, const std::string& text) {
        Tap(field);
        Frame::Run(0.1);
        // Selects the old text, so that what is typed next replaces it instead of being added to
        // it.
        Do({.type = InputEvent::Type::KeyDown, .key = Key::A, .control = true});
        Type(text);
    }
    // Waits for the balance before typing, since the button depends on it. The spaces around the
    // name are there on purpose: a test expects the server to get the name without them.
    void BeginGuild() {
        Show(ViewNames::GuildCreate);
        EXPECT_TRUE(RunUntil([] { return Balance() == 9000; }));
        Fill("inputDesc", "Up at noon.");
        Fill("inputName", " The Late Bloomers ");
    }
    // The button has to exist, as the result of Find is dereferenced. Use Find alone to check that
    // a button is missing.
    static bool CanTap(const char* button) { return Find(button)->GetComponent<Button>()->IsInteractable(); }
    static int Balance() { return State().GetCurrencies()->GetAmountInt("mvkx"); }
    // Runs frames until the name field is gone, so it waits for the form to close and returns
    // false if it stays open.
    static bool IsClosed() {
        return RunUntil([] { return !Find("inputName"); });
    }
    // The prompt covers the form, and typing has to wait until events are no longer paused. A
    // failed assertion in here ends this helper but not the test that called it.
    static void EnterCode(const std::string& code) {
        Tap("buttonRedeem");
        ASSERT_TRUE(Sees(ViewNames::CommonPromt));
        RunUntil([] { return !EventSystem::IsPaused(); });
        Type(code);
        Tap("submit");
        ASSERT_TRUE(Sees(ViewNames::GuildCreate));
    }
    /// The bodies of the requests that the server has received, the latest last.
    std::vector<Json> Sent(const std::string& method) const {
        std::vector<Json> bodies;
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        for (const Json& one : log.Items()) {
            // The path must match exactly, so requests to longer paths such as "/v1/guild/users"
            // aren't counted.
            if (one["path"] == "/v1/guild" && one["method"] == method) bodies.push_back(one["body"]);
        }
        return bodies;
    }
    // The status and body belong to the fault "status", where the player is shown the server's own
    // message. With "close" and "cut" a text about a lost answer is expected instead.
    void FailNext(const char* fault) const {
        server.Command("faults", Json{{"path", "/v1/guild"},
                                      {"do", fault},
                                      {"status", 409},
                                      {"body", {{"_error", 409220}, {"_errorMessage", "The ink is dry."}}}}
                                     .ToText());
    }
};

TEST_F(GuildFormTest, FoundsOneGuildHoweverOftenThePlayerTaps) {
    BeginGuild();
    Tap("avatar");
    ASSERT_TRUE(Sees(ViewNames::GuildChooseAvatar));
    Tap("image"); // the first avatar
    Tap("countrySelector");
    ASSERT_TRUE(Sees(ViewNames::ChooseCountry));
    Tap("entryTemplate(Clone)");
    ASSERT_TRUE(Sees(ViewNames::GuildCreate));
    EXPECT_EQ(TextOf("countryName"), "Afghanistan");

    // The place is read once, so the later taps don't need the button to exist any more if the
    // form closes in between.
    const Vec2 button = PlaceOf(*Find("buttonCreate"));
    RunUntil([] { return !EventSystem::IsPaused(); });
    for (int i = 0; i < 5; ++i) Hands::Tap(button);
    ASSERT_TRUE(IsClosed());
    const auto sent = Sent("POST");
    ASSERT_EQ(sent.size(), 1U);
    EXPECT_EQ(sent[0]["name"], "The Late Bloomers");
    EXPECT_EQ(sent[0]["avatar"], "default");
    EXPECT_EQ(sent[0]["countryCode"], "AF");
    EXPECT_EQ(GuildService::MyGuild().role, GuildRole::owner);
    // Paid once: 9000 - 8000 = 1000, despite five taps.
    EXPECT_TRUE(RunUntil([] { return Balance() == 1000; }));
}

/// A link can open another page at any moment.
TEST_F(GuildFormTest, AGuildFoundedWhileFrozenOpensOnReturn) {
    BeginGuild();
    // The answer is held back until Settings covers the form, so the guild is founded while the
    // form is frozen.
    Break("/v1/guild", "hold");
    Tap("buttonCreate");
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    // Both conditions are needed. With the guild known but the loading view still open, the next
    // check could come too early to notice a page that opens over Settings.
    ASSERT_TRUE(RunUntil([] {
        return GuildService::MyGuild().HasGuild() &&
               UIManager::Instance()->GetTopView(LayerType::Loading).empty();
    }));
    EXPECT_EQ(Seen(), ViewNames::Settings);
    UIManager::Instance()->Hide(ViewNames::Settings);
    EXPECT_TRUE(Sees(ViewNames::Guild));
}

// Text made of spaces counts as empty, and a password is required once its toggle is on.
TEST_F(GuildFormTest, CreatingRequiresACompleteForm) {
    BeginGuild();
    EXPECT_TRUE(CanTap("buttonCreate"));
    Fill("inputDesc", "   ");
    EXPECT_FALSE(CanTap("buttonCreate"));
    Fill("inputDesc", "Up at noon.");
    Tap("togglePassword");
    Fill("inputPassword", "  ");
    EXPECT_FALSE(CanTap("buttonCreate"));
    Fill("inputPassword", "yawn");
    EXPECT_TRUE(CanTap("buttonCreate"));
}

TEST_F(GuildFormTest, ShowsTheAmountThatIsPaid) {
    // The two settings disagree on purpose. The form has to show 8500 mvkx as "8.50" and not use
    // the text "8". The configuration is loaded before the form is opened.
    server.Command("config", R"({"configuration": {"config": {"guild":
        {"createCost": 8500, "createCostStr": "8"}}}})");
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
    BeginGuild();
    EXPECT_EQ(TextOf("priceView"), "8.50");
}

TEST_F(GuildFormTest, BothBalancesOfATokenAreSpent) {
    BeginGuild();
    // Together 8500, which covers the price of 8000 although neither balance does alone. The 3500
    // of mvkx_ex go first, then 4500 of mvkx_in, which leaves 500.
    const Json balances{{"mvkx_in", 5000}, {"mvkx_ex", 3500}};
    server.Command(
        "config", Json{{"players", {{State().GetLoginData()->userId, {{"currencies", balances}}}}}}.ToText());
    Finish(StoreActions::GetCurrencies());
    EXPECT_TRUE(RunUntil([] { return CanTap("buttonCreate"); }));
    Tap("buttonCreate");
    ASSERT_TRUE(IsClosed());
    EXPECT_TRUE(RunUntil([] { return Balance() == 500; }));
    EXPECT_EQ(State().GetCurrencies()->GetAmountInt("mvkx_in"), 500)
        << "the balance that can be withdrawn is spent last";
}

// With 7999, one less than the price, the button is off until a code is entered. A refused code
// leaves the form open for another one, and the balance stays untouched.
TEST_F(GuildFormTest, ACodeReplacesThePayment) {
    BeginGuild();
    server.Command(
        "config", Json{{"players", {{State().GetLoginData()->userId, {{"currencies", {{"mvkx_in", 7999}}}}}}}}
                      .ToText());
    Finish(StoreActions::GetCurrencies());
    EXPECT_TRUE(RunUntil([] { return !CanTap("buttonCreate"); }));
    EnterCode(" THIRD-CUP ");
    EXPECT_TRUE(CanTap("buttonCreate"));
    Tap("buttonCreate");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("This code opens nothing."));
    Tap("ok");

    ASSERT_TRUE(Sees(ViewNames::GuildCreate));
    EnterCode("SECOND-CUP");
    Tap("buttonCreate");
    EXPECT_TRUE(IsClosed());
    EXPECT_EQ(Balance(), 7999);
}

TEST_F(GuildFormTest, FoundingShowsTheOutcomeAfterAFailure) {
    struct {
        const char* fault;
        const char* says;
        // The case that founds the guild has to be last, because the form closes after it and the
        // loop needs an open form.
        bool isFounded;
    } const cases[] = {{"status", "The ink is dry.", false},
                       {"close", "answer got lost", false},
                       {"cut", "answer got lost", true}};
    BeginGuild();
    for (const auto& [fault, says, isFounded] : cases) {
        SCOPED_TRACE(fault);
        FailNext(fault);
        Tap("buttonCreate");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        // The error may still be closing or a loading view may be open, and the button's state
        // means little until both are gone.
        RunUntil([] { return !EventSystem::IsPaused() && !Find("Loading"); });
        if (isFounded) {
            EXPECT_TRUE(IsClosed());
        } else {
            EXPECT_TRUE(Sees(ViewNames::GuildCreate));
            EXPECT_TRUE(CanTap("buttonCreate"));
        }
        EXPECT_EQ(GuildService::MyGuild().HasGuild(), isFounded);
    }
    // Three attempts, but one payment: 9000 - 8000 = 1000.
    EXPECT_TRUE(RunUntil([] { return Balance() == 1000; }));
}

TEST_F(GuildFormTest, LeadersCanChangeEverythingButTheName) {
    SignIn("careful@practice.test");
    // The avatar and password are set on the server and then fetched, because the form starts from
    // the copy in the store.
    server.Command("config",
                   R"({"guilds": {"guilds": {"teapot": {"avatar": "kettle.png", "password": "drizzle"}}}})");
    Finish(StoreActions::Guild_Get("teapot"));
    const auto guild = [] { return State().GetAllGuilds()->Get("teapot"); };
    // Passing a guild turns the form into an editor: the button to update replaces the one to
    // create, and no price is shown.
    Show(ViewNames::GuildCreate, {.initData = GuildCreateViewData{guild()}});
    EXPECT_FALSE(Find("buttonCreate"));
    EXPECT_FALSE(Find("price"));
    // This text must have no effect. The name is compared again after the update, and so is the
    // avatar, which the test leaves alone.
    Fill("inputName", "Coffee");
    EXPECT_FALSE(CanTap("buttonUpdate")) << "the client doesn't know the old password";
    Fill("inputPassword", "steam");
    Fill("inputDesc", "Biscuits at six.");
    Tap("buttonUpdate");
    ASSERT_TRUE(IsClosed());
    EXPECT_EQ(guild()->name, "The Teapot Order");
    EXPECT_EQ(guild()->description, "Biscuits at six.");
    EXPECT_EQ(guild()->avatar, "kettle.png");
    EXPECT_TRUE(guild()->passwordRequired);
}

TEST_F(GuildFormTest, ClosesWhenAnotherPlayerSignsIn) {
    BeginGuild();
    SignIn("player@practice.test");
    // The form belongs to the player who opened it, so the new player must not find it with the
    // old entries.
    EXPECT_TRUE(IsClosed());
}

} // namespace
