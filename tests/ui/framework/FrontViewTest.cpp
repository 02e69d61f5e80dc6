/*
 * Opens several views over each other and sends real pointer and key events to them. The popups'
 * answers are collected in one string, so its content shows which questions were answered, how,
 * and in what order. Timing matters throughout: a question ignores input just after it has come to
 * the front, so tests run 0.7 seconds before a tap that is meant to count.
 */
#include "UITest.h"
#include "engine/core/Frame.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"

namespace {

/// Tests which of several open views gets touches and keys, and which ones are visible.
class FrontViewTest : public UITest {
protected:
    BaseUIView* Ask(const std::string& question, const PopupOptions& options = {}) {
        // The question is copied because the answer comes long after Ask() has returned.
        const auto answer = [this, question](bool isSure) {
            answers += question + (isSure ? "yes " : "no ");
        };
        return Manager().ShowConfirmPopup("", question, answer, options);
    }
    static Vec2 PlaceOf(const BaseUIView* view, const std::string& button) {
        Vec2 place;
        view->GetObject()->Walk(true, [&](const SceneObject& one) {
            // Returning true ends the walk at the first match. If no object has the name, the
            // default place is returned.
            if (one.name == button) place = one.GetRectTransform()->GetWorldRect().Center();
            return one.name == button;
        });
        return place;
    }
    /// Returns whether the key was left to the scene.
    static bool PressEscape() {
        Do({.type = InputEvent::Type::KeyDown, .key = Key::Escape});
        // Has to be read between the two events, while the key press is still current.
        const bool isLeft = Input::WasPressed(Key::Escape);
        Do({.type = InputEvent::Type::KeyUp, .key = Key::Escape});
        Run(0.4);
        return isLeft;
    }
    static std::string SeenBackground() { return Manager().GetTopView(LayerType::Background); }

    std::string answers;
};

TEST_F(FrontViewTest, ClicksDontReachAViewThatHasJustOpened) {
    const BaseUIView* lower = Ask("Buy?");
    Ask("Hurry?");
    Frame::Run(0.02);
    // The popups have the same layout, so this point hits the ok button of whichever question is
    // in front.
    const Vec2 ok = PlaceOf(lower, "ok");
    Tap(ok);
    EXPECT_FALSE(PressEscape()) << "the scene doesn't get the key either";
    Tap(ok);
    EXPECT_EQ(answers, "") << "nobody can have read the question yet";

    Run(0.7);
    Tap(ok);
    // The second tap comes right after the first has closed the upper question, when the lower one
    // has just come to the front. It must be ignored, and so must the Return key.
    Tap(ok);
    Press(Key::Return);
    Run(0.7);
    EXPECT_EQ(answers, "Hurry?yes ") << "the lower question isn't answered";
    Tap(ok);
    EXPECT_EQ(answers, "Hurry?yes Buy?yes ");

    // The player can't have seen the question during a single long frame.
    Ask("Again?");
    // Both events are injected without a frame between them, so the one long frame below handles
    // the whole click. Its 2 seconds mustn't count as time to read.
    for (const auto type : {InputEvent::Type::PointerDown, InputEvent::Type::PointerUp})
        Stage::Inject({.type = type, .position = ok});
    Frame::Run(2);
    Run(0.1);
    EXPECT_EQ(answers, "Hurry?yes Buy?yes ");
}

TEST_F(FrontViewTest, RapidTapsAnswerOnlyOneQuestion) {
    const BaseUIView* lower = Ask("Pay?");
    Frame::Run(0.02);
    const Vec2 ok = PlaceOf(lower, "ok");
    // Goes on tapping for 3 seconds at different speeds. Even the slowest, 0.5 seconds, mustn't
    // get through to the lower question.
    for (const double pause : {0.5, 0.3, 0.12}) {
        Ask("Sure?");
        Run(0.7);
        for (double time = 0; time < 3; time += pause) {
            Tap(ok);
            Run(pause - 0.04);
        }
        EXPECT_EQ(answers, "Sure?yes ") << pause;
        answers.clear();
    }
    // Only a pause without taps makes the lower question answerable.
    Run(0.7);
    Tap(ok);
    EXPECT_EQ(answers, "Pay?yes ");
}

TEST_F(FrontViewTest, ScreensCanOpenEachOtherInACircle) {
    const auto open = [](const std::string& name) {
        Show(name, {.queueType = LayerQueueType::FreezeAllOthers, .background = {"Behind " + name}});
    };
    const auto expect = [](const std::string& name) {
        EXPECT_EQ(Seen(), name);
        EXPECT_EQ(SeenBackground(), name.empty() ? "" : "Behind " + name);
    };
    // B and C are opened again while they are already in the stack. Each opening counts as a step,
    // so the way back passes them twice.
    for (const char* name : {"A", "B", "C", "B", "C"}) {
        open(name);
        expect(name);
    }
    // Back the same way, step by step.
    for (const char* name : {"C", "B", "C", "B", "A"}) {
        expect(name);
        Manager().Hide(name);
    }
    expect("");

    for (const char* name : {"A", "B", "C"}) open(name);
    // B is hidden while it lies frozen below C. C stays, and hiding C then leads to A, skipping B.
    Manager().Hide("B");
    expect("C");
    Manager().Hide("C");
    expect("A");

    // D has no background, and A's must not show through in its place.
    Show("D", {.queueType = LayerQueueType::FreezeAllOthers});
    EXPECT_EQ(SeenBackground(), "");
    // B freezes nothing. When it goes, the background returns to D's, which is none, not to A's.
    Show("B", {.background = {"Behind B"}});
    Manager().Hide("B");
    EXPECT_EQ(SeenBackground(), "") << "A is still frozen";
    Manager().Hide("D");
    expect("A");
}

TEST_F(FrontViewTest, BackClosesTheFrontView) {
    Show("A", {.tapFaderToClose = false});
    Show("B");
    Ask("Leave?");
    Manager().ShowMessagePopup("", "Done", [this] { answers += "read "; });
    Manager().ShowLoading();
    Run(0.4);
    EXPECT_TRUE(PressEscape()) << "no view below a loading view handles the key";
    Manager().HideLoading();
    Run(0.4);

    // One key press closes one view, from the front: the message, the question (which counts as
    // no), then B. A isn't closable by its fader, so the key goes to the scene.
    EXPECT_FALSE(PressEscape());
    EXPECT_EQ(answers, "read ");
    EXPECT_FALSE(PressEscape());
    EXPECT_EQ(answers, "read Leave?no ");
    EXPECT_FALSE(PressEscape());
    EXPECT_EQ(Seen(), "A");
    EXPECT_TRUE(PressEscape()) << "it can't be closed";
    EXPECT_EQ(Seen(), "A");

    // Such a question stays open without an answer, and the key is left to the scene.
    Ask("Exit or retry?", {.closesOnBack = false});
    Run(0.4);
    EXPECT_TRUE(PressEscape());
    EXPECT_EQ(answers, "read Leave?no ");
}

TEST_F(FrontViewTest, ToastsAreAboveEverything) {
    // The toast comes first on purpose: the views opened after it must still be drawn below it.
    ToastHelper::Show("Press again to leave");
    Show("A", {.layerType = LayerType::Toast});
    Ask("Retry?");
    UIHelper::New("MaintenancePopup", nullptr);
    Frame::Run(0.02);
    // The last entry of the draw list is the one on top.
    const SceneObject* top = DrawList::Get().back()->GetObject();
    EXPECT_NE(top->GetComponent<BaseUIView>(), nullptr);
    EXPECT_EQ(top->GetComponent<BaseUIView>()->GetViewProperty().Name, "ToastMessage");
}

} // namespace
