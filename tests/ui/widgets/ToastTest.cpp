/*
 * Checks how long toasts stay, whether taps pass through them, how an icon is sized and what the
 * maintenance popup counts down. The tests show a message, let frames run for a given time and
 * then read the objects that the widgets made. Plain toasts go through ToastHelper, the icon test
 * shows the view with its own data, and the popup is created directly and searched by object name.
 */
#include "../framework/UITest.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/texts/MaintenancePopup.h"
#include "ui/widgets/texts/ToastMessage.h"

namespace {

class ToastTest : public UITest {
protected:
    // Yields "(none)" if nothing below has the name, so a missing object differs from an empty
    // text. An object with that name must have a Label.
    static std::string TextOf(const std::string& name, SceneObject* below) {
        std::string text = "(none)";
        below->Walk(true, [&](const SceneObject& one) {
            if (one.name == name) text = one.GetComponent<Label>()->GetText();
            return one.name == name;
        });
        return text;
    }
};

TEST_F(ToastTest, LongerTextsStayLonger) {
    const auto seconds = [](const std::string& message) {
        ToastHelper::Show(message);
        double time = 0;
        // A toast that never goes away ends the loop at about 20 s, which the checks below reject.
        for (; time < 20 && !Seen("Toast").empty(); time += 0.1) Run(0.1);
        return time;
    };
    const double brief = seconds("Done!");
    const double lengthy = seconds("Your battle is still on. We are taking you back to it right now.");
    EXPECT_GT(brief, 1.5);
    EXPECT_GT(lengthy, brief + 2);
    EXPECT_LT(lengthy, 8);
}

TEST_F(ToastTest, LetsTouchesThrough) {
    Show("A", {.faderAlpha = 0});
    SceneObject* target = SceneObject::CreateRect("target", Find("Panel"));
    target->GetRectTransform()->Read("fill");
    target->AddComponent<Image>();
    int clicks = 0;
    target->AddComponent<Button>()->onClick.Add(Callback<>([&] { ++clicks; }));
    ToastHelper::Show("Hello");
    ToastHelper::ShowTop("Hello");
    Run(1);
    EXPECT_NE(Seen("Toast"), "");
    const Vec2 screen = Manager().GetObject()->GetRectTransform()->GetWorldRect().Size();
    // Ten taps go down the middle, from 5% to 95% of the height. Those that land on a toast must
    // reach the button too.
    for (float y = 0.05f; y < 1; y += 0.1f) Tap({screen.x / 2, screen.y * y});
    EXPECT_EQ(clicks, 10);
}

TEST_F(ToastTest, ShowsAnIcon) {
    const auto wide = std::make_shared<const Sprite>(
        Sprite{.name = "wide", .texture = Texture::White(), .rect = {0, 0, 200, 100}});
    BaseUIView* toast = Show(ViewNames::ToastMessage,
                             {.layerType = LayerType::Toast, .initData = ToastMessageData{"Hi", wide}});
    Run(0.1);
    // The first Image found is a fallback; an object named iconImage takes precedence.
    const auto* icon = toast->GetObject()->GetComponentInChildren<Image>();
    toast->GetObject()->Walk(true, [&](const SceneObject& one) {
        if (one.name == "iconImage") icon = one.GetComponent<Image>();
        return false;
    });
    // The sprite is 200 by 100, so the icon must be twice as wide as it is high.
    const Vec2 size = icon->GetRectTransform()->GetSize();
    EXPECT_FLOAT_EQ(size.y, 0.8f * icon->GetObject()->GetParent()->GetRectTransform()->GetSize().y);
    EXPECT_FLOAT_EQ(size.x, 2 * size.y);
    // A toast without an icon must hide the one left from the toast before.
    ToastHelper::Show("Hi");
    EXPECT_FALSE(icon->GetObject()->IsActiveInTree());
}

TEST_F(ToastTest, MaintenancePopupCountsDown) {
    auto* popup = UIHelper::New<MaintenancePopup>("MaintenancePopup", nullptr);
    ASSERT_TRUE(popup);
    const auto remaining = [&] { return TextOf("textRemain", popup->GetObject()); };
    // 90,062 s are 86,400 + 3,600 + 60 + 2, so one second later each unit shows 1.
    popup->Show(90'062, "Back soon");
    // The countdown has to go on while scaled time stands still. The scale is global, so the test
    // sets it back to 1 at its end.
    Clock::SetScale(0);
    Run(1);
    EXPECT_EQ(remaining(), "01d  01h  01m  01s");
    EXPECT_EQ(TextOf("textMessage", popup->GetObject()), "Back soon");
    popup->Show(2, "");
    Run(1.5);
    EXPECT_EQ(remaining(), "");
    popup->Show(1e12, "");
    EXPECT_EQ(remaining(), "");
    Clock::SetScale(1);
}

} // namespace
