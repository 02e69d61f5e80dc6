/*
 * Tests how touches, mouse moves and keys travel from the event system to the components of
 * objects. Small listener components write the events they get into one shared list, and the tests
 * compare it with the expected order. A chosen event can also run an action in the middle of its
 * handling. Because the list and the action are globals, the fixture empties them after each test.
 * Several tests check when input is dropped: during pauses, and when it follows too hastily on
 * something new.
 */
#include "TouchScreen.h"

#include "engine/core/Reflect.h"
#include "engine/stage/Collider.h"
#include "engine/stage/SceneCamera.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Input.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PressEffect.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Holds object name and event, such as "inner enter", in the order of arrival over all listeners.
std::vector<std::string> heard;
/// The event in which `action` runs.
std::string trigger;
// Runs at most once for each time it is set, since Hear empties it before the call.
std::function<void()> action;

class Listener : public Component {
protected:
    void Hear(const std::string& what) {
        heard.push_back(GetObject()->name + " " + what);
        if (what != trigger || !action) return;
        // Moves the action into a local before running it. It then can't run twice, stays alive
        // during its own call, and may destroy this listener, as no member is touched afterwards.
        const auto triggered = std::exchange(action, nullptr);
        triggered();
    }
};

class HoverListener : public Listener, public IPointerEnter, public IPointerExit {
    void OnPointerEnter(const PointerEvent&) override { Hear("enter"); }
    void OnPointerExit(const PointerEvent&) override { Hear("exit"); }
};

class ClickListener : public Listener, public IPointerDown, public IPointerUp, public IPointerClick {
    void OnPointerDown(const PointerEvent&) override { Hear("down"); }
    void OnPointerUp(const PointerEvent&) override { Hear("up"); }
    void OnPointerClick(const PointerEvent& event) override {
        // Third and further clicks of a series are recorded as double clicks too.
        Hear(event.clickCount > 1 ? "double click" : "click");
    }
};

class DragListener : public Listener, public IPotentialDrag, public IDrag {
public:
    bool onlyUpright = false;

private:
    bool WantsDrag(const PointerEvent& event) const override {
        // The exact comparison accepts a move from {100, 100} to {100, 150}, but a single pixel
        // sideways makes it refuse.
        return !onlyUpright || event.position.x == event.pressPosition.x;
    }
    void OnPotentialDrag(const PointerEvent&) override { Hear("potential"); }
    void OnBeginDrag(const PointerEvent&) override { Hear("begin"); }
    void OnDrag(const PointerEvent&) override { Hear("drag"); }
    void OnEndDrag(const PointerEvent&) override { Hear("end"); }
};

class KeyListener : public Listener, public ISelect, public ISubmit, public IKeyInput {
    void OnSelect() override { Hear("select"); }
    void OnDeselect() override { Hear("deselect"); }
    void OnSubmit() override { Hear("submit"); }
    bool OnKeyInput(const InputEvent& event) override {
        // Other key input goes unrecorded, so pressing Return shows up in the list as "submit"
        // alone.
        if (event.type == InputEvent::Type::Text) Hear(event.text);
        return false;
    }
};

} // namespace

REFLECT(HoverListener, Component) {}
REFLECT(ClickListener, Component) {}
REFLECT(DragListener, Component) {}
REFLECT(KeyListener, Component) {}

namespace {

class PointerTest : public TouchScreen {
protected:
    void TearDown() override {
        // The base goes first, so whatever is heard while it tears down is cleared as well.
        TouchScreen::TearDown();
        heard.clear();
        trigger.clear();
        // The action may hold references to locals of the finished test.
        action = nullptr;
    }
    // Empties the list while returning it, so an expectation covers just the events since the
    // previous call.
    static std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(PointerTest, ClicksBubbleUpAndHoverReachesEveryParent) {
    SceneObject* outer = AddImage("outer", {100, 100, 400, 400});
    // The place is relative to the parent: inner covers 200 to 300 on both axes of the screen, so
    // a tap at {250, 250} hits it. It has no click handler, which sends the clicks on to outer.
    SceneObject* inner = AddImage("inner", {100, 100, 100, 100}, outer);
    outer->AddComponent<ClickListener>();
    outer->AddComponent<HoverListener>();
    inner->AddComponent<HoverListener>();

    Tap({250, 250});
    EXPECT_THAT(Heard(), ElementsAre("inner enter", "outer enter", "outer down", "outer up", "outer click",
                                     "inner exit", "outer exit"));
    Tap({250, 250});
    EXPECT_THAT(Heard(), testing::Contains("outer double click"));
    Press({250, 250});
    // A click needs the release to happen over the pressed object, and this one is far outside.
    Release({900, 900});
    EXPECT_THAT(Heard(), testing::Not(testing::Contains("outer click")));

    // The mouse stays there after a click, and notices changes under it.
    Move({250, 250}, 0);
    inner->SetActive(false);
    Frame::Run(0.02);
    // The deactivated inner hears no exit, and outer, which was hovered already, hears no second
    // enter.
    EXPECT_THAT(Heard(), ElementsAre("inner enter", "outer enter"));
    outer->SetActive(false);
    // This frame lets the event system notice that outer is gone. That is why outer hears a new
    // enter after its return.
    Frame::Run(0.02);
    outer->SetActive(true);
    Frame::Run(0.02);
    EXPECT_THAT(Heard(), ElementsAre("outer enter"));
}

TEST_F(PointerTest, FindsTheTopmostTarget) {
    const Rect area = {100, 100, 200, 200};
    SceneCamera* camera = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
    SceneObject* thing = SceneObject::Create("thing");
    // Derived from the screen position, so the collider lies under {150, 150} whatever the
    // camera's size is.
    thing->GetTransform()->SetPosition(camera->ScreenToWorld({150, 150}));
    auto* collider = thing->AddComponent<Collider>();
    collider->shape = Collider::Shape::Circle;
    SceneObject* low = AddImage("low", area);
    SceneObject* high = AddImage("high", area);
    SceneObject* popup = SceneObject::CreateRect("Popup");
    // As the first sibling, the popup's canvas starts out below the other canvas, until its
    // sorting order is raised.
    popup->SetAsFirstSibling();
    auto* above = popup->AddComponent<Canvas>();
    AddImage("popup", area, popup);

    const auto find = [] {
        std::vector<std::string> names;
        for (const SceneObject* object : EventSystem::HitAll({150, 150})) names.push_back(object->name);
        return names;
    };
    // Topmost first: later siblings come before earlier ones, and colliders in the world come
    // after the user interface.
    EXPECT_THAT(find(), ElementsAre("high", "low", "popup", "thing"));
    above->SetSortingOrder(1);
    EXPECT_THAT(find(), ElementsAre("popup", "high", "low", "thing"));
    // Takes the popup out through its group and high out through its own image, which leaves low
    // as the topmost target.
    popup->AddComponent<CanvasGroup>()->blocksPointer = false;
    high->GetComponent<Image>()->isPointerTarget = false;
    EXPECT_THAT(find(), ElementsAre("low", "thing"));

    // The window ends at 130, so its mask cuts low off at {150, 150}, although low itself may
    // reach that far.
    SceneObject* window = AddRect("window", {100, 100, 30, 30}, canvas);
    window->AddComponent<RectMask>();
    low->SetParent(window);
    EXPECT_THAT(find(), ElementsAre("thing"));
    // This point is 70 pixels from the circle's centre and must miss it.
    EXPECT_FALSE(Collider::Hit({150, 220}));
    thing->SetActive(false);
    EXPECT_THAT(find(), IsEmpty());
}

TEST_F(PointerTest, CollidersMatchTheirShapes) {
    SceneObject* thing = SceneObject::Create("thing");
    thing->GetTransform()->SetLocalScale({2, 2});
    auto* collider = thing->AddComponent<Collider>();
    collider->size = {1, 3};
    // Scaled by 2, the collider is 2 wide and 6 high with its centre at {0, 2}, so it spans -1 to
    // 1 across and -1 to 5 upwards. The circle's cases fit a radius of 1: {0.9, 2.9} is about 1.27
    // from the centre. The capsule's upper cap is centred at {0, 4}, so {0, 4.9} is inside and
    // {0.9, 4.9} is not.
    collider->offset = {0, 1};
    using enum Collider::Shape;
    const std::tuple<Collider::Shape, Vec2, bool> cases[] = {
        {Box, {0.9f, 4.9f}, true},      {Box, {1.1f, 2}, false},     {Circle, {0, 2.9f}, true},
        {Circle, {0.9f, 2.9f}, false},  {Capsule, {0.9f, 3}, true},  {Capsule, {0, 4.9f}, true},
        {Capsule, {0.9f, 4.9f}, false}, {Capsule, {0, 5.1f}, false},
    };
    for (const auto& [shape, place, isInside] : cases) {
        collider->shape = shape;
        EXPECT_EQ(collider->Contains(place), isInside)
            << static_cast<int>(shape) << " " << place.x << " " << place.y;
    }
}

TEST_F(PointerTest, DragsGoToTheHandlerForTheirDirection) {
    SceneObject* outer = AddImage("outer", {0, 0, 900, 900});
    SceneObject* inner = AddImage("inner", {0, 0, 500, 500}, outer);
    SceneObject* button = AddImage("button", {0, 0, 200, 200}, inner);
    outer->AddComponent<DragListener>();
    // Inner is asked before outer but refuses sideways drags, which then pass to outer.
    inner->AddComponent<DragListener>()->onlyUpright = true;
    button->AddComponent<ClickListener>();

    Press({100, 100});
    Move({105, 100}); // fingers never stay quite still
    Release({105, 100});
    // The potential drag is announced to both handlers at the press, the inner one first. Five
    // pixels are too few to start a drag, so the button still gets its click.
    EXPECT_THAT(Heard(), ElementsAre("button down", "inner potential", "outer potential", "button up",
                                     "button click"));

    Press({100, 100});
    Move({150, 100});
    Release({150, 100});
    // Once the drag starts, the button is released without a click, before the new handler hears
    // "begin".
    EXPECT_THAT(Heard(), ElementsAre("button down", "inner potential", "outer potential", "button up",
                                     "outer begin", "outer drag", "outer end"));

    // Two fingers at once.
    Press({100, 100}, 1);
    Press({600, 600}, 2);
    // Drops the events of both presses, which are covered above.
    Heard();
    Move({100, 150}, 1);
    Move({650, 600}, 2);
    Release({100, 150}, 1);
    Release({650, 600}, 2);
    // The first finger moves upright within inner, so inner accepts. The second starts at {600,
    // 600}, outside inner, so outer takes that drag at the same time.
    EXPECT_THAT(Heard(), ElementsAre("button up", "inner begin", "inner drag", "outer begin", "outer drag",
                                     "inner end", "outer end"));
}

TEST_F(PointerTest, DraggingAListHoversNothingInIt) {
    SceneObject* list = AddImage("list", {0, 0, 900, 900});
    SceneObject* row = AddImage("row", {0, 0, 900, 300}, list);
    list->AddComponent<DragListener>();
    list->AddComponent<HoverListener>();
    row->AddComponent<HoverListener>();
    Press({100, 100}, 0);
    Move({100, 200}, 0);
    Move({100, 250}, 0);
    // The row spans 0 to 300 upwards, so the mouse is over it throughout. It loses its hover
    // because of the drag, while the list, which handles the drag, keeps its own.
    EXPECT_THAT(Heard(), ElementsAre("row enter", "list enter", "list potential", "list begin", "list drag",
                                     "row exit", "list drag"));
    Release({100, 250}, 0);
    EXPECT_THAT(Heard(), ElementsAre("list end", "row enter")) << "the mouse hovers over the row again";
}

TEST_F(PointerTest, ShrinkingButtonsKeepTheFingerAtTheirEdge) {
    SceneObject* object = AddImage("button", {100, 100, 400, 400});
    auto* button = object->AddComponent<Button>();
    object->AddComponent<PressEffect>();
    int clicks = 0;
    button->onClick.Set(button, [&] { ++clicks; });
    // Just 2 pixels inside the left edge, so the edge moves past the finger as the button shrinks.
    // The button must stay pressed for all 30 frames and still accept the click.
    Press({102, 300});
    for (int i = 0; i < 30; ++i) {
        Frame::Run(0.02);
        EXPECT_EQ(button->GetState(), Selectable::State::Pressed) << i;
    }
    Release({102, 300});
    EXPECT_EQ(clicks, 1);
    Press({102, 300});
    // This is 20 pixels outside the button even at its full size.
    Release({80, 300});
    EXPECT_EQ(clicks, 1) << "the finger has left the button";
}

// Tries each of the nine events with each of the five ways to remove things, so that an object, a
// component, the parent or everything can vanish while the event system is handling that event.
TEST_F(PointerTest, HandlersMayDestroyAnything) {
    const char* events[] = {"enter", "down", "potential", "up", "click", "begin", "drag", "end", "exit"};
    const std::function<void(SceneObject&)> ends[] = {
        [](SceneObject& object) { object.DestroyNow(); },
        [](SceneObject& object) { object.SetActive(false); },
        [](SceneObject& object) { SceneObject::DestroyNow(object.GetComponent<ClickListener>()); },
        [](SceneObject& object) { object.GetParent()->DestroyNow(); },
        [](SceneObject&) { Frame::onQuitting(); },
    };
    for (const char* event : events) {
        for (const auto& end : ends) {
            // A Ref, because some of the actions destroy the parent. It is tested before the
            // cleanup at the end of the round.
            const Ref<SceneObject> parent = AddRect("parent", {0, 0, 900, 900}, canvas);
            SceneObject* object = AddImage("object", {0, 0, 900, 900}, parent);
            object->AddComponent<HoverListener>();
            object->AddComponent<ClickListener>();
            object->AddComponent<DragListener>();
            trigger = event;
            action = [&] { end(*object); };
            // The tap causes enter, down, potential, up, click and exit. The drag of 200 pixels
            // after it adds begin, drag and end, so each event in the list occurs.
            Tap({100, 100});
            Press({100, 100});
            Move({300, 300});
            Release({300, 300});
            // Hear empties the action when it runs, so a remaining one means that the round tested
            // nothing.
            EXPECT_FALSE(action) << event << " never happened";
            if (parent) parent->DestroyNow();
        }
    }
}

TEST_F(PointerTest, InputReportsTouchesAndKeys) {
    using Phase = Input::Touch::Phase;
    const auto phases = [] {
        std::vector<Phase> found;
        for (const Input::Touch& touch : Input::GetTouches()) found.push_back(touch.phase);
        return found;
    };
    AddImage("button", {0, 0, 500, 500})->AddComponent<ClickListener>();
    trigger = "click";
    std::vector<Phase> atClick;
    // Looks at the touches from within the click handler, to show that the ended touch is still
    // listed while its click is delivered.
    action = [&] { atClick = phases(); };

    // If a touch is shorter than a frame, its start and its end are still visible for a frame each.
    Stage::Inject({.type = InputEvent::Type::PointerDown, .position = {100, 100}});
    Stage::Inject({.type = InputEvent::Type::PointerUp, .position = {100, 100}});
    Frame::Run(0.02);
    EXPECT_THAT(phases(), ElementsAre(Phase::Began));
    Frame::Run(0.02);
    EXPECT_THAT(atClick, ElementsAre(Phase::Ended));
    Frame::Run(0.02);
    EXPECT_THAT(phases(), IsEmpty());
    // The last position remains known after the touch has gone.
    EXPECT_EQ(Input::GetPointer(), (Vec2{100, 100}));
    Press({100, 100});
    Do({.type = InputEvent::Type::FocusLost});
    EXPECT_THAT(phases(), IsEmpty()) << "the finger may be lifted elsewhere";

    Do({.type = InputEvent::Type::KeyDown, .key = Key::A});
    EXPECT_TRUE(Input::WasPressed(Key::A) && Input::IsHeld(Key::A));
    // A repeated key down keeps the key held, but doesn't count as a new press.
    Do({.type = InputEvent::Type::KeyDown, .key = Key::A, .repeated = true});
    EXPECT_TRUE(!Input::WasPressed(Key::A) && Input::IsHeld(Key::A));
    Do({.type = InputEvent::Type::KeyUp, .key = Key::A});
    EXPECT_TRUE(!Input::IsHeld(Key::A) && Input::WasReleased(Key::A));
}

TEST_F(PointerTest, PauseDropsNewPresses) {
    SceneObject* button = AddImage("button", {0, 0, 100, 100});
    button->AddComponent<ClickListener>();
    button->AddComponent<HoverListener>();
    button->AddComponent<KeyListener>();
    EventSystem::Select(button);
    // This finger is down before the pause begins, so its release and click still arrive. The
    // second finger and Return come during the pause and are dropped entirely, including their
    // later moves and releases.
    Press({50, 50}, 1);
    EventSystem::Pause(0.3);
    Press({50, 50}, 2);
    Move({60, 50}, 2);
    Release({50, 50}, 2);
    Press(Key::Return);
    Release({50, 50}, 1);
    EXPECT_THAT(Heard(), ElementsAre("button select", "button enter", "button down", "button up",
                                     "button click", "button exit"));
    // With the pause over, the same key reaches the selected button.
    Frame::Run(0.3);
    Press(Key::Return);
    EXPECT_THAT(Heard(), ElementsAre("button submit"));
}

TEST_F(PointerTest, RapidTapsAreIgnoredUntilThePlayerWaits) {
    AddImage("buy", {0, 0, 100, 100})->AddComponent<ClickListener>();
    AddImage("more", {500, 0, 100, 100})->AddComponent<ClickListener>();
    const Vec2 buy = {50, 50}, more = {550, 50};
    // Waits, taps and tells whether anything was heard. It also empties the list for the next
    // call.
    const auto hits = [](Vec2 place, double pause) {
        Frame::Run(pause);
        Tap(place);
        return !Heard().empty();
    };
    EXPECT_TRUE(hits(buy, 1));
    EventSystem::BlockHastyInput();
    // The taps alternate between x = 50 and x = 80, which still counts as the same place. They
    // last 4.5 seconds in total, so an ignored tap must start the wait anew.
    for (int i = 0; i < 9; ++i) EXPECT_FALSE(hits(buy + Vec2(i % 2 * 30, 0), 0.5)) << i;
    EXPECT_TRUE(EventSystem::IsPaused());
    // A rest of 0.7 seconds is long enough, where 0.5 was not.
    EXPECT_TRUE(hits(buy, 0.7));
    EventSystem::BlockHastyInput();
    for (const double pause : {0.1, 0.3}) Frame::Run(pause); // enough time to read what has appeared
    // These are 500 pixels away from the last tap, so even gaps of 0.1 seconds are accepted.
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(hits(more, 0.1)) << "at another place";
}

TEST_F(PointerTest, TapsRightAfterSomethingNewAreIgnored) {
    auto* buy = AddImage("buy", {0, 0, 100, 100})->AddComponent<Button>();
    int bought = 0;
    buy->onClick.Add(Callback<>([&] { ++bought; }));
    const auto tap = [](double pause) {
        Frame::Run(pause);
        Tap({50, 50});
    };
    for (const bool hasPause : {false, true}) {
        SCOPED_TRACE(hasPause);
        Frame::Run(1);
        // Pressed before the block but released after it. That click must not buy either, or the
        // count below would be 1.
        Press({50, 50});
        EventSystem::BlockHastyInput();
        Release({50, 50});
        if (hasPause) EventSystem::Pause(0.3);
        tap(0.1);
        tap(0.3);
        // By now 0.9 seconds have passed since the first of these waits began, more than the 0.7
        // that suffice below. What counts is the gap between taps.
        tap(0.5);
        EXPECT_EQ(bought, 0) << "each follows too soon on the last";
        tap(0.7);
        EXPECT_EQ(bought, 1);
        bought = 0;
    }
}

TEST_F(PointerTest, RapidKeyPressesAreIgnoredUntilThePlayerWaits) {
    SceneObject *buy = AddImage("buy", {0, 0, 100, 100}), *close = AddImage("close", {500, 0, 100, 100});
    int bought = 0, closed = 0;
    buy->AddComponent<Button>()->onClick.Add(Callback<>([&] { ++bought; }));
    close->AddComponent<Button>()->onClick.Add(Callback<>([&] { ++closed; }));
    // Exempts this button from the wait, so a player can close things at once.
    close->GetComponent<Button>()->needsRest = false;
    const auto press = [](double pause, Key key = Key::Return) {
        Frame::Run(pause);
        Press(key);
    };
    EventSystem::Select(buy);
    press(1);
    EXPECT_EQ(bought, 1);
    Frame::Run(0.5);
    EventSystem::BlockHastyInput();
    for (int i = 0; i < 5; ++i) press(0.5);
    EXPECT_EQ(bought, 1);
    EventSystem::Select(close);
    press(0.1);
    // Accepted after 0.1 seconds, although the block that stopped the presses on buy is still in
    // force.
    EXPECT_EQ(closed, 1);
    EventSystem::Select(buy);
    press(0.7);
    // The press before this one waited long enough and ended the block, so a quick one now counts
    // too: 1 + 2 = 3.
    press(0.1);
    EXPECT_EQ(bought, 3) << "the player has waited long enough";

    // Players who use other keys in between aren't just repeating Return.
    EventSystem::BlockHastyInput();
    press(0.3, Key::Tab);
    press(0.1);
    // Just 0.4 seconds after the block, yet it counts because Tab came in between.
    EXPECT_EQ(bought, 4);
}

TEST_F(PointerTest, RapidTapsCanCloseAndScroll) {
    SceneObject* list = AddImage("list", {0, 0, 100, 100});
    list->AddComponent<DragListener>();
    AddImage("buy", {0, 0, 100, 100}, list)->AddComponent<ClickListener>();
    auto* close = AddImage("close", {500, 0, 100, 100})->AddComponent<Button>();
    close->needsRest = false;
    int closed = 0;
    close->onClick.Add(Callback<>([&] { ++closed; }));
    for (const Vec2 place : {Vec2(50, 50), Vec2(550, 50)}) {
        Frame::Run(1);
        Tap(place);
        EventSystem::BlockHastyInput();
        // The second tap at each place comes right after the block. The close button takes it. Of
        // the other two, buy hears nothing, but the list still hears of a potential drag, so that
        // it can be scrolled.
        Tap(place);
    }
    EXPECT_EQ(closed, 2);
    EXPECT_THAT(Heard(), ElementsAre("buy down", "list potential", "buy up", "buy click", "list potential"));

    Frame::Run(1);
    Tap({50, 50});
    EventSystem::BlockHastyInput();
    Heard();
    Press({50, 50}, 1);
    Move({50, 90}, 1);
    Release({50, 90}, 1);
    // The blocked press starts a drag as usual, and buy hears neither down nor up.
    EXPECT_THAT(Heard(), ElementsAre("list potential", "list begin", "list drag", "list end"));
}

TEST_F(PointerTest, KeysGoToTheSelectedObjectAndBackToTheLastHandler) {
    AddImage("field", {0, 0, 100, 100})->AddComponent<KeyListener>();
    Tap({50, 50});
    Do({.type = InputEvent::Type::Text, .text = "hi"});
    Press(Key::Return);
    // Tapping an empty place deselects the field, so the Return after it reaches nobody.
    Tap({500, 500});
    Press(Key::Return);
    EXPECT_THAT(Heard(), ElementsAre("field select", "field hi", "field submit", "field deselect"));

    int closed = 0;
    SceneObject* popup = SceneObject::Create("popup");
    EventSystem::PushBackHandler(Callback<>([&] { closed += 1; }));
    // Bound to the popup and pushed last, so it is asked first. The different amounts show which
    // handler ran.
    EventSystem::PushBackHandler(Callback<>(popup, [&] { closed += 10; }));
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Escape});
    EXPECT_EQ(closed, 10);
    // The handler has used up the key, so it isn't reported as pressed.
    EXPECT_FALSE(Input::WasPressed(Key::Escape));
    popup->DestroyNow();
    // With the popup destroyed, its handler is passed over and the one below it adds 1.
    Press(Key::Back);
    EXPECT_EQ(closed, 11);
}

} // namespace
