/*
 * Checks how labels are drawn, laid out and clicked, mostly by comparing whole pictures of a real
 * window. The window is opened once for the suite, while the canvas is created for each test and
 * goes away with the frame shutdown. Two small components count layouts and clicks, so tests can
 * tell whether a label asked for a layout or passed a click on.
 */
#include "engine/ui/Label.h"

#include "ProjectFiles.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"
#include "engine/stage/WorldText.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/TextLinks.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

/// Counts how often its children are laid out.
class Row : public Component, public ILayoutController {
public:
    void SetLayout(int axis) override {
        // A layout runs once per axis, so counting one axis gives one per layout.
        if (axis == 0) ++count;
        // Asks for the sizes without placing anything. Children must have a label, because the
        // result of the search is used unchecked.
        for (SceneObject* child : GetObject()->GetChildren())
            child->GetComponent<Label>()->GetPreferredSize(axis);
    }
    bool IsGroup() const override { return true; }
    int count = 0;
};

class Clicked : public Component, public IPointerClick {
public:
    void OnPointerClick(const PointerEvent&) override { ++count; }
    int count = 0;
};

} // namespace

REFLECT(Row, Component) {}
REFLECT(Clicked, Component) {}

namespace {

/// Labels on a canvas that is really drawn. All tests share one window.
class LabelTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Resources::AddFolder(ProjectFile("assets"));
        ASSERT_TRUE(Stage::Open("test", {400, 200}, true));
    }
    static void TearDownTestSuite() {
        Stage::Close();
        Resources::ClearFolders();
        // Suites that run later in the same process find this size instead of the small window's.
        Stage::SetSize({1920, 1080});
    }

    void SetUp() override {
        Clock::UseTestTime();
        canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override { Frame::Shutdown(); }

    Label* Add(const std::string& text, SceneObject* parent = nullptr) {
        auto* label = SceneObject::CreateRect("label", parent ? parent : canvas)->AddComponent<Label>();
        // The canvas has a scale of 1 by default, so these numbers are also pixels. The click test
        // relies on the corner (20, 20).
        label->GetRectTransform()->Read("bottom-left 20,20 300x60");
        label->Set<&TextStyle::size>(20);
        label->SetText(text);
        return label;
    }

    /// The pixels of the screen once nothing changes any more.
    static std::vector<std::uint8_t> Look() {
        for (int i = 0; i < 5; ++i) Frame::Run(0.1);
        return Stage::TakePicture().pixels;
    }

    SceneObject* canvas = nullptr;
};

} // namespace

TEST_F(LabelTest, GlyphsStayOnWholePixels) {
    const auto empty = Look();
    Label* label = Add("Crisp letters");
    const auto crisp = Look();
    // Without visible text, the comparisons below would hold for empty pictures too.
    ASSERT_NE(crisp, empty);
    // Both coordinates round to 20, the place of the first picture.
    label->GetRectTransform()->SetAnchoredPosition({20.3f, 19.6f});
    EXPECT_EQ(Look(), crisp);

    // Half the scale and twice the font size look the same, whether the label is scaled or its canvas.
    label->GetRectTransform()->Read("bottom-left 20,20 600x120");
    label->Set<&TextStyle::size>(40);
    label->GetTransform()->SetLocalScale({0.5f, 0.5f});
    EXPECT_EQ(Look(), crisp);
    label->GetTransform()->SetLocalScale({1, 1});
    // The canvas scale also shrinks the position: 40 x 0.5 gives 20 again, while the label's own
    // scale above left it alone.
    label->GetRectTransform()->Read("bottom-left 40,40 600x120");
    canvas->GetComponent<Canvas>()->SetScaleFactor(0.5f);
    EXPECT_EQ(Look(), crisp);
}

TEST_F(LabelTest, LooksTheSameAfterTheAtlasIsRebuilt) {
    Add("Still here 你好");
    const auto before = Look();
    const int generation = GlyphAtlas::Main().Generation();
    Label* flood = Add("");
    // Asks for 20 new characters per round until the atlas has more than three pages. The large
    // font size makes that happen soon.
    for (char32_t first = 0x4E00; GlyphAtlas::Main().PageCount() <= 3; first += 20) {
        std::string text;
        for (char32_t one = first; one < first + 20; ++one) {
            // Encodes a character as three bytes of UTF-8, which fits the range from U+0800 to
            // U+FFFF. For 0x4E00 the bytes are E4, B8 and 80.
            text += {char(0xE0 | one >> 12), char(0x80 | (one >> 6 & 63)), char(0x80 | (one & 63))};
        }
        flood->Set<&TextStyle::size>(250);
        flood->SetText(text);
        // Creating the layout requests the glyphs at once, without running a frame.
        flood->GetLayout();
    }
    flood->SetText("");
    EXPECT_EQ(Look(), before);
    // Proves that the atlas was really rebuilt. Otherwise the equal pictures would say nothing.
    EXPECT_NE(GlyphAtlas::Main().Generation(), generation);
}

TEST_F(LabelTest, TextWithoutMarkupIsNotTranslated) {
    ShownText::translate = [](std::string_view text) -> std::string_view {
        return text == "locid.ok" ? "OK" : text;
    };
    Label* label = Add("locid.ok");
    EXPECT_EQ(label->GetLayout().Text(), u"OK");
    label->Set<&TextStyle::markup>(false);
    EXPECT_EQ(label->GetLayout().Text(), u"locid.ok");
    // The function is shared by all labels, so it must not stay set for the next test.
    ShownText::translate = nullptr;
}

TEST_F(LabelTest, RequestsALayoutOnlyWhenItsSizeChanges) {
    SceneObject* object = SceneObject::CreateRect("row", canvas);
    auto* row = object->AddComponent<Row>();
    Label* label = Add("0:59", object);
    LayoutRebuild::Mark(label->GetObject());
    Frame::Run(0.1);
    EXPECT_EQ(row->count, 1);
    // The same text and a new color leave the size as it is, so the row isn't laid out again.
    label->SetText("0:59");
    label->SetColor({1, 0, 0, 1});
    Frame::Run(0.1);
    EXPECT_EQ(row->count, 1);
    label->SetText("1:00:59");
    Frame::Run(0.1);
    EXPECT_EQ(row->count, 2);
}

TEST_F(LabelTest, ClicksBesideLinksGoToTheParent) {
    auto* behind = canvas->AddComponent<Clicked>();
    Label* label = Add("go <link=\"shop\">shopping</link> now");
    auto* links = label->GetObject()->AddComponent<TextLinks>();
    std::vector<std::string> opened;
    links->onLink.Add([&](const std::string& id) { opened.push_back(id); });
    Frame::Run(0.1);

    const auto click = [&](int character) {
        const Rect place = label->GetLayout().Lines().CaretAt(character);
        PointerEvent event;
        // The caret stands at the left edge of its character, so two more pixels put the click on
        // the character itself.
        event.position = Vec2{20, 20} + place.Center() + Vec2{2, 0};
        links->OnPointerClick(event);
    };
    // Positions count the shown text "go shopping now", without tags. The link spans 3 to 10, so 0
    // is the "g" of "go" and 12 the "n" of "now".
    click(3);
    EXPECT_THAT(opened, testing::ElementsAre("shop"));
    EXPECT_EQ(behind->count, 0);
    click(0);
    click(12);
    EXPECT_EQ(opened.size(), 1u);
    EXPECT_EQ(behind->count, 2);
}

/// With one pixel per unit, a text in the world looks the same as on a canvas.
TEST_F(LabelTest, WorldTextLooksLikeALabel) {
    // The box is centred at (200, 100), the middle of the window, where the camera shows the
    // world's origin.
    Add("Damage 120")->GetRectTransform()->Read("bottom-left 100,70 200x60");
    const auto onCanvas = Look();
    canvas->DestroyNow();

    ASSERT_NE(Look(), onCanvas);
    // Half the height is 100 units, so 200 units cover the 200 pixels of the window.
    SceneObject::Create("camera")->AddComponent<SceneCamera>()->halfHeight = 100;
    auto* text = SceneObject::Create("text")->AddComponent<WorldText>();
    text->SetBox({200, 60});
    text->Set<&TextStyle::size>(20);
    text->SetText("Damage 120");
    EXPECT_EQ(Look(), onCanvas);
}
