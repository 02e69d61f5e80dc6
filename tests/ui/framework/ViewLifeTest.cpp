/*
 * Steers the UIManager through StoryViews and compares two records with what is expected: the
 * `story` of hooks that have run, and the names that Seen finds in a layer. A reaction in
 * StoryView::react runs inside a hook, so a test can show, hide or destroy views while the manager
 * is still busy with another call. Delays and transitions advance through Run and Frame::Run,
 * which lets a test look shortly before and shortly after something is due. Each test starts from
 * the empty scene of UITest and names its views anew.
 */
#include "UITest.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using enum ViewTransitionType;

class ViewLifeTest : public UITest {};

// Writes the manager's announcements into the same `story` as the hooks, so that one list shows
// their order: listeners hear of a change after the view's own hook has run.
class Witness : public Object {
public:
    Witness() {
        UIManager::onUIVisibleChanged.Add(this, [](BaseLayerView*, BaseUIView* view, UIMotion motion) {
            story.push_back(view->GetViewProperty().Name +
                            (motion == UIMotion::Shown ? " told shown" : " told hidden"));
        });
    }
};

TEST_F(ViewLifeTest, RunsHooksInOrder) {
    const Witness witness;
    // The 5 travels through the options to OnBeforeShow and appears as "A before 5". The next Show
    // passes no data, which gives a plain "A before".
    BaseUIView* view = Show("A", {.initData = 5});
    EXPECT_THAT(story, ElementsAre("A created", "A before 5", "A shown", "A told shown"));
    EXPECT_EQ(Manager().GetCurrentView(), view);

    story.clear();
    // Showing a visible view again creates nothing: the same object comes back and "created" is
    // missing from the story, but the other hooks and the announcement run once more.
    EXPECT_EQ(Show("A"), view);
    Manager().Hide("A");
    EXPECT_THAT(story,
                ElementsAre("A before", "A shown", "A told shown", "A leaves", "A hided", "A told hidden"));
    EXPECT_EQ(Manager().GetCurrentView(), nullptr);
    EXPECT_FALSE(Find("Panel")->IsActive());

    // A plain Hide keeps the object for the next Show. After HideAndDestroy, a new one has to be
    // made.
    EXPECT_EQ(Show("A"), view);
    view->HideAndDestroy();
    EXPECT_NE(Show("A"), view);
}

TEST_F(ViewLifeTest, QueueTypesHideOrFreezeOtherViews) {
    using enum LayerQueueType;
    // `panel` and `popup` are what is visible while C is open, `afterwards` is which panels are
    // left once it is hidden. HidePrevious closes B for good, so "A C" becomes "A". FreezeLayer
    // merely puts A and B aside, so "C" becomes "A B" again.
    const struct {
        LayerQueueType rule;
        const char* panel;
        const char* popup;
        const char* afterwards;
    } cases[] = {
        {Normal, "A B C", "D", "A B"},  {HidePrevious, "A C", "D", "A"},   {HideAll, "C", "D", ""},
        {FreezeLayer, "C", "D", "A B"}, {FreezeAllOthers, "C", "", "A B"},
    };
    for (const auto& [rule, panel, popup, afterwards] : cases) {
        SCOPED_TRACE(NameOf(rule));
        Show("A");
        Show("B");
        // Views of the type DoNotUsePopup live in the layer object named "Popup", which is where D
        // is looked for below.
        Show("D", {.layerType = LayerType::DoNotUsePopup});
        // The message is in the System layer, which has to stay visible under every rule, even
        // FreezeAllOthers.
        Manager().ShowMessagePopup("", "Hello");
        Show("C", {.queueType = rule});
        EXPECT_EQ(Seen(), panel);
        EXPECT_EQ(Seen("Popup"), popup);
        EXPECT_NE(Seen("System"), "");
        Manager().Hide("C");
        EXPECT_EQ(Seen(), afterwards);
        EXPECT_EQ(Seen("Popup"), "D");
        Manager().HideAll(true);
    }
}

TEST_F(ViewLifeTest, AFrozenViewThatIsHiddenStaysHidden) {
    Show("A");
    Show("B", {.queueType = LayerQueueType::FreezeLayer});
    // A is already invisible here, as B has frozen it. Hiding it must also strike it from the
    // views that B brings back when it closes.
    Manager().Hide("A");
    Manager().Hide("B");
    EXPECT_EQ(Seen(), "");
}

TEST_F(ViewLifeTest, AFrozenViewCanFreezeOthers) {
    const auto takeOver = [](const char* name) {
        Show(name, {.queueType = LayerQueueType::FreezeAllOthers});
    };
    // Drops the reactions first, so that no hook answers this hide by opening yet another view.
    const auto close = [](const char* name) {
        StoryView::react.clear();
        Manager().Hide(name);
        return Seen();
    };
    // While B is still freezing A, A's hook opens C, which freezes B in turn. Closing C therefore
    // brings back B alone, since A is still frozen by B.
    StoryView::react["A frozen"] = [&](StoryView&) { takeOver("C"); };
    Show("A");
    takeOver("B");
    EXPECT_EQ(Seen(), "C");
    EXPECT_EQ(close("C"), "B");

    // A is hidden while frozen, and its hook reopens it as the view that freezes B. Closing the
    // views one by one then uncovers B and finally nothing: A must not return from the first
    // freezing.
    StoryView::react["A hided"] = [&](StoryView&) { takeOver("A"); };
    Manager().Hide("A");
    EXPECT_EQ(Seen(), "A");
    EXPECT_EQ(close("A"), "B");
    EXPECT_EQ(close("B"), "");
}

TEST_F(ViewLifeTest, HooksCanShowAndHideViews) {
    // The view is reopened before Hide has returned, and the rest of that Hide must not close it
    // again.
    StoryView::react["A hided"] = [](StoryView&) { Show("A"); };
    Show("A");
    Manager().Hide("A");
    EXPECT_EQ(Seen(), "A");
    StoryView::react.clear();

    // A view that hides itself before it is shown cancels the showing. Show then returns null, and
    // A stays as it was.
    StoryView::react["B before"] = [](StoryView& view) { view.Hide(); };
    EXPECT_EQ(Show("B"), nullptr);
    EXPECT_EQ(Seen(), "A");

    // C appears while HideAll is still at work and must not be swept away with the views that were
    // open when it began.
    StoryView::react["A hided"] = [](StoryView&) { Show("C"); };
    Manager().HideAll(LayerType::Panel);
    EXPECT_EQ(Seen(), "C");

    // The frozen view closes the very view that is freezing it. C has to come back, although D was
    // still being shown at that moment.
    StoryView::react["C frozen"] = [](StoryView&) { Manager().Hide("D"); };
    Show("D", {.queueType = LayerQueueType::FreezeLayer});
    EXPECT_EQ(Seen(), "C");

    // Now C destroys itself while being frozen, and its last hook throws. The exception has to end
    // up in the log, D must still open and close, and nothing may try to bring C back.
    StoryView::react["C frozen"] = [](StoryView& view) { view.HideAndDestroy(); };
    StoryView::react["C hided"] = [](StoryView&) { throw std::runtime_error("careless"); };
    const Log::Capture log;
    Show("D", {.queueType = LayerQueueType::FreezeLayer});
    Manager().Hide("D");
    EXPECT_EQ(Seen(), "");
    EXPECT_TRUE(log.Contains("careless"));
}

TEST_F(ViewLifeTest, AViewWithoutALayoutLeavesNothingBehind) {
    const Log::Capture log;
    EXPECT_EQ(Show("Nowhere", {.background = {"DecoredPopupBG", BGType::Prefab}}), nullptr);
    EXPECT_TRUE(log.Contains("Nowhere"));
    EXPECT_EQ(Seen("Background"), "");
    EXPECT_FALSE(Find("Panel")->IsActive());
    // The background requested for the failed view must not turn up behind the next one either.
    Show("A");
    EXPECT_EQ(Seen("Background"), "");
}

TEST_F(ViewLifeTest, TheTopBackgroundIsRightBelowItsLayer) {
    // One background canvas moves between the layers: its order is 99 below the panels and 199
    // below the popups, and it returns to 99 with the older background when the popup closes.
    const auto order = [] { return Find("Background")->GetComponent<Canvas>()->GetSortingOrder(); };
    const BaseUIView* view = Show("A", {.background = {"Plain"}});
    // No alpha was requested. A view with its own background simply gets no dimming fader.
    EXPECT_EQ(view->GetViewProperty().FaderAlpha, 0);
    EXPECT_EQ(Manager().GetTopView(LayerType::Background), "Plain");
    EXPECT_EQ(order(), 99);

    Show("B", {.layerType = LayerType::DoNotUsePopup, .background = {"DecoredPopupBG", BGType::Prefab}});
    EXPECT_EQ(Manager().GetTopView(LayerType::Background), "DecoredPopupBG");
    EXPECT_EQ(order(), 199);
    Manager().Hide("B", LayerType::DoNotUsePopup);
    EXPECT_EQ(Manager().GetTopView(LayerType::Background), "Plain");
    EXPECT_EQ(order(), 99);

    // A view that freezes the others hides their background, too, unless it has its own.
    Show("C", {.queueType = LayerQueueType::FreezeAllOthers});
    EXPECT_EQ(Seen("Background"), "");
    Manager().Hide("C");
    EXPECT_NE(Seen("Background"), "");
    Show("D", {.queueType = LayerQueueType::FreezeAllOthers, .background = {"Plain"}});
    EXPECT_NE(Seen("Background"), "");
    Manager().Hide("D");
    Manager().Hide("A");
    EXPECT_EQ(Seen("Background"), "");
}

TEST_F(ViewLifeTest, ADelayedHideBlocksTouchesUntilItIsOver) {
    const auto isBlocked = [] {
        return Manager().GetObject()->Walk(false,
                                           [](const SceneObject& one) { return one.name == "blockUI"; });
    };
    BaseUIView* view = Show("A");
    Show("B");
    // The view stays visible for the whole delay: it is still there after 0.9 seconds and gone
    // after 1.1.
    view->Hide(None, 1);
    EXPECT_TRUE(isBlocked());
    Run(0.9);
    EXPECT_EQ(Seen(), "A B");
    Run(0.2);
    EXPECT_EQ(Seen(), "B");
    EXPECT_FALSE(isBlocked());

    // The block also ends if the view is deactivated or shown again.
    Show("A")->Hide(None, 1);
    // This bypasses the manager, so the block has to notice by itself that its view was
    // deactivated.
    view->GetObject()->SetActive(false);
    EXPECT_FALSE(isBlocked());
    Show("A")->Hide(None, 1);
    Show("A");
    EXPECT_FALSE(isBlocked());
    // Both cancelled delays would have ended by now. A is still open, and in front of B because it
    // was shown last.
    Run(2);
    EXPECT_EQ(Seen(), "B A");
}

TEST_F(ViewLifeTest, ViewsFrozenWhileClosingStayClosed) {
    Show("A");
    Show("B")->Hide(None, 1);
    Show("C", {.queueType = LayerQueueType::FreezeAllOthers});
    // Freezing completes B's pending hide at once, before the delay has passed. Otherwise B would
    // count as frozen and return when C closes.
    EXPECT_EQ(std::ranges::count(story, "B hided"), 1);
    Run(2);
    Manager().Hide("C");
    EXPECT_EQ(Seen(), "A");
}

TEST_F(ViewLifeTest, TransitionsFinishAndHaveCounterparts) {
    Frame::Run(0); // so that the transition can't rely on the last frame's duration
    BaseUIView* view = Show("A", {.transition = ScaleIn});
    Frame::Run(0.05);
    EXPECT_LT(view->GetTransform()->GetLocalScale().x, 0.5f);
    Manager().Hide("A"); // ignored, as the view is still appearing
    Run(1);
    EXPECT_EQ(view->GetTransform()->GetLocalScale().x, 1);
    // Nothing follows "A shown", so the ignored hide has not run a hook.
    EXPECT_EQ(story.back(), "A shown");

    // No transition is given, yet the view shrinks: hiding plays the counterpart of the ScaleIn it
    // was shown with.
    Manager().Hide("A");
    Run(0.1);
    EXPECT_LT(view->GetTransform()->GetLocalScale().x, 0.9f);
    EXPECT_EQ(Seen(), "A");
    Run(0.4);
    EXPECT_EQ(Seen(), "");
    // The scale is reset after the hiding, or the next Show without a transition would present a
    // tiny view.
    EXPECT_EQ(view->GetTransform()->GetLocalScale().x, 1);

    Show("A")->Hide(FadeOut);
    Run(0.1);
    EXPECT_LT(view->GetComponent<CanvasGroup>()->GetAlpha(), 0.9f);
    // Showing the view again cancels the hiding.
    Show("A");
    Run(0.5);
    EXPECT_EQ(Seen(), "A");
    EXPECT_EQ(view->GetComponent<CanvasGroup>(), nullptr);

    // A group that is already there with alpha 0 must be used by the fade and not keep the view
    // invisible.
    view->GetObject()->AddComponent<CanvasGroup>()->SetAlpha(0);
    Show("A", {.transition = FadeIn});
    Run(0.1);
    EXPECT_THAT(view->GetComponent<CanvasGroup>()->GetAlpha(),
                testing::AllOf(testing::Gt(0), testing::Lt(1)));
    Manager().HideAll(LayerType::Panel, true); // even during a transition
    EXPECT_EQ(Seen(), "");
    Run(0.5);
}

TEST_F(ViewLifeTest, ATapBesideAViewClosesIt) {
    Show("A");
    Show("B", {.tapFaderToClose = false});
    Show("C");
    Run(0.4);
    // The first tap closes C, which is on top. The second one hits B, which refuses to close and
    // also shields A behind it.
    Tap({10, 10});
    EXPECT_EQ(Seen(), "A B");
    Run(0.4);
    Tap({10, 10});
    EXPECT_EQ(Seen(), "A B");
    Manager().Hide("B");
    Run(0.4);
    Tap({10, 10});
    EXPECT_EQ(Seen(), "");

    Show("D", {.background = {"Plain"}});
    Run(0.4);
    Tap({10, 10});
    EXPECT_EQ(Seen(), "D") << "nothing is dimmed around a page";
}

TEST_F(ViewLifeTest, OnlyToastsLetTouchesThrough) {
    Show("A");
    Show("B", {.layerType = LayerType::Toast, .faderAlpha = 0});
    Run(0.4);
    // B has no fader, so the tap passes through the toast and closes A, while B itself stays.
    Tap({10, 10});
    EXPECT_EQ(Seen(), "");
    EXPECT_EQ(Seen("Toast"), "B");

    Show("A");
    // This toast keeps its default fader, which stops the same tap before it reaches A.
    Show("C", {.layerType = LayerType::Toast, .tapFaderToClose = false});
    Run(0.4);
    Tap({10, 10});
    EXPECT_EQ(Seen(), "A");
}

TEST_F(ViewLifeTest, EachSceneHasItsOwnManager) {
    Scenes::Add("next", [] {});
    // A Ref turns null when its object is destroyed, so it can tell that the old manager is gone.
    // The hide that is still pending for 5 seconds must not disturb the change of scene.
    const Ref<UIManager> old = UIManager::Instance();
    Show("A")->Hide(None, 5);
    Scenes::Load("next");
    Run(0.1);
    EXPECT_EQ(old.Get(), nullptr);
    EXPECT_NE(Show("A"), nullptr);
}

} // namespace
