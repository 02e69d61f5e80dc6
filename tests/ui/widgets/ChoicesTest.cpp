/*
 * Tries the widgets for choosing and entering things, partly as the client's layouts build them
 * and partly assembled by hand from single components. Clicks, taps and typed letters go in, and
 * the tests compare the resulting value, the text on screen and the values that listeners were
 * told. Widgets start and lay themselves out in frames, so a short Run precedes taps and
 * measurements. Services, preferences and the stage size outlive a single object, so tests that
 * change them also restore them.
 */
#include "OnCanvasTest.h"
#include "app/audio/SilentAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/LayoutUtil.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/PressEffect.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "ui/widgets/choices/AlertNumberController.h"
#include "ui/widgets/choices/CommonPromt.h"
#include "ui/widgets/choices/EnumSelector.h"
#include "ui/widgets/choices/QuantitySelector.h"
#include "ui/widgets/choices/TabPages.h"
#include "ui/widgets/lists/FlowLayoutElement.h"
#include "ui/widgets/lists/FlowLayoutGroup.h"
#include "ui/widgets/lists/ShrinkFitter.h"
#include "ui/widgets/motion/ButtonScaleFX.h"
#include "ui/widgets/triggers/DraggableUI.h"
#include "ui/widgets/triggers/HoldToRun.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

/// Widgets for choosing something, created from the client's own layouts.
class ChoicesTest : public OnCanvasTest {
protected:
    // The component must be on the root of the layout, as the pointer is used unchecked. The short
    // Run lets it start and find its place before a test touches it.
    template <class T>
    T& Make(const char* layout) const {
        SceneObject* made = Layout::Get(layout)->Create(canvas);
        Run(0.1);
        return *made->GetComponent<T>();
    }

    // What the listeners heard, in order. A missing entry matters as much as a wrong one: it shows
    // that nothing was announced.
    std::vector<int> told;
    Callback<int> tell = [this](int value) { told.push_back(value); };
};

TEST_F(ChoicesTest, ArrowsCycleThroughTheOptions) {
    auto& selector = Make<EnumSelector>("views/Components/EnumSelector");
    EnumSelectorExtensions::AddChangedListener(&selector, tell);
    // Adding the same listener twice is intended: each change must still be told once.
    EnumSelectorExtensions::AddChangedListener(&selector, tell);
    const std::vector<OptionData> options = {{"one"}, {"two"}, {"three"}};
    // Pairs of a requested index and the one that results. 7 and -3 don't exist among three
    // options and become 0. Setup announces none of this, so `told` is still empty afterwards.
    const std::pair<int, int> starts[] = {{7, 0}, {-3, 0}, {2, 2}};
    for (const auto& [wanted, got] : starts) {
        selector.Setup(options, wanted);
        EXPECT_EQ(selector.GetValue(), got) << wanted;
    }
    // From the last option, 2, the right arrow wraps to 0, and the left one wraps back to 2.
    selector.ClickRight();
    selector.ClickLeft();
    EXPECT_THAT(told, ElementsAre(0, 2));
    EXPECT_EQ(selector.GetComponentInChildren<Label>()->GetText(), "three");

    // An invalid index keeps the old text on screen. The arrows continue from the invalid index.
    selector.SetValue(5);
    EXPECT_EQ(selector.GetComponentInChildren<Label>()->GetText(), "three");
    selector.ClickRight();
    EXPECT_EQ(selector.GetValue(), 0);
    EXPECT_TRUE(selector.SetValue([](const OptionData& option) { return option.text == "two"; }));
    EXPECT_FALSE(selector.SetValue([](const OptionData& option) { return option.text == "four"; }));
    EXPECT_EQ(selector.GetSelectedOption().text, "two");
    // Without options there is nothing to cycle through. The arrows must survive that, and both
    // clicks together announce a single -1.
    selector.Setup({}, 0);
    selector.ClickRight();
    selector.Setup({}, 0);
    selector.ClickLeft();
    EXPECT_THAT(told, ElementsAre(0, 2, 0, 1, -1));
}

TEST_F(ChoicesTest, QuantitiesStayInRange) {
    auto& selector = Make<QuantitySelector>("views/Components/QuantitySelector");
    selector.onChange.Add(tell);
    selector.Setup(0, 1, 10, 5, true);
    selector.OnClickDecrease();
    selector.OnClickIncrease();
    selector.OnClickCorrect();
    selector.OnClickMax();
    // The quantity is already at its maximum of 10, so this click tells nobody anything, and the
    // button is disabled.
    selector.OnClickIncrease();
    EXPECT_THAT(told, ElementsAre(1, 2, 5, 10));
    EXPECT_FALSE(selector.GetObject()->Find("buttonInc")->GetComponent<Button>()->IsInteractable());

    // The limits are crossed, 10 at the bottom and 1 at the top. The selector settles on a range
    // from 0 to 1 with quantity 1, and does so silently: `told` keeps its four entries.
    selector.Setup(5, 10, 1, 3, true);
    EXPECT_THAT((std::vector{selector.GetMinQuantity(), selector.GetQuantity(), selector.GetMaxQuantity()}),
                ElementsAre(0, 1, 1));
    EXPECT_EQ(told.size(), 4u);
}

TEST_F(ChoicesTest, QuantitiesCanBeTyped) {
    auto& selector = Make<QuantitySelector>("views/Components/QuantitySelector");
    auto& field = *selector.GetComponentInChildren<InputField>();
    // Types one digit at a time onto what the field contains. If the selector corrected an
    // unfinished number, the following digits would be appended to the correction and the result
    // would be wrong.
    const auto enter = [&](const char* text) {
        field.SetText("");
        for (const char* letter = text; *letter; ++letter) field.SetText(field.GetText() + *letter);
        field.onEndEdit(field.GetText());
        return selector.GetQuantity();
    };
    selector.Setup(10, 10, 50, 10, false);
    EXPECT_EQ(enter("25"), 25); // though the first digit, 2, is below the range
    // Once editing ends, the quantity is forced into the range from 10 to 50: 7 rises to 10, 99
    // falls to 50, and an empty field counts as the minimum.
    EXPECT_EQ(enter("7"), 10);
    EXPECT_EQ(enter("99"), 50);
    EXPECT_EQ(enter(""), 10);
    selector.Setup(12, 1, 5000, 1, false);
    EXPECT_EQ(enter("1234"), 1234);
    EXPECT_EQ(field.GetText(), "1234");
    // The digits pass through 9, 99 and 999, which are all valid. 9999 exceeds 5000, so 999 is
    // what remains, not 5000.
    EXPECT_EQ(enter("9999"), 999); // a maximum from 1000 on restores the last valid quantity
}

TEST_F(ChoicesTest, HoldingRepeatsFasterUntilDeactivated) {
    SceneObject* object = SceneObject::CreateRect("plus", canvas);
    auto& hold = *object->AddComponent<HoldToRun>();
    int runs = 0;
    hold.callback.Add([&] { ++runs; });
    Run(0.1);
    // Counts the runs within this period alone, by starting from zero.
    const auto runsIn = [&](double seconds) {
        runs = 0;
        Run(seconds);
        return runs;
    };
    // Nothing runs during the first second. Then there are about 20 runs per second, soon 40, and
    // in the end 640, which is 32 times the first rate. After 20 more seconds the rate must have
    // stopped growing.
    hold.OnPress();
    EXPECT_EQ(runsIn(0.9), 0);
    Run(0.2);
    EXPECT_NEAR(runsIn(0.5), 10, 1);
    Run(0.5);
    EXPECT_NEAR(runsIn(0.5), 20, 2);
    Run(20);
    EXPECT_NEAR(runsIn(0.5), 10 * 32, 32);
    object->SetActive(false);
    // Activating the object again must not resume the hold, as nobody has pressed it since.
    object->SetActive(true);
    EXPECT_EQ(runsIn(2), 0);
}

TEST_F(ChoicesTest, ReleasingAHeldButtonIsNoClick) {
    auto& selector = Make<QuantitySelector>("views/Components/QuantitySelector");
    selector.Setup(1, 1, 900, 1, false);
    const Vec2 plus = PlaceOf(*LayoutUtil::FindDeep(selector.GetObject(), "buttonInc"));
    Tap(plus);
    EXPECT_EQ(selector.GetQuantity(), 2);
    // A hold of 0.6 seconds raises the quantity several times. The release at the same place would
    // normally count as a click and add one more, which has to be suppressed.
    Press(plus);
    Run(0.6);
    const int held = selector.GetQuantity();
    EXPECT_GT(held, 5);
    Release(plus);
    EXPECT_EQ(selector.GetQuantity(), held);
    // The suppression is over after one release, so an ordinary tap counts again.
    Tap(plus);
    EXPECT_EQ(selector.GetQuantity(), held + 1);
}

TEST_F(ChoicesTest, ScaledButtonsShrinkWhilePressed) {
    SceneObject* object = SceneObject::CreateRect("button", canvas);
    auto& button = *object->AddComponent<Button>();
    object->AddComponent<Image>();
    object->AddComponent<ButtonScaleFX>();
    Run(0.1);
    const Vec2 place = PlaceOf(*object);
    const auto scale = [&] { return object->GetTransform()->GetLocalScale().x; };
    Press(place);
    Run(0.25);
    EXPECT_FLOAT_EQ(scale(), 0.95f);
    Release(place);
    Run(0.1);
    EXPECT_FLOAT_EQ(scale(), 1);
    // A disabled button must not react to the press at all, not even by its size.
    button.SetInteractable(false);
    Press(place);
    Run(0.25);
    EXPECT_FLOAT_EQ(scale(), 1);
}

TEST_F(ChoicesTest, ButtonsPlaySounds) {
    // Notes the name of each sound effect and leaves the rest silent.
    struct Heard : SilentAudioService {
        void PlaySfxSound(const std::string& name) override { names.push_back(name); }
        std::vector<std::string> names;
    };
    const auto heard = std::make_shared<Heard>();
    Locator<IAudioService>::Set(std::shared_ptr<IAudioService>(heard));
    SceneObject* object = SceneObject::CreateRect("button", canvas);
    auto& button = *object->AddComponent<Button>();
    object->AddComponent<Image>();
    Run(0.1);
    Tap(PlaceOf(*object));
    button.SetInteractable(false);
    Tap(PlaceOf(*object));
    button.SetInteractable(true);
    // The click opens a view, whose own sound replaces that of the button. The three taps thus
    // give three names, not four.
    button.onClick.Add([] { Show("A"); });
    Tap(PlaceOf(*object));
    EXPECT_THAT(heard->names, ElementsAre("UI/Click", "UI/Error", "UI/Popup"));
    // The locator is static, so the recorder would otherwise stay in use after the test.
    Locator<IAudioService>::Set(nullptr);
}

TEST_F(ChoicesTest, PromptsStayOpenForTheNextQuestion) {
    CommonPromt::ViewData data{.title = "Name"};
    auto* prompt = dynamic_cast<CommonPromt*>(Show("CommonPromt", {.initData = data}));
    ASSERT_TRUE(prompt);
    auto& field = *prompt->GetComponentInChildren<InputField>();
    // Texts that weren't given are hidden, so they take up no empty lines in the window.
    EXPECT_FALSE(prompt->GetObject()->Find("window/messageText")->IsActive());
    EXPECT_FALSE(prompt->GetObject()->Find("window/warningText")->IsActive());
    // The height of a field with one line, kept to compare it with the field of three lines later.
    const float line = field.GetRectTransform()->GetSize().y;

    // If the callback shows the next question, the prompt stays open.
    data.onSubmit = [&](const std::string& text) {
        // This runs in the middle of OnSubmit and sets up the same prompt again. OnSubmit has to
        // notice the new question, or it would close the prompt right after the callback.
        Show("CommonPromt", {.initData = CommonPromt::ViewData{
                                 .lines = 3, .warning = text + " is taken", .defaultValue = text}});
    };
    prompt->Setup(data);
    field.SetText("Mira");
    prompt->OnSubmit();
    Run(0.5);
    EXPECT_TRUE(prompt->IsActive());
    EXPECT_EQ(field.GetText(), "Mira");
    EXPECT_EQ(field.GetRectTransform()->GetSize().y, 3 * line);
    EXPECT_TRUE(prompt->GetObject()->Find("window/warningText")->IsActive());
    // The second question has no callback that asks again, so this time the prompt closes.
    prompt->OnSubmit();
    Run(0.5);
    EXPECT_FALSE(prompt->IsActive());
}

TEST_F(ChoicesTest, DockedPanelsStayInTheWindowAndAreRestored) {
    // Every panel made here has the same key and therefore shares one stored place.
    const auto make = [&] {
        SceneObject* object = SceneObject::CreateRect("panel", canvas);
        object->AddComponent<Image>();
        object->AddComponent<Button>();
        object->AddComponent<PressEffect>();
        object->AddComponent<DraggableUI>()->saveKey = "docked";
        return object;
    };
    const auto placeOf = [](const SceneObject* object) { return object->GetRectTransform()->GetWorldRect(); };
    Preferences::DeleteAll();
    SceneObject* object = make();
    Run(0.1);
    // The panel is 100 wide, so its centre at 920 puts its left side at 870. Vertically it doesn't
    // stay at 700 but docks to the edge of the window, at 900.
    Drag(PlaceOf(*object), {920, 700});
    Run(0.5);
    EXPECT_EQ(placeOf(object), (Rect{870, 900, 100, 100}));

    // In a window of 500, the panel can't start further right than 400. That is a temporary
    // correction: it must not overwrite the chosen place, which returns with the wider window.
    Stage::SetSize({500, 1000});
    Run(0.1);
    EXPECT_EQ(placeOf(object), (Rect{400, 900, 100, 100}));
    Stage::SetSize({1000, 1000});
    Run(0.1);
    EXPECT_EQ(placeOf(object), (Rect{870, 900, 100, 100}));
    object->DestroyNow();

    const std::string stored = Preferences::GetText("docked");
    // The stored text brings the panel back to 870. Broken text is ignored, and the panel stays
    // centred at (1000 - 100) / 2 = 450.
    for (const auto& [text, x] : {std::pair<std::string, float>{stored, 870}, {"{\"pivot\":", 450}}) {
        Preferences::SetText("docked", text);
        SceneObject* restored = SceneObject::CreateRect("panel", canvas);
        // Stays inactive until the key is set, so that the component wakes up knowing where its
        // place is stored.
        restored->SetActive(false);
        restored->AddComponent<DraggableUI>()->saveKey = "docked";
        restored->SetActive(true);
        Run(0.1);
        EXPECT_EQ(placeOf(restored).x, x) << text;
        restored->DestroyNow();
    }
    Preferences::DeleteAll();
}

TEST_F(ChoicesTest, RowsShrinkToFit) {
    SceneObject* row = SceneObject::CreateRect("row", canvas);
    row->GetRectTransform()->SetSize({300, 50});
    row->AddComponent<HorizontalGroup>()->controlWidth = true;
    row->AddComponent<ShrinkFitter>();
    auto& amount = LayoutElement::Of(*SceneObject::CreateRect("amount", row));
    // The row is 300 wide. Content of 600 needs the scale 300 / 600 = 0.5, and 400 needs 0.75.
    // Content of 200 fits and isn't enlarged. The last step returns to 200 to show that the row
    // also grows back.
    for (const auto& [width, scale] : {std::pair(200.0f, 1.0f), {600, 0.5f}, {400, 0.75f}, {200, 1}}) {
        amount.SetPreferredSize(0, width);
        Run(0.1);
        EXPECT_FLOAT_EQ(row->GetTransform()->GetLocalScale().x, scale);
        EXPECT_FLOAT_EQ(amount.GetRectTransform()->GetSize().x, width);
        // The row takes up 300 on screen at every scale, so its unscaled width must grow as the
        // scale shrinks.
        EXPECT_FLOAT_EQ(row->GetRectTransform()->GetWorldRect().width, 300);
    }
}

TEST_F(ChoicesTest, FlowLayoutsBreakWhereAChildDoesntFit) {
    SceneObject* object = SceneObject::CreateRect("flow", canvas);
    object->GetRectTransform()->SetSize({250, 10});
    auto& flow = *object->AddComponent<FlowLayoutGroup>();
    for (const char* name : {"a", "b", "c", "d"}) SceneObject::CreateRect(name, object);
    auto& last = *object->Find("d");
    // Removes the plain element first, so that the FlowLayoutElement alone describes the size of
    // "d".
    SceneObject::DestroyNow(last.GetComponent<LayoutElement>());
    auto& element = *last.AddComponent<FlowLayoutElement>();
    element.SetPreferredSize(0, 40);
    Run(0.1);
    // The width of 250 is kept, while the height of 10 gives way to the lines that are needed.
    EXPECT_EQ(object->GetRectTransform()->GetSize(), (Vec2{250, 2 * flow.cellHeight}));
    EXPECT_EQ(last.GetRectTransform()->GetSize(), (Vec2{40, flow.cellHeight}));
    // "d" has shared the second line so far. The forced break moves it to a third one, though it
    // would fit. Since this is a plain field, the layout has to be marked by hand.
    element.lineBreak = true;
    flow.MarkLayout();
    Run(0.1);
    EXPECT_EQ(object->GetRectTransform()->GetSize().y, 3 * flow.cellHeight);
}

TEST_F(ChoicesTest, TabsShowThePageWithTheirName) {
    // Opens the page before the first frame if a name is given. Starting up must then keep that
    // choice and not fall back to the first tab.
    const auto make = [&](const char* openedAt) {
        auto* tabs = Layout::Get("scenes/widgets/Goods")->Create(canvas)->GetComponentInChildren<TabPages>();
        if (openedAt) tabs->Open(openedAt);
        Run(0.1);
        return tabs;
    };
    // Joins the names of all active pages and adds the active tab. Two pages open at once would
    // show up as "TeamsVexos/…", and a tab that doesn't match its page would be visible, too.
    const auto shown = [](const TabPages* tabs) {
        std::string names;
        for (const SceneObject* page : tabs->GetObject()->Find("pages")->GetChildren())
            if (page->IsActive()) names += page->name;
        return names + "/" + tabs->GetComponentInChildren<ToggleGroup>()->GetActive()->GetObject()->name;
    };
    TabPages* tabs = make(nullptr);
    EXPECT_EQ(shown(tabs), "Teams/Teams");
    tabs->GetObject()->Find("tabs/Vexos")->GetComponent<Toggle>()->Click();
    // An unknown name changes neither the page nor the tab.
    tabs->Open("nowhere");
    EXPECT_EQ(shown(tabs), "Vexos/Vexos");
    tabs->Open("Teams");
    EXPECT_EQ(shown(tabs), "Teams/Teams");
    EXPECT_EQ(shown(make("Vexos")), "Vexos/Vexos");
}

TEST_F(ChoicesTest, BadgesAreHiddenAtZero) {
    auto* badge =
        Layout::Get("views/Components/Badge")->Create(canvas)->GetComponent<AlertNumberController>();
    // Returns what a player would see: the label's text, or "none" if the badge is hidden.
    const auto show = [&](int number) {
        badge->SetNumber(number);
        return badge->GetObject()->IsActive() ? badge->GetComponentInChildren<Label>()->GetText() : "none";
    };
    // The three calls may be evaluated in any order. Each sets its number before reading the
    // badge, so the joined text is the same either way. Above 99, the label shows "99+".
    EXPECT_EQ(show(7) + show(0) + show(100), "7none99+");
    badge->SetDot(false);
    EXPECT_FALSE(badge->GetObject()->IsActive());
}

} // namespace
