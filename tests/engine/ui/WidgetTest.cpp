/*
 * Builds widgets from short XML layouts and operates them with simulated touches and keys on a
 * screen of 1000 x 1000 pixels. Build() writes the markup to a temporary resource folder, loads it
 * and puts the result on the canvas. Tests then fetch the components, act on them, run frames
 * where animations or scrolling need time, and compare values, rectangles and the reports
 * collected by listeners. Since the canvas is centred on (500, 500), expected places can be worked
 * out from the rectangles in the markup.
 */
#include "TouchScreen.h"

#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/ParticleRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ParticleGraphic.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

#include <filesystem>
#include <fstream>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Creates widgets from layouts.
class WidgetTest : public TouchScreen {
protected:
    void SetUp() override {
        TouchScreen::SetUp();
        // The process id keeps test processes that run at the same time out of each other's
        // folders.
        folder = std::filesystem::temp_directory_path() / ("widgets" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        Resources::AddFolder(folder);
    }
    // The scene is shut down first, while its layouts and resource folder still exist. The cache
    // and the folder list are global, so they are emptied here to keep these layouts out of later
    // tests.
    void TearDown() override {
        TouchScreen::TearDown();
        Layout::ClearCache();
        Resources::ClearFolders();
        std::filesystem::remove_all(folder);
    }
    // Each call overwrites the same View.xml, so the cache has to be cleared or a second call
    // could get the earlier layout. The log is captured while loading, and the test fails if a
    // message contains "unbound". Returns null if there is no layout.
    SceneObject* Build(const std::string& text) const {
        std::ofstream(folder / "View.xml") << "<view>" << text << "</view>";
        Layout::ClearCache();
        const Log::Capture log;
        const auto layout = Layout::Get("View");
        EXPECT_FALSE(log.Contains("unbound")) << log.Text();
        return layout ? layout->Create(canvas) : nullptr;
    }

    std::filesystem::path folder;
};

// The same tag has to produce a different component depending on the parent: ParticleGraphic below
// a canvas, and ParticleRenderer below a plain object.
TEST_F(WidgetTest, ParticlesTagWorksOnCanvasesAndInTheWorld) {
    EXPECT_TRUE(Build("<particles burst='3' position='0,40'/>")->GetComponentInChildren<ParticleGraphic>());
    std::ofstream(folder / "Effect.xml") << "<object><particles burst='3' position='0,0.4'/></object>";
    SceneObject* effect = Layout::Get("Effect")->Create(SceneObject::Create("creature"));
    EXPECT_TRUE(effect->GetComponentInChildren<ParticleRenderer>());
}

// Goes through the registered classes, so a new component is covered without a change here. Each
// is put on an object without a rectangle, gets a frame, the pointer events it handles, a copy and
// another frame. The test passes if nothing crashes and the list's complaint is in the log.
TEST_F(WidgetTest, ComponentsSurviveWithoutARectangle) {
    const Log::Capture log; // reports components that need a rectangle
    for (const ClassType* type : ClassType::All()) {
        SceneObject* object = SceneObject::Create(type->name);
        try {
            object->AddComponent(*type);
        } catch (const std::invalid_argument&) {
            continue; // not a component
        }
        Frame::Run(0.1);
        // The object is named as hit, pressed and dragged at once, so that handlers which look at
        // any of these fields find an object there.
        const PointerEvent event{.position = {5, 5}, .hit = object, .pressed = object, .dragged = object};
        if (auto* part = object->GetComponent<IPointerDown>()) part->OnPointerDown(event);
        if (auto* part = object->GetComponent<IDrag>()) part->OnDrag(event);
        if (auto* part = object->GetComponent<IPointerUp>()) part->OnPointerUp(event);
        if (auto* part = object->GetComponent<IPointerClick>()) part->OnPointerClick(event);
        object->Copy(object);
        Frame::Run(0.1);
        object->DestroyNow();
    }
    EXPECT_TRUE(log.Contains("can't use the list RecyclingList: it has no rectangle")) << log.Text();
}

TEST_F(WidgetTest, ButtonsWorkUnlessTheyAreDisabled) {
    // The rectangle spans x from 400 to 600 and y from 450 to 550, which puts its middle at (500,
    // 500).
    const SceneObject* view = Build(R"(<button rect="left 400,0 200x100" text="Buy"/>)");
    auto* button = view->GetComponentInChildren<Button>();
    EXPECT_EQ(view->GetComponentInChildren<Label>()->GetText(), "Buy");
    int clicks = 0;
    button->onClick.Add([&] { ++clicks; });

    Press({500, 500});
    EXPECT_EQ(button->GetState(), Selectable::State::Pressed);
    Frame::Run(0.2);
    const Rect pressed = button->GetRectTransform()->GetWorldRect();
    // The pressed button has to shrink by more than 1% of its 200 pixels. Its centre must stay in
    // place although its pivot is at the left edge, where plain scaling would pull it to the left.
    EXPECT_LT(pressed.width, 198);
    EXPECT_EQ(pressed.Center(), (Vec2{500, 500}));
    Release({500, 500});
    EXPECT_EQ(clicks, 1);
    // Runs 1.2 seconds, enough for the button to grow back, since the rectangle is then compared
    // exactly. The pivot must be the original one again as well.
    for (int i = 0; i < 60; ++i) Frame::Run(0.02);
    EXPECT_EQ(button->GetRectTransform()->GetWorldRect(), (Rect{400, 450, 200, 100}));
    EXPECT_EQ(button->GetRectTransform()->GetPivot(), (Vec2{0, 0.5f}));

    // While the button is off, neither a touch nor a direct Click() may count. It is switched on
    // again before the group is switched off, so that the second half tests the group alone.
    button->SetInteractable(false);
    Tap({500, 500});
    button->Click();
    button->SetInteractable(true);
    auto* group = canvas->AddComponent<CanvasGroup>();
    group->SetInteractable(false);
    EXPECT_EQ(button->GetState(), Selectable::State::Disabled);
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
    group->SetInteractable(true);
    button->Click();
    EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetTest, LabelsFitIntoTheirRectangles) {
    const std::string text = "Una palabra larga necesita mucho espacio";
    // The set size is an upper limit. The first label has room for 40, the second has to wrap and
    // shrink to fit into 300 x 100, and the third could be larger but stays at 16.
    const SceneObject* view = Build("<label rect='top 0,0 900x60' size='40' text='" + text + "'/>" +
                                    "<label rect='top 0,-100 300x100' size='40' text='" + text + "'/>" +
                                    "<label rect='top 0,-200 900x60' size='16' text='" + text + "'/>");
    const auto labels = view->GetComponentsInChildren<Label>();
    EXPECT_FLOAT_EQ(labels[0]->GetLayout().Size(), 40) << "there is enough room";
    const TextLayout& narrow = labels[1]->GetLayout();
    EXPECT_LT(narrow.Size(), 40);
    EXPECT_GT(narrow.Lines().size(), 1u);
    EXPECT_FALSE(narrow.IsCut());
    EXPECT_FLOAT_EQ(labels[2]->GetLayout().Size(), 16) << "never larger than its set size";
}

TEST_F(WidgetTest, GroupsFadeTheirOwnObjectToo) {
    SceneObject* object = AddImage("picture", {0, 0, 100, 100});
    object->AddComponent<CanvasGroup>()->SetAlpha(0.5f);
    // Called for its effect on the graphics, not for its result: the image's group alpha is read
    // right afterwards, without a frame in between.
    canvas->GetComponent<Canvas>()->GetGraphics();
    EXPECT_EQ(object->GetComponent<Image>()->GetGroupAlpha(), 0.5f)
        << "even if it was added before the group";
}

TEST_F(WidgetTest, InAGroupTheNewToggleIsOnBeforeTheOldOneReports) {
    const SceneObject* view = Build(R"(<rect type="ToggleGroup"><tab id="a"/><tab id="b"/></rect>)");
    const auto toggles = view->GetComponentsInChildren<Toggle>();
    auto* group = view->GetComponentInChildren<ToggleGroup>();
    Frame::Run(0.02);
    EXPECT_EQ(group->GetActive(), toggles[0]) << "one is on from the beginning";

    std::vector<std::string> heard;
    for (Toggle* toggle : toggles) {
        // The listener notes who is active at the moment of the report, not afterwards. This shows
        // that the group has already switched to the new toggle when the old one reports that it
        // is off.
        toggle->onValueChanged.Add([&, toggle](bool isOn) {
            const Toggle* active = group->GetActive();
            heard.push_back(toggle->GetObject()->name + (isOn ? " on" : " off") + " while " +
                            (active ? active->GetObject()->name : "none"));
        });
    }
    toggles[1]->Click();
    EXPECT_THAT(heard, ElementsAre("a off while b", "b on while b"));
    heard.clear();
    // Clicking the active toggle changes nothing as long as the group needs one that is on. The
    // silent change then moves the choice to "a" and turns "b" off, and neither of them may report
    // it.
    toggles[1]->Click();
    toggles[0]->SetValueSilently(true);
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_FALSE(toggles[1]->GetValue());
    group->allowsNone = true;
    // "a" is on from the silent change, so with allowsNone this click turns it off and leaves the
    // group without an active toggle.
    toggles[0]->Click();
    EXPECT_THAT(heard, ElementsAre("a off while none"));
}

TEST_F(WidgetTest, SlidersClampAndReportOnlyChanges) {
    const SceneObject* view =
        Build(R"(<slider rect="center 460x88" value="50" max="100" min="10" is-whole="true"/>)");
    auto* slider = view->GetComponentInChildren<Slider>();
    EXPECT_EQ(slider->GetValue(), 50) << "whatever the order of the attributes";
    std::vector<float> heard;
    slider->onValueChanged.Add([&](float value) { heard.push_back(value); });
    // 500 is clamped to 100 and reported. 100.2 also ends at 100, so it is no change. The silent
    // 12.4 is rounded to 12 without a report, and raising the minimum to 20 then pushes the value
    // up, which is reported.
    slider->SetValue(500);
    slider->SetValue(100.2f);
    slider->SetValueSilently(12.4f);
    EXPECT_EQ(slider->GetValue(), 12);
    slider->SetMin(20);
    EXPECT_THAT(heard, ElementsAre(100, 20));
    heard.clear();

    // The knob can move by 400 pixels, starting at 300.
    Tap({500, 500});
    // The tap is at (500 - 300) / 400 = 0.5 of the way, and the range is now 20 to 100, so the
    // value is 20 + 0.5 * 80 = 60.
    EXPECT_EQ(slider->GetValue(), 60);
    Frame::Run(0.2);
    EXPECT_EQ(slider->handle->GetWorldRect().Center(), (Vec2{500, 500}));
    // Grabbing the knob off its middle must not move it: a jump to 510 would give 62 and a further
    // report. Dragging on past the end keeps the value at 100, which is reported once.
    Press({510, 500}); // beside the knob's middle
    Move({710, 500});
    Release({2000, 500});
    EXPECT_THAT(heard, ElementsAre(60, 100));
    EXPECT_EQ(slider->GetShare(), 1);
}

TEST_F(WidgetTest, SliderFillIsLongEnoughForItsRoundEnds) {
    // The fill has to be long enough even with a knob, which covers only one of its ends.
    const SceneObject* view = Build(R"(<image type="Slider" rect="center 400x40" fill="bar" handle="knob">
                                         <image id="bar" rect="fill"/>
                                         <rect id="knob" rect="left 60x64"/>
                                       </image>)");
    auto* slider = view->GetComponentInChildren<Slider>();
    auto round = std::make_shared<Sprite>();
    // Two borders of 20 pixels need a fill of at least 40. A share of 0.01 would be shorter and is
    // raised to 40, 0 stays empty, and 0.5 of 400 is 200.
    round->border = {20, 20, 20, 20};
    slider->fill->GetObject()->GetComponent<Image>()->SetSprite(round);
    std::vector<float> lengths;
    for (const float share : {0.0f, 0.01f, 0.5f}) {
        slider->SetValue(share);
        lengths.push_back(slider->fill->GetSize().x);
    }
    EXPECT_THAT(lengths, ElementsAre(0, 40, 200));
}

TEST_F(WidgetTest, DropdownsOpenAListAboveEverything) {
    // The button comes later and fills the whole view, so it lies over the dropdown. The entries
    // can be tapped only if the open list is above it.
    const SceneObject* view = Build(R"(<dropdown rect="top 300x80" options="Low, Medium, High" value="1"/>
                                       <button rect="fill"/>)");
    auto* dropdown = view->GetComponentInChildren<Dropdown>();
    std::vector<int> heard;
    dropdown->onValueChanged.Add([&](int value) { heard.push_back(value); });
    EXPECT_EQ(dropdown->label->GetText(), "Medium");
    const auto click = [](const char* text) {
        for (const Label* label : Scenes::FindComponents<Label>()) {
            // The dropdown's own label can show the same text as an entry, so only a label whose
            // parent is a Toggle counts.
            if (label->GetText() == text && label->GetObject()->GetParent()->GetComponent<Toggle>())
                return Tap(label->GetRectTransform()->GetWorldRect().Center());
        }
        FAIL() << "no entry is called " << text;
    };

    dropdown->Open();
    click("High");
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_EQ(dropdown->label->GetText(), "High");
    dropdown->Open();
    click("High");
    EXPECT_THAT(heard, ElementsAre(2)) << "picking the same option again is no change";

    dropdown->Open();
    // A tap outside the list closes it, as Escape does below. Neither of them picks an option.
    Tap({10, 10});
    EXPECT_FALSE(dropdown->IsOpen());
    dropdown->Open();
    Press(Key::Escape);
    EXPECT_FALSE(dropdown->IsOpen());
    dropdown->Open();
    dropdown->GetObject()->DestroyNow();
    EXPECT_FALSE(canvas->Find("Dropdown")) << "the list goes with its dropdown";
}

TEST_F(WidgetTest, OpenDropdownsHandleArrowsAndReturn) {
    std::string options = "0";
    for (int i = 1; i < 40; ++i) options += fmt::format(", {}", i);
    const SceneObject* view =
        Build("<dropdown rect=\"top 300x80\" options=\"" + options + "\" value=\"1\"/>");
    auto* dropdown = view->GetComponentInChildren<Dropdown>();
    dropdown->Open();
    // From option 1, Up goes to 0, the second Up stays there, Down returns to 1 and Left does
    // nothing. If Up wrapped around to 39, Down would end at 0 instead.
    for (const Key key : {Key::Up, Key::Up, Key::Down, Key::Left}) Press(key);
    Press(Key::Return);
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_EQ(dropdown->GetValue(), 1) << "nothing comes before the first";

    Press(Key::Return);
    EXPECT_TRUE(dropdown->IsOpen()) << "it is still selected";
    for (int i = 0; i < 30; ++i) Press(Key::Down);
    EXPECT_EQ(dropdown->GetValue(), 1) << "highlighting an option doesn't choose it";
    const auto isOn = [](const Toggle* entry) { return entry->GetValue(); };
    const auto entries = canvas->Find("Dropdown")->GetComponentsInChildren<Toggle>();
    // While the list is open, the highlighted entry is the one whose toggle is on. Thirty steps
    // down from 1 lead to 31, although the dropdown's value is still 1 until Return is pressed.
    const auto marked = std::ranges::find_if(entries, isOn);
    ASSERT_EQ(marked - entries.begin(), 31);
    SceneObject* entry = (*marked)->GetObject();
    // An entry that is scrolled out of the visible part would not be among the objects hit at its
    // own place.
    EXPECT_THAT(EventSystem::HitAll(PlaceOf(*entry)), testing::Contains(entry)) << "it is scrolled into view";
    Press(Key::Return);
    EXPECT_EQ(dropdown->GetValue(), 31);
}

TEST_F(WidgetTest, ScrollingFromASliderKeepsItsValue) {
    const SceneObject* view = Build(R"(<scroll rect="fill"><column id="content" rect="top 400x3000">
        <slider rect="top 400x100" value="0.5"/></column></scroll>)");
    auto* slider = view->GetComponentInChildren<Slider>();
    Frame::Run(0.1);
    const Vec2 middle = PlaceOf(*slider->GetObject());
    // The press is 150 pixels right of the middle, where a slider would take on a larger value. As
    // the drag goes down, it belongs to the scroll view and the value must be 0.5 in the end.
    Drag(middle + Vec2{150, 0}, middle + Vec2{150, -200});
    EXPECT_FLOAT_EQ(slider->GetValue(), 0.5f);
    // Gives the scrolling time to settle. The slider has moved with the content, so its place is
    // read again before the sideways drag, which does have to change the value.
    Frame::Run(1);
    const Vec2 now = PlaceOf(*slider->GetObject());
    Drag(now, now + Vec2{150, 0});
    EXPECT_GT(slider->GetValue(), 0.7f);
}

} // namespace
