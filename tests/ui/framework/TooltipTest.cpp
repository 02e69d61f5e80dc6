/*
 * Checks when a tooltip appears, what it contains and where it is placed. Sources are objects laid
 * out on the manager's object; moving the pointer onto one, or calling ShowTooltip(), fills the
 * one shared view. The tests therefore look at that view's labels, its opacity and its "content"
 * rectangle, not at the source.
 */
#include "UITest.h"
#include "engine/stage/Stage.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/TooltipProvider.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/TooltipView.h"
#include "ui/framework/UIHelper.h"

namespace {

class TooltipTest : public UITest {
protected:
    /// Adds an object with a tooltip. `place` is its rectangle, `data` the text.
    TooltipSource* AddSource(const char* place, const char* data) {
        // The text also serves as the object's name, by which Find() can look it up.
        SceneObject* object = SceneObject::CreateRect(data, Manager().GetObject());
        object->GetRectTransform()->Read(place);
        object->AddComponent<Image>();
        auto* source = object->AddComponent<TooltipSource>();
        source->data = data;
        return source;
    }
    static std::string Shown() {
        std::string lines;
        // Gives one line per label, so an empty result means that no text is shown.
        for (const Label* label : TooltipView::GetInstance()->GetComponentsInChildren<Label>())
            lines += label->GetText() + "\n";
        return lines;
    }
    static float Alpha() { return TooltipView::GetInstance()->GetComponent<CanvasGroup>()->GetAlpha(); }
};

TEST_F(TooltipTest, ShowsWhileThePointerIsOnTheSource) {
    const TooltipSource* source = AddSource("center 100x100", "A tip");
    // A source with a manual trigger doesn't react to the pointer. Moving onto it just ends the
    // first tip.
    AddSource("left 100x100", "Another")->manualTrigger = true;
    Move(PlaceOf(*source->GetObject()), 0);
    Run(0.2);
    EXPECT_EQ(Shown(), "A tip\n");
    EXPECT_EQ(Alpha(), 1);
    Move(PlaceOf(*Find("Another")), 0);
    // Much shorter than the wait before the first tip: a tip has to vanish at once.
    Run(0.05);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(Alpha(), 0);

    Move(PlaceOf(*source->GetObject()), 0);
    source->GetObject()->SetActive(false);
    Run(0.2);
    EXPECT_EQ(Alpha(), 0) << "an inactive source has no tip";
}

TEST_F(TooltipTest, ShowsTheProvidersLinesAndCards) {
    Manager().GetObject()->AddComponent<TooltipProvider>(); // replaces the game's own provider
    TooltipSource* source = AddSource("center 100x100", "you");
    // The type selects the provider's method, which puts the source's data into its greeting.
    source->type = "Test";
    Run(0.05);
    TooltipView::GetInstance()->ShowTooltip(*source);
    EXPECT_EQ(Shown(),
              "Xin chao, you!\nChao mung den voi game Vexo Glimra: Vintrel.\nNumber 1\nNumber 2\nNumber 3\n");
    const RectTransform& panel =
        *UIHelper::SafeFindRectTransform(TooltipView::GetInstance()->GetObject(), "content");
    // The width of the source is an upper limit for the panel, not a fixed size.
    EXPECT_LE(panel.GetSize().x, source->width);
    // A type unknown to the provider falls back to the data itself as the text.
    source->type = "another";
    TooltipView::GetInstance()->ShowTooltip(*source);
    EXPECT_EQ(Shown(), "you\n") << "the previous lines and cards are hidden";
    EXPECT_LT(panel.GetSize().x, source->width / 2) << "no wider than its text";
}

TEST_F(TooltipTest, StaysOnTheScreen) {
    for (const char* corner :
         {"top-right 40x40", "bottom-left 40x40", "bottom-right 40x40", "center 40x40"}) {
        TooltipSource* source = AddSource(corner, "A tip that is long enough for two lines of its own width");
        // The tip's lower left corner should be at the source, so it grows up and to the right. At
        // the screen's edges there isn't room for that, and it has to be moved.
        source->pivot = Alignment::BottomLeft;
        TooltipView::GetInstance()->ShowTooltip(*source);
        Run(0.2);
        const Rect area = UIHelper::SafeFindRectTransform(TooltipView::GetInstance()->GetObject(), "content")
                              ->GetWorldRect();
        const Rect screen = {0, 0, Stage::GetSize().x, Stage::GetSize().y};
        // Half a unit is allowed for rounding.
        EXPECT_GE(area.x, -0.5f) << corner;
        EXPECT_GE(area.y, -0.5f) << corner;
        EXPECT_LE(area.Max().x, screen.width + 0.5f) << corner;
        EXPECT_LE(area.Max().y, screen.height + 0.5f) << corner;
        // Only "center" starts with a c. There the tip has room, so it must stay exactly where the
        // pivot puts it: with its lower left corner on the source's upper right one.
        if (corner[0] == 'c') {
            const Vec2 point = source->GetRectTransform()->GetWorldRect().Max();
            EXPECT_NEAR(area.x, point.x, 0.5f);
            EXPECT_NEAR(area.y, point.y, 0.5f);
        }
    }
}

} // namespace
