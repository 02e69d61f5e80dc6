#include "startup/login/DevView.h"

#include "LoginTest.h"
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

TEST_F(DevViewTest, ConfirmsTheLastChoiceByItself) {
    const std::pair<const char*, const char*> cases[] = {
        {"", "dev"}, {"local", "local"}, {"production", "production"}, {"elsewhere", "dev"}};
    for (const auto& [stored, expected] : cases) {
        Preferences::SetText("dev-env", stored);
        Show();
        EXPECT_FALSE(Find<Button>(expected)->IsInteractable());
        EXPECT_EQ(Find("tokenLayer")->IsActive(), std::string_view(expected) == "production");
        Frame::Run(0.1);
        EXPECT_THAT(confirmed, Pair("", "")) << "it is seen for a frame";
        Frame::Run(0.1);
        EXPECT_THAT(confirmed, Pair(expected, ""));
        EXPECT_EQ(Preferences::GetText("dev-env"), expected);
        EXPECT_EQ(TopView(), "");
        confirmed = {};
        UIManager::Instance()->HideAll(true);
        Frame::Run(0.1);
    }
}

TEST_F(DevViewTest, TakesAnotherChoiceAndAToken) {
    Show();
    for (const char* id : {"local", "production"}) {
        Find<Button>(id)->Click();
        EXPECT_FALSE(Find<Button>(id)->IsInteractable());
        EXPECT_TRUE(Find<Button>("dev")->IsInteractable());
    }
    Find<InputField>("tokenInput")->SetText("token");
    Find<Button>("btnConfirm")->Click();
    EXPECT_THAT(confirmed, Pair("production", "token"));
}

} // namespace
