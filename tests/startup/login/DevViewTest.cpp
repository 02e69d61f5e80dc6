/*
 * Shows the view in which a developer chooses an environment and checks what it hands to its
 * callback. The callback stores environment and token in `confirmed`, which stays empty until the
 * view has confirmed something. A choice remembered in the "dev-env" preference is confirmed after
 * a short wait, so the tests set or omit it before Show() and then let time pass.
 */
#include "startup/login/DevView.h"

#include "LoginTest.h"
#include "ProjectFiles.h"
#include "engine/ui/Button.h"

namespace {

using testing::Pair;

class DevViewTest : public LoginTest {
protected:
    void Show() {
        UIManager::Instance()->Show(
            ViewNames::DevView,
            {.initData = DevViewData{[this](const std::string& environment, const std::string& token) {
                 confirmed = {environment, token};
             }}});
    }

    std::pair<std::string, std::string> confirmed;
};

TEST_F(DevViewTest, ConfirmsTheLastChoiceAutomatically) {
    for (const char* last : {"dev", "local", "production"}) {
        Preferences::SetText("dev-env", last);
        Show();
        // The chosen environment's button is the one that can't be clicked. Only production offers
        // a field for a token.
        EXPECT_FALSE(Find<Button>(last)->IsInteractable());
        EXPECT_EQ(Find("tokenLayer")->IsActive(), std::string_view(last) == "production");
        Run(1);
        EXPECT_THAT(confirmed, Pair("", "")) << "there is time for another choice";
        // Makes three seconds in all, so the wait must end between the first second and the third.
        Run(2);
        EXPECT_THAT(confirmed, Pair(last, ""));
        EXPECT_EQ(TopView(), "");
        // Without this, the next round would find the old result when it checks that nothing is
        // confirmed yet.
        confirmed = {};
        UIManager::Instance()->HideAll(true);
        Frame::Run(0.1);
    }
}

TEST_F(DevViewTest, WaitsForTheFirstChoice) {
    Show();
    Run(5);
    EXPECT_THAT(confirmed, Pair("", ""));
    Find<Button>("btnConfirm")->Click();
    // Without a remembered choice "dev" is preselected, but only the button confirms it.
    EXPECT_THAT(confirmed, Pair("dev", ""));
    EXPECT_EQ(Preferences::GetText("dev-env"), "dev");
}

TEST_F(DevViewTest, AcceptsAnotherChoiceAndAToken) {
    Preferences::SetText("dev-env", "dev");
    Show();
    for (const char* id : {"local", "production"}) {
        Find<Button>(id)->Click();
        EXPECT_FALSE(Find<Button>(id)->IsInteractable());
        EXPECT_TRUE(Find<Button>("dev")->IsInteractable());
    }
    // Longer than the automatic confirmation takes, so the clicks must have stopped it.
    Run(5);
    EXPECT_THAT(confirmed, Pair("", "")) << "the developer is still choosing";
    Find<InputField>("tokenInput")->SetText("token");
    Find<Button>("btnConfirm")->Click();
    EXPECT_THAT(confirmed, Pair("production", "token"));
}

TEST_F(DevViewTest, ReadsATokenWithTheCamera) {
    Preferences::SetText("dev-env", "production");
    Show();
    Find<Button>("btnScan")->Click();
    Run(2);
    EXPECT_TRUE(Find("scanner")->IsActive()) << "there is no camera yet";
    Press(Key::Escape);
    EXPECT_FALSE(Find("scanner")->IsActive());

    // The variable names a picture that takes the camera's place. It is set before the click that
    // starts the second scan.
    setenv("CLIENT_CAMERA", ProjectFile("tests/engine/platform/qr-code.png").c_str(), 1);
    Find<Button>("btnScan")->Click();
    Run(2);
    // The environment belongs to the whole process, so later tests would otherwise have a camera
    // too.
    unsetenv("CLIENT_CAMERA");
    EXPECT_FALSE(Find("scanner")->IsActive());
    Find<Button>("btnConfirm")->Click();
    EXPECT_THAT(confirmed, Pair("production", "token-42 ✓"));
}

} // namespace
