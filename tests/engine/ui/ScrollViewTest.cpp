/*
 * Tests scrolling by finger, wheel, scrollbar and code, including views within views and lists
 * that measure their cells during a drag. The helpers build a view with content of a given size
 * and let it come to rest. Most checks use the view's value, which is 1 at the top and 0 at the
 * bottom, so one unit is the content's height less the view's.
 */
#include "TouchScreen.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Scrollbar.h"

namespace {

using testing::FloatNear;

/// Provides entries that are twice as long as the list expects.
class Surprises : public Component, public IListSource {
public:
    SceneObject* GetCell(RecyclingList& list, int) override {
        SceneObject* cell = list.Take(pattern);
        // The list isn't told this length beforehand, so it has to correct its layout when a cell
        // first appears.
        cell->GetRectTransform()->SetSize(1, 200);
        return cell;
    }
    Ref<SceneObject> pattern;
};

} // namespace

REFLECT(Surprises, Component) {}

namespace {

class ScrollViewTest : public TouchScreen {
protected:
    ScrollView* AddView(const Rect& area, Vec2 contentSize, SceneObject* parent = nullptr) const {
        SceneObject* object = AddImage("view", area, parent);
        auto* view = object->AddComponent<ScrollView>();
        SceneObject* content = SceneObject::CreateRect("content", object);
        content->GetRectTransform()->Read("top-left");
        content->GetRectTransform()->SetSizeDelta(contentSize);
        view->content = content->GetRectTransform();
        // Lets the view take in its content before a test reads or sets values.
        Frame::Run(0.02);
        return view;
    }
    static void Rest() {
        // Four seconds in short steps, enough for gliding and springing back to end.
        for (int i = 0; i < 200; ++i) Frame::Run(0.02);
    }
};

TEST_F(ScrollViewTest, FollowsTheFingerGlidesAndSpringsBack) {
    // The content is 1000 higher than the view, so 100 pixels change the value by 0.1.
    ScrollView* view = AddView({0, 0, 400, 500}, {400, 1500});
    int told = 0;
    view->onValueChanged.Add([&](Vec2) { ++told; });
    EXPECT_EQ(view->GetValue().y, 1);
    Rest();
    EXPECT_EQ(told, 0);

    Press({200, 100});
    // This move starts the drag without scrolling yet. The next one goes 100 pixels further, which
    // gives 0.9 and the single notification.
    Move({200, 150});
    Move({200, 250});
    EXPECT_THAT(view->GetValue().y, FloatNear(0.9f, 0.001f)) << "measured from where the drag began";
    EXPECT_EQ(told, 1);
    // Holding still lets the speed of the long move fade, so that the short steps below determine
    // the velocity.
    Frame::Run(1);
    for (float y = 255; y <= 300; y += 5) Move({200, y});
    Release({200, 300});
    EXPECT_THAT(view->GetVelocity().y, FloatNear(300, 30));
    Rest();
    // The finger ended 150 pixels from where the drag began, which makes 0.85. Gliding adds about
    // 125 pixels.
    EXPECT_THAT(view->GetValue().y, FloatNear(0.85f - 0.125f, 0.02f));
    EXPECT_EQ(view->GetVelocity(), Vec2());

    // Content that is pulled beyond its end follows the finger less and less, and then returns.
    view->SetValue({0, 1});
    Press({200, 450});
    Move({200, 400});
    // Without resistance, 300 pixels beyond the top would give 1.3.
    Move({200, 100});
    const float pulled = view->GetValue().y;
    EXPECT_TRUE(pulled > 1.05f && pulled < 1.25f) << pulled;
    Release({200, 100});
    Rest();
    EXPECT_THAT(view->GetValue().y, FloatNear(1, 0.001f));
}

TEST_F(ScrollViewTest, CanBeSetBeyondItsEndsAndSilently) {
    ScrollView* view = AddView({0, 0, 400, 500}, {400, 1500});
    std::vector<float> heard;
    view->onValueChanged.Add([&](Vec2 value) { heard.push_back(value.y); });
    view->SetValueSilently({0, 0.5f});
    Frame::Run(0.02);
    view->SetValue({0, -0.2f});
    // One entry alone: the silent change wasn't reported, even after a frame.
    EXPECT_THAT(heard, testing::ElementsAre(FloatNear(-0.2f, 0.001f)));
    Rest();
    EXPECT_THAT(view->GetValue().y, FloatNear(0, 0.001f));

    // Drops what was reported while the content sprang back.
    heard.clear();
    view->content->SetSizeDelta({400, 2500}); // it grows at the bottom
    Frame::Run(0.02);
    // The content is still 1000 from the top, but can now move by 2000, so the value becomes 1 -
    // 1000 / 2000.
    EXPECT_THAT(heard, testing::ElementsAre(FloatNear(0.5f, 0.001f)));
    view->content->SetSizeDelta({400, 200});
    Rest();
    // Content smaller than the view can't scroll and rests at the top.
    EXPECT_EQ(view->GetValue().y, 1);
    EXPECT_THAT(view->content->GetAnchoredPosition().y, FloatNear(0, 0.1f));
}

TEST_F(ScrollViewTest, PassesOtherDirectionsToItsParent) {
    ScrollView* outer = AddView({0, 0, 500, 500}, {500, 1500});
    // Fills the topmost 500 of the outer content, which reaches from 0 to 1500, so it is visible
    // at first.
    ScrollView* inner = AddView({0, 1000, 500, 500}, {2000, 500}, outer->content->GetObject());
    inner->isHorizontal = true;
    inner->isVertical = false;
    const auto drag = [](Vec2 way) {
        Press({250, 250});
        // Several small steps, so that the view sees where the finger is heading before most of
        // the way is done.
        for (int i = 1; i <= 5; ++i) Move(Vec2{250, 250} + way * (static_cast<float>(i) / 5));
        Release(Vec2{250, 250} + way);
        Rest();
    };
    drag({0, 200});
    EXPECT_LT(outer->GetValue().y, 0.9f);
    EXPECT_EQ(inner->GetValue().x, 0);
    // Brings the inner view back under the finger for the sideways drag.
    outer->SetValue({0, 1});
    drag({-200, 0});
    EXPECT_EQ(outer->GetValue().y, 1);
    EXPECT_GT(inner->GetValue().x, 0.1f);

    const float before = inner->GetValue().x;
    Do({.type = InputEvent::Type::Wheel, .position = {250, 250}, .wheel = {0, -1}});
    // One step of the wheel moves 90 of 1000 pixels. The inner view scrolls just sideways and
    // leaves the wheel to the outer one.
    EXPECT_THAT(outer->GetValue().y, FloatNear(0.91f, 0.001f));
    EXPECT_EQ(inner->GetValue().x, before);
}

TEST_F(ScrollViewTest, DraggedListStaysUnderTheFingerWhileMeasuringCells) {
    ScrollView* view = AddView({0, 0, 400, 500}, {400, 500});
    auto* list = view->content->GetObject()->AddComponent<RecyclingList>();
    auto* source = view->GetObject()->AddComponent<Surprises>();
    source->pattern = AddRect("pattern", {0, 0, 400, 200}, canvas);
    source->pattern->SetActive(false);
    list->Show(source, 1000);
    // Both ways matter, as they bring in unmeasured entries from opposite ends of the list.
    for (const float way : {30, -30}) {
        list->JumpTo(500);
        const auto top = [&] { return list->FindCell(500)->GetRectTransform()->GetWorldRect().Max().y; };
        Press({200, 250});
        Move({200, 250 + way});
        // Taken after the first move, which starts the drag, so that the cell should follow the
        // finger exactly from here on.
        const float start = top();
        for (int i = 1; i <= 6; ++i) {
            const float moved = way * static_cast<float>(i);
            Move({200, 250 + way + moved});
            // Ends the test here, because top() would use a null cell.
            ASSERT_TRUE(list->FindCell(500)) << "it jumped far away";
            EXPECT_THAT(top(), FloatNear(start + moved, 1));
        }
        Release({200, 250 + 7 * way});
        Rest();
    }
}

TEST_F(ScrollViewTest, PressedRowsStayInPlace) {
    using enum RecyclingList::Direction;
    for (const auto direction : {Down, Up, Right}) {
        ScrollView* view = AddView({0, 0, 500, 500}, {500, 500});
        // A list to the right needs a view that scrolls sideways, the other two one that scrolls
        // upright.
        view->isHorizontal = direction == Right;
        view->isVertical = direction != Right;
        auto* list = view->content->GetObject()->AddComponent<RecyclingList>();
        list->direction = direction;
        list->padding = {10, 20, 30, 40};
        auto* source = view->GetObject()->AddComponent<Surprises>();
        source->pattern = AddImage("pattern", {0, 0, 200, 200});
        source->pattern->AddComponent<Button>();
        source->pattern->AddComponent<PressEffect>();
        source->pattern->SetActive(false);
        list->Show(source, 50);
        list->JumpTo(20);
        Rest();
        // Tries both the mouse, which is 0, and a finger.
        for (const int finger : {0, 1}) {
            const SceneObject* row = list->FindCell(21);
            int clicks = 0;
            // Replaces the previous round's callback, which refers to a counter that no longer
            // exists.
            row->GetComponent<Button>()->onClick.Set([&] { ++clicks; });
            const Rect before = row->GetRectTransform()->GetWorldRect();
            Press(before.Center(), finger);
            list->Refresh(22); // causes a new layout of the list
            // Gives the press effect 0.2 seconds to shrink the row while the list lays out its
            // cells.
            for (int i = 0; i < 10; ++i) Frame::Run(0.02);
            const Rect pressed = row->GetRectTransform()->GetWorldRect();
            EXPECT_LT(pressed.width, before.width);
            // The row must shrink about its centre. A layout that moved the smaller row would
            // shift it away from the finger.
            EXPECT_LT((pressed.Center() - before.Center()).Length(), 0.1f) << static_cast<int>(direction);
            Release(before.Center(), finger);
            EXPECT_EQ(clicks, 1) << static_cast<int>(direction);
            Rest();
            EXPECT_LT((row->GetRectTransform()->GetWorldRect().Min() - before.Min()).Length(), 0.1f);
        }
        // The next direction uses the same area, so the old view must not remain there to catch
        // its presses.
        view->GetObject()->DestroyNow();
    }
}

TEST_F(ScrollViewTest, ScrollbarsShowAndMoveTheView) {
    ScrollView* view = AddView({0, 0, 400, 500}, {400, 1000});
    // Being a child of the view is what connects the bar with it; nothing else here does.
    SceneObject* track = AddImage("bar", {380, 0, 20, 500}, view->GetObject());
    SceneObject* thumb = SceneObject::CreateRect("handle", track);
    thumb->GetRectTransform()->Read("fill");
    auto* bar = track->AddComponent<Scrollbar>();
    bar->handle = thumb->GetRectTransform();
    bar->SetDirection(Slider::Direction::Up);
    view->SetValue({0, 0.5f});
    // The view shows half of the content, so the handle takes half of the track's 500. That leaves
    // 250 to move in, and a value of 0.5 puts it at 125.
    EXPECT_THAT(thumb->GetRectTransform()->GetWorldRect().height, FloatNear(250, 0.1f));
    EXPECT_THAT(thumb->GetRectTransform()->GetWorldRect().y, FloatNear(125, 0.1f));

    Press({390, 250});
    Move({390, 190});
    Move({390, 125});
    // The finger has moved 125 down since the press, which brings the handle from 125 to 0. Unlike
    // in the view, the way to the start of the drag counts here.
    Release({390, 125});
    EXPECT_THAT(view->GetValue().y, FloatNear(0, 0.001f));
    // The content now fits into the view, so the bar hides by disabling its image.
    view->content->SetSizeDelta({400, 300});
    Rest();
    EXPECT_FALSE(track->GetComponent<Image>()->IsEnabled()) << "nothing to scroll";
}

} // namespace
