/*
 * Drives the login panel by touch and keyboard, through the captcha and the second factor, up to
 * the callback that reports a login. SetUp() opens the panel, whose callback counts in `logins`,
 * so a test can tell a missing login from a repeated one. PreparePuzzle() has to run before the
 * action that requests a captcha, because it fixes the puzzle and sets `steps`, which
 * SolvePuzzle() uses. Server faults are set just before the request they should meet.
 */
#include "startup/login/EmailLoginPanel.h"

#include "LoginTest.h"
#include "economy/wallet/Keldrift.h"
#include "engine/data/Hash.h"
#include "models/LoginData.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

constexpr const char* loginPath = "/v2/public/auth/login";
constexpr const char* captchaPath = "/captcha-srv/check";

class EmailLoginPanelTest : public LoginTest {
protected:
    void SetUp() override {
        LoginTest::SetUp();
        Open();
    }
    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }

    void Open() {
        UIManager::Instance()->Show(ViewNames::LoginPanel,
                                    {.initData = LoginPanelData{[this] { ++logins; }}});
        // A new view ignores input for a moment, as ADoubleClickDoesNotAnswerTheCaptcha shows, so
        // the panel gets time before a test uses it.
        Look();
    }
    static void Fill(const std::string& email, const std::string& password) {
        Find<InputField>("emailInput")->SetText(email);
        Find<InputField>("passwordInput")->SetText(password);
    }
    /// Makes the server repeat a puzzle whose solution is known.
    void PreparePuzzle() {
        const Json puzzle = Json::Parse(server.Ask(captchaPath, "{}").body);
        // Counts the taps on "turnLeft": a solution of 120 gives 4.
        steps = static_cast<int>(puzzle["solution"].Integer()) / 30;
        // With status 200 the "fault" is an ordinary answer, only with a body that the test has
        // chosen.
        Fail(captchaPath, 200, puzzle);
    }
    void Fail(const std::string& path, int status, const Json& body) const {
        const Json fault{{"path", path}, {"do", "status"}, {"status", status}, {"body", body}};
        server.Command("faults", fault.ToText());
    }
    void SolvePuzzle() const {
        // A failed ASSERT leaves only this method. The calling test goes on and fails at its next
        // check.
        ASSERT_TRUE(WaitFor(ViewNames::RotateCaptcha));
        for (int i = 0; i < steps; ++i) Tap("turnLeft");
        Tap("submit");
    }
    /// Submits the filled panel and solves the captcha.
    void LogIn() {
        // The tap below requests the puzzle, so the server must know by then which one to send.
        PreparePuzzle();
        Tap("btnLogin");
        SolvePuzzle();
    }
    /// Checks that the field is marked and focused, and that its label shows the text.
    static void ExpectError(const std::string& field, const std::string& label, const std::string& text) {
        EXPECT_THAT(TextOf(label), HasSubstr(text));
        EXPECT_TRUE(Find<InputField>(field)->IsWrong());
        EXPECT_TRUE(Find<InputField>(field)->IsFocused());
    }
    static std::string AccountToken() { return GameServerAPI::Store()->GetLoginData()->accountToken; }

    // Grows with each call of the panel's callback. Tests compare it with 1 to notice a second
    // call too.
    int logins = 0;
    // Set by PreparePuzzle(). AWrongCaptchaLeadsToAnother changes it to give a wrong answer.
    int steps = 0;
};

TEST_F(EmailLoginPanelTest, LogsInByTouch) {
    // Has to exist before the login starts, or secrets logged early would go unnoticed.
    const Log::Capture log;
    Fill("player@practice.test", "practice");
    LogIn();
    ASSERT_TRUE(RunUntil([&] { return logins == 1; }));
    EXPECT_FALSE(AccountToken().empty());
    EXPECT_EQ(TopView(), "");
    EXPECT_FALSE(IsWaiting());

    for (const std::string& secret :
         {std::string("practice\""), Hash::Hex(Hash::Sha256("practice")), AccountToken()})
        EXPECT_THAT(log.Text(), Not(HasSubstr(secret)));

    Open();
    EXPECT_EQ(Find<InputField>("emailInput")->GetText(), "player@practice.test")
        << "the address is remembered";
    EXPECT_EQ(Find<InputField>("passwordInput")->GetText(), "");
    EXPECT_TRUE(Find<InputField>("passwordInput")->IsFocused()) << "the first empty field is focused";
}

TEST_F(EmailLoginPanelTest, LogsInByKeyboard) {
    PreparePuzzle();
    Type("player@practice.test");
    Press(Key::Return);
    Type("practice");
    Press(Key::Return);
    ASSERT_TRUE(WaitFor(ViewNames::RotateCaptcha));
    // The first Tab leads to the button that turns the picture, and two more lead to the one that
    // submits it.
    Press(Key::Tab);
    for (int i = 0; i < steps; ++i) Press(Key::Return);
    Press(Key::Tab);
    Press(Key::Tab);
    Press(Key::Return);
    EXPECT_TRUE(RunUntil([&] { return logins == 1; }));
}

TEST_F(EmailLoginPanelTest, KeysMoveTheSelectionInOrder) {
    const char* order[] = {"emailInput", "passwordInput", "btnLogin", "zemboIdBtn", "btnPractice"};
    const auto selected = [] { return EventSystem::GetSelected() ? EventSystem::GetSelected()->name : ""; };
    // The fifth Tab is pressed on the last widget and must leave the selection there.
    for (const char* id : order) {
        EXPECT_EQ(selected(), id);
        Press(Key::Tab);
    }
    EXPECT_EQ(selected(), order[4]) << "there is nothing after the last widget";
    // Goes one widget back, and Up another one, from index 4 to index 2.
    Press(Key::Tab, true);
    Press(Key::Up);
    EXPECT_EQ(selected(), order[2]);
    Press(Key::Down);
    EXPECT_EQ(selected(), order[3]);

    UIManager::Instance()->ShowMessagePopup("", "Read this first");
    Press(Key::Tab);
    EXPECT_EQ(selected(), "ok") << "nothing under a message is selected";
}

TEST_F(EmailLoginPanelTest, ReportsEmptyFields) {
    Tap("btnLogin");
    ExpectError("emailInput", "emailError", "Please enter");
    Type("player@practice.test");
    EXPECT_EQ(TextOf("emailError"), "") << "typing clears the error";
    Tap("btnLogin");
    ExpectError("passwordInput", "passwordError", "Please enter");
    // The empty fields are noticed before anything is sent, so the player doesn't solve a captcha
    // in vain.
    EXPECT_THAT(Asked(captchaPath), IsEmpty());
}

TEST_F(EmailLoginPanelTest, RepeatedTapsSendOneRequest) {
    // The answer is held back until "release", so the further taps and the Return key arrive while
    // the first request is still open.
    server.Command("faults", R"({"path": "/captcha-srv", "do": "hold"})");
    Fill("player@practice.test", "practice");
    Tap("btnLogin", 5);
    EXPECT_TRUE(IsWaiting());
    Press(Key::Return);
    server.Command("release", "{}");
    ASSERT_TRUE(WaitFor(ViewNames::RotateCaptcha));
    EXPECT_THAT(Asked(captchaPath), SizeIs(1));
}

TEST_F(EmailLoginPanelTest, ADoubleClickDoesNotAnswerTheCaptcha) {
    Tap("btnPractice");
    ASSERT_TRUE(RunUntil([] { return TopView() == ViewNames::RotateCaptcha; }));
    // Only 0.05 seconds after the captcha appears, neither the tap nor Escape may have an effect.
    // After Look() the same tap counts.
    Run(0.05);
    Tap("submit");
    Press(Key::Escape);
    EXPECT_EQ(TopView(), ViewNames::RotateCaptcha);
    Look();
    Tap("submit");
    EXPECT_TRUE(RunUntil([&] { return Asked("/captcha-srv/submit").size() == 1; }));
}

TEST_F(EmailLoginPanelTest, OffersThePracticeAccountOnlyOnThePracticeServer) {
    PreparePuzzle();
    Tap("btnPractice");
    SolvePuzzle();
    EXPECT_TRUE(RunUntil([&] { return logins == 1; }));

    // With another account service the panel must hide the practice account, which was usable a
    // moment ago.
    EnvironmentConfig::TiravoPrefix = "https://accounts.example.com/v2";
    Open();
    EXPECT_FALSE(Find("practice")->IsActive());
}

TEST_F(EmailLoginPanelTest, ShowsWhyTheAccountServiceRefuses) {
    Fill("player@practice.test", "wrong");
    LogIn();
    ASSERT_TRUE(WaitFor(ViewNames::LoginPanel));
    ExpectError("passwordInput", "passwordError", "don't match");

    // A second factor without a token for it, and an error without a translated message.
    for (const Json& body : {Json{{"code", 400025}, {"message", "Locked"}, {"details", Json::Object()}},
                             Json{{"code", 1}, {"message", "Locked"}}}) {
        Fail(loginPath, 400, body);
        // The panel keeps its fields after a refusal, so they aren't filled again.
        LogIn();
        ASSERT_TRUE(WaitFor(ViewNames::LoginPanel));
        ExpectError("passwordInput", "passwordError", "Locked");
    }
    EXPECT_EQ(logins, 0);
}

TEST_F(EmailLoginPanelTest, OffersARetryAfterAnError) {
    Fill("player@practice.test", "practice");
    // The body is a JSON text and not an object, so it has no code or message to show beside a
    // field. The panel offers a retry instead.
    Fail(loginPath, 502, "no object");
    LogIn();
    ASSERT_TRUE(WaitFor(ViewNames::CommonConfirmPopup));
    Tap("cancel");
    EXPECT_EQ(TopView(), ViewNames::LoginPanel);
    Look();

    server.Command("faults", R"({"path": "/captcha-srv", "do": "close", "times": 9})");
    Tap("btnLogin");
    ASSERT_TRUE(WaitFor(ViewNames::CommonConfirmPopup));
    // Ends the faults that are left of the nine. PreparePuzzle() asks the same path and would get
    // no puzzle without this.
    server.Command("reset", "{}");
    PreparePuzzle();
    // Repeats the login by itself, so "btnLogin" isn't tapped again.
    Tap("ok");
    SolvePuzzle();
    EXPECT_TRUE(RunUntil([&] { return logins == 1; }));
}

TEST_F(EmailLoginPanelTest, AWrongCaptchaLeadsToAnother) {
    Fill("player@practice.test", "practice");
    PreparePuzzle();
    // One turn too many: a puzzle that needs 3 gets 4.
    ++steps;
    Tap("btnLogin");
    SolvePuzzle();
    ASSERT_TRUE(WaitFor(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextOf("messageText"), HasSubstr("try again"));
    Press(Key::Tab);
    Press(Key::Return);
    Look();
    // Also sets `steps` back to the right number for the new puzzle.
    PreparePuzzle();
    Press(Key::Return);
    SolvePuzzle();
    EXPECT_TRUE(RunUntil([&] { return logins == 1; }));
}

TEST_F(EmailLoginPanelTest, AsksForTheSecondFactor) {
    const Log::Capture log;
    Fill("careful@practice.test", "practice");
    LogIn();
    ASSERT_TRUE(WaitFor(ViewNames::VerifyCodeDialog));
    Type("111111");
    Press(Key::Return);
    ASSERT_TRUE(WaitFor(ViewNames::VerifyCodeDialog));
    EXPECT_THAT(TextOf("errorText"), HasSubstr("not the code"));
    // The right code gets lost on the way. The dialog must say so in other words than for a wrong
    // code, and accept the same code afterwards.
    server.Command("faults", R"({"path": "/2fa/verify", "do": "close"})");
    Type("246810");
    Press(Key::Return);
    ASSERT_TRUE(WaitFor(ViewNames::VerifyCodeDialog));
    EXPECT_THAT(TextOf("errorText"), HasSubstr("reach the server"));
    Type("246810");
    Tap("buttonSubmit");
    ASSERT_TRUE(RunUntil([&] { return logins == 1; }));
    EXPECT_FALSE(AccountToken().empty());
    EXPECT_THAT(log.Text(), Not(HasSubstr("246810")));
}

TEST_F(EmailLoginPanelTest, RequestsAnotherCode) {
    Fill("careful@practice.test", "practice");
    LogIn();
    ASSERT_TRUE(WaitFor(ViewNames::VerifyCodeDialog));
    Run(20);
    // Another code needs another captcha, so a new puzzle is prepared before the tap.
    PreparePuzzle();
    Tap("buttonResend");
    SolvePuzzle();
    EXPECT_TRUE(WaitFor(ViewNames::VerifyCodeDialog));
    // The new code comes from a second login request, sent without a return to the panel.
    EXPECT_THAT(Asked(loginPath), SizeIs(2));
}

} // namespace
