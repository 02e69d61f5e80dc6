/*
 * Drives the manager's ready-made views: messages, questions, loading indicators and broadcasts.
 * Buttons are clicked directly instead of through pointer events, so popups can be answered
 * without waiting for them to accept input. Views are kept and reused after closing, which is why
 * several tests check that nothing of an earlier use is left over. Time passes only through Run(),
 * so the timeouts are exact.
 */
#include "UITest.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace {

/// Tests messages, questions, loading indicators and broadcasts.
class SystemViewsTest : public UITest {
protected:
    static void Press(const BaseUIView* popup, const std::string& button) {
        Inside(popup, button)->GetComponent<Button>()->Click();
    }
    static std::string TextOf(const BaseUIView* popup, const std::string& label) {
        return Inside(popup, label)->GetComponentInChildren<Label>(true)->GetText();
    }
    static bool IsSeen(const BaseUIView* view) { return view->GetObject()->IsActiveInTree(); }

private:
    static SceneObject* Inside(const BaseUIView* view, const std::string& name) {
        // Stays null if there is no such object. The callers above use the result unchecked, so
        // the name has to exist in the view.
        SceneObject* found = nullptr;
        view->GetObject()->Walk(true, [&](SceneObject& one) {
            if (one.name == name) found = &one;
            return found != nullptr;
        });
        return found;
    }
};

TEST_F(SystemViewsTest, AMessageCallsBackOnce) {
    int calls = 0;
    BaseUIView* first = Manager().ShowMessagePopup("Title", "One", [&] { ++calls; }, {.confirmText = "Fine"});
    EXPECT_EQ(TextOf(first, "ok"), "Fine");
    Press(first, "ok");
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(IsSeen(first));

    // The closed popup is used again. Its custom button text and its callback must be gone, so
    // `calls` stays at 1 below.
    BaseUIView* again = Manager().ShowMessagePopup("", "Two");
    EXPECT_EQ(again, first);
    EXPECT_EQ(TextOf(again, "messageText"), "Two");
    EXPECT_NE(TextOf(again, "ok"), "Fine");
    Press(again, "ok");
    EXPECT_EQ(calls, 1);
}

TEST_F(SystemViewsTest, APopupCanOpenTheNextOne) {
    for (const bool isStacked : {true, false}) {
        BaseUIView* second = nullptr;
        BaseUIView* first = Manager().ShowConfirmPopup(
            "", "Sure?",
            [&](bool isSure) {
                // Opens a popup from within the callback of another that is just closing, once
                // stacked and once not.
                if (isSure) second = Manager().ShowConfirmPopup("", "Really?", {}, {.stackPopup = isStacked});
            },
            {.stackPopup = isStacked});
        Press(first, "ok");
        // The callback runs inside Press(), so no frame is needed. The check stops the test before
        // a null pointer is used.
        ASSERT_NE(second, nullptr);
        EXPECT_TRUE(IsSeen(second));
        EXPECT_EQ(TextOf(second, "messageText"), "Really?");
        // The second popup has no callback of its own, and mustn't call the first one's.
        Press(second, "ok");
        EXPECT_FALSE(IsSeen(second));
    }
}

TEST_F(SystemViewsTest, PopupsCanBeStacked) {
    std::string answers;
    const auto answer = [&](bool isSure) { answers += isSure ? "yes " : "no "; };
    BaseUIView* lower = Manager().ShowConfirmPopup("", "One", answer);
    BaseUIView* upper = Manager().ShowOptionConfirmPopup("", "Two", "Stay", "Go", answer);
    // The first option is on the ok button and is reported as true, the second is on cancel.
    EXPECT_EQ(TextOf(upper, "ok") + TextOf(upper, "cancel"), "StayGo");
    EXPECT_EQ(Manager().GetCurrentView(), upper);
    Press(upper, "ok");
    EXPECT_EQ(Manager().GetCurrentView(), lower);
    Press(lower, "cancel");
    EXPECT_EQ(answers, "yes no ");

    // A popup that isn't stacked becomes the current view as well.
    BaseUIView* lonely = Manager().ShowMessagePopup("", "Three", {}, {.stackPopup = false});
    EXPECT_EQ(Manager().GetCurrentView(), lonely);
}

TEST_F(SystemViewsTest, PersonalViewsCloseWhenThePlayerChanges) {
    Show("A");
    Show("B", {.transition = ViewTransitionType::FadeIn, .queueType = LayerQueueType::FreezeAllOthers});
    std::string answers;
    const auto answer = [&](bool isSure) { answers += isSure ? "yes " : "no "; };
    // What marks this question as needed is `closesOnBack = false`: it survives the change of
    // player, whereas the other question is answered with no.
    const BaseUIView* needed =
        Manager().ShowConfirmPopup("", "Retry or exit?", answer, {.closesOnBack = false});
    const BaseUIView* personal = Manager().ShowConfirmPopup("", "Buy it?", answer);
    const BaseUIView* told = Manager().ShowMessagePopup("", "You have no gems.");
    SignalHub::Emit(PlayerChangedSignal{});
    Run(1);
    // Closing B would normally bring back A, which B had frozen. A must be gone too.
    EXPECT_EQ(Seen(), "");
    EXPECT_FALSE(IsSeen(personal) || IsSeen(told));
    EXPECT_TRUE(IsSeen(needed));
    // A single "no" comes from the personal question. The needed one is still open and unanswered.
    EXPECT_EQ(answers, "no ");
}

TEST_F(SystemViewsTest, LoadingViewsAreIndependent) {
    // References are used rather than pointers because a hidden view may be destroyed; the
    // reference then equals null.
    const Ref<BaseUIView> a = Manager().ShowLoading("a");
    const Ref<BaseUIView> b = Manager().ShowLoading("b");
    const Ref<BaseUIView> secondA = Manager().ShowLoading("a");
    EXPECT_NE(a, secondA);
    // Loading views don't count as the current view, although they are in front.
    EXPECT_EQ(Manager().GetCurrentView(), nullptr);
    // Two views have the tag "a". One call hides one of them, the later one, and an unknown tag
    // changes nothing.
    Manager().HideLoading("a");
    Manager().HideLoading("nobody's");
    Run(0.1);
    EXPECT_EQ(secondA, nullptr);
    EXPECT_TRUE(IsSeen(a) && IsSeen(b));
    Manager().HideLoading("b");
    Manager().HideLoading("a");
    EXPECT_EQ(Seen("Loading"), "");
}

TEST_F(SystemViewsTest, LoadingCanTimeOut) {
    BaseUIView* ended = nullptr;
    BaseUIView* view = Manager().ShowLoading("", 3, [&](BaseUIView* which) { ended = which; });
    // Has the same empty tag, but -1 gives it no time limit. It's there to show that the timeout
    // ends the right view.
    Manager().ShowLoading("", -1);
    Run(2.9);
    EXPECT_EQ(ended, nullptr);
    // The time is now 2.9 + 0.2 = 3.1 seconds, just past the limit of 3.
    Run(0.2);
    EXPECT_EQ(ended, view);
    EXPECT_FALSE(IsSeen(view));

    // `view` is reused for the tag "next". HideLoading() hides the other view, which has the empty tag.
    EXPECT_EQ(Manager().ShowLoading("next"), view);
    Manager().HideLoading();
    EXPECT_TRUE(IsSeen(view));
}

TEST_F(SystemViewsTest, AShortBroadcastCanBeFollowedByAnother) {
    Manager().ShowBroadcast("Blink", 0.1);
    // Long enough for the short broadcast to end completely, so that the next one has to start
    // afresh.
    Run(1.5);
    EXPECT_EQ(Seen("Broadcast"), "");
    const BaseUIView* view = Manager().ShowBroadcast("Next", 1);
    Run(0.5);
    EXPECT_TRUE(IsSeen(view));
    EXPECT_EQ(TextOf(view, "txtMessage"), "Next");
}

TEST_F(SystemViewsTest, BroadcastsRunOneAfterAnother) {
    BaseUIView* view = Manager().ShowBroadcast("One", 1, 2);
    Manager().ShowBroadcast("Two", 1);
    std::string seen;
    for (int i = 0; i < 3; ++i) {
        // Looks at 0.5, 1.6 and 2.7 seconds. "One" runs twice for a second each, so it is seen at
        // the first two times, and "Two" at the third.
        Run(i == 0 ? 0.5 : 1.1);
        seen += TextOf(view, "txtMessage") + " ";
    }
    EXPECT_EQ(seen, "One One Two ");
    // At 3.5 seconds "Two" has had its second, but the view isn't gone yet.
    Run(0.8);
    // A broadcast that arrives while the view fades out is shown, too.
    Manager().ShowBroadcast("Three", 1);
    Run(0.5);
    EXPECT_TRUE(IsSeen(view));
    EXPECT_EQ(TextOf(view, "txtMessage"), "Three");
    Run(2);
    EXPECT_FALSE(IsSeen(view));
}

} // namespace
