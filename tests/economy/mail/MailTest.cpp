/*
 * Drives the mailbox against a test server and compares what the player sees with the client's
 * state and with the requests the server has received. A test may first change the mails or set a
 * fault, then opens the view, taps or presses keys, and polls with RunUntil, because answers
 * arrive some frames later. Gold serves as proof of payment: it starts at 1250, and the mail with
 * rewards brings it to 1300. A fault must be set before the step that sends the request it is
 * meant for.
 */
#include "SignedIn.h"
#include "engine/core/SceneObject.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/MailsData.h"
#include "store/actions/RewardActions.h"

namespace {

constexpr const char* readPath = "/v1/mails/players/me/read-mail";
constexpr const char* claimPath = "/v1/mails/players/me/claim-mail";

/// Mila has an unread mail with 50 gold and two artifacts, an unread one without rewards, and an old one.
class MailTest : public SignedIn {
protected:
    // Gold() dereferences the loaded currencies, so they must be there before a test body starts.
    MailTest() { Finish(StoreActions::GetCurrencies()); }

    // Waits for the details, which need at least one mail. An empty box has no detailView and
    // would fail here.
    static void OpenBox() {
        Show(ViewNames::MailBox);
        EXPECT_TRUE(RunUntil([] { return Find("detailView") != nullptr; }));
    }
    /// The title of the open mail.
    static std::string Title() {
        // Looks inside detailView because the list has a titleText too. With "News" on top of the
        // list and "Second" open, TextOf finds "News" and this finds "Second".
        return Find("detailView")->Find("titleText")->GetComponent<Label>()->GetText();
    }
    // Reads the mail at the top of the list, so the list must not be empty.
    static bool IsClaimed() { return State().GetMails()->items.front().isClaimed; }
    static int Gold() { return State().GetCurrencies()->GetAmountInt("gold"); }
    /// Replaces Mila's mails on the server. The client sees them when it reloads.
    void Deliver(const Json& mails) const {
        server.Command("config", Json{{"players", {{mila, {{"mails", mails}}}}}}.ToText());
    }
    // Letters share one creation time by default, so without createdAt their order depends on the
    // id alone.
    static Json Letter(const std::string& id, const std::string& title, const Json& args = Json::Object(),
                       const std::string& createdAt = "2026-01-01T00:00:00Z") {
        return {{"id", id},
                {"title", title},
                {"content", ""},
                {"args", args},
                {"isRead", false},
                {"isClaimed", false},
                {"rewardsV2", Json::List()},
                {"createdAt", createdAt}};
    }
    // Keeps the given order, which lets a test deliver mails unsorted.
    static Json ListOf(std::initializer_list<Json> letters) {
        Json list = Json::List();
        for (const Json& one : letters) list.Add(one);
        return list;
    }
};

TEST_F(MailTest, MailsAreReadAndClaimedOnce) {
    OpenBox();
    EXPECT_EQ(Title(), "The kettle is on!");
    EXPECT_THAT(TextOf("contentText"), testing::HasSubstr("Yours,\nOtto Quill"));
    EXPECT_TRUE(RunUntil([] { return State().GetMails()->items.front().isRead; }));
    // The place is saved before the first tap because the button disappears once the claim
    // succeeds. Five taps there must lead to one request and one payment: 1250 + 50 = 1300.
    const Vec2 button = PlaceOf(*Find("buttonClaim"));
    for (int i = 0; i < 5; ++i) Hands::Tap(button);
    EXPECT_TRUE(RunUntil([] { return !Find("buttonClaim"); }));
    EXPECT_TRUE(Find("objectClaimed"));
    EXPECT_EQ(Gold(), 1300);
    EXPECT_EQ(CountRequests(claimPath), 1);
    EXPECT_EQ(CountRequests(readPath), 1);
}

TEST_F(MailTest, ClaimsDespiteAnIncompleteResponse) {
    OpenBox();
    // This answer reports success but says nothing about the rewards. The client must still mark
    // the mail as claimed and arrive at 1300 gold.
    Reply(claimPath, R"({"success": true, "message": "OK"})");
    Tap("buttonClaim");
    EXPECT_TRUE(RunUntil([] { return !Find("buttonClaim"); }));
    EXPECT_TRUE(IsClaimed());
    EXPECT_TRUE(RunUntil([] { return Gold() == 1300; })) << Gold();
}

TEST_F(MailTest, ReportsTheOutcomeOfAFailedClaim) {
    // With "status" the server refuses, and its own message is shown. With "close" the claim has
    // no effect, while with "cut" it takes effect although the answer is lost. "cut" must come
    // last, because it leaves nothing to claim.
    struct {
        const char* fault;
        const char* says;
        bool isClaimed;
    } const cases[] = {{"status", "Too heavy.", false},
                       {"close", "answer got lost", false},
                       {"cut", "answer got lost", true}};
    OpenBox();
    for (const auto& [fault, says, isClaimed] : cases) {
        SCOPED_TRACE(fault);
        server.Command("faults", Json{{"path", claimPath},
                                      {"do", fault},
                                      {"status", 409},
                                      {"body", {{"_error", 409270}, {"_errorMessage", "Too heavy."}}}}
                                     .ToText());
        Tap("buttonClaim");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        EXPECT_TRUE(Sees(ViewNames::MailBox));
        EXPECT_TRUE(RunUntil([&] { return IsClaimed() == isClaimed && (Gold() == 1300) == isClaimed; }));
    }
    EXPECT_TRUE(RunUntil([] { return !Find("buttonClaim"); }));
}

TEST_F(MailTest, TheOpenMailStaysOpenWhileItExists) {
    Deliver(ListOf({Letter("b", "Second"), Letter("a", "First")}));
    OpenBox();
    EXPECT_EQ(Title(), "First") << "equally old mails are sorted by id";
    Press(Key::Up); // it is the first mail
    Press(Key::Down);
    EXPECT_EQ(Title(), "Second");
    // There is no third mail, so the selection stays on the last one instead of wrapping around.
    Press(Key::Down);
    EXPECT_EQ(Title(), "Second");

    // A month newer than the default, so it sorts to the top although its id is the last.
    const Json news = Letter("c", "News", Json::Object(), "2026-02-01T00:00:00Z");
    Deliver(ListOf({Letter("a", "First"), Letter("b", "Second"), news}));
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return TextOf("titleText") == "News"; })) << "the newest mail comes first";
    EXPECT_EQ(Title(), "Second");

    // The open mail "b" is gone now, so the first of the remaining ones takes its place.
    Deliver(ListOf({Letter("a", "First"), news}));
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return Title() == "News"; }));

    Deliver(Json::List());
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return !Find("detailView"); }));
    EXPECT_THAT(TextOf("message"), testing::HasSubstr("Nobody has written yet."));
}

TEST_F(MailTest, AClosedMailboxMarksNothingAsRead) {
    // Holds back the list until the view is hidden. The mails then reach the state with no view
    // showing them.
    Break("/mails/players", "hold");
    Show(ViewNames::MailBox);
    UIManager::Instance()->Hide(ViewNames::MailBox);
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !State().GetMails()->items.empty(); }));
    Finish(StoreActions::GetCurrencies()); // this response arrives after those of earlier requests
    EXPECT_EQ(CountRequests(readPath), 0);
}

TEST_F(MailTest, PlayersOnlySeeTheirOwnMails) {
    OpenBox();
    SignIn("careful@practice.test");
    // Without this wait OpenBox could be content with Mila's detailView, and Title would read her
    // mail.
    EXPECT_TRUE(RunUntil([] { return !Find("detailView"); }));
    OpenBox();
    EXPECT_EQ(Title(), "Otto, you made it!");
}

TEST_F(MailTest, BattlePassMailsAppearAtHomeOnce) {
    const auto reward = [](const char* rank, const char* name) {
        return Json{{"showAtHome", true}, {"rank", rank}, {"passType", "normal"}, {"name", name}};
    };
    // The title's placeholder is filled from the arguments, and the size tag in the name is
    // dropped, so the first title reads "Mila rose".
    Deliver(ListOf({Letter("x", "{{name}} rose", reward("silver-3", "<size=90>Mila")),
                    Letter("y", "{{name}} rose again", reward("gold-2", "Mila"))}));
    Break(readPath, "status", 9); // marking the mails as read fails
    const auto goHome = [] { Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false}); };
    goHome();
    // Both popups are the same view, so the title is needed to tell when the first has given way
    // to the second.
    const auto isSeen = [](const std::string& title) {
        return Seen() == ViewNames::RewardPopup && TextOf("titleText") == title;
    };
    for (const auto& [title, won] : {std::pair("Mila rose", "Plant"), {"Mila rose again", "Gold"}}) {
        ASSERT_TRUE(RunUntil([&] { return isSeen(title); }));
        EXPECT_EQ(TextOf("nameText"), won);
        EXPECT_TRUE(RunUntil([&] {
            Press(Key::Escape); // ignored for the first moment
            return !isSeen(title);
        }));
    }
    ASSERT_TRUE(Sees(ViewNames::HomeCentre));
    EXPECT_TRUE(Find("mail")->Find("alert")->IsActiveInTree());
    UIManager::Instance()->HideAll(LayerType::Panel);
    goHome();
    // Gives a popup half a second to appear. RunUntil serves as a timer here, so its result is
    // ignored.
    const double end = Clock::RealTime() + 0.5;
    RunUntil([&] { return Clock::RealTime() > end; });
    EXPECT_EQ(Seen(), ViewNames::HomeCentre) << "these mails appear once per run";
}

} // namespace
