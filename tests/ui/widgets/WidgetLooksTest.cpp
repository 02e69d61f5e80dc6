/*
 * Compares how widgets of the Sample scene are shaded or laid out before and after a change of
 * state. The fixture starts that scene for each test, and the tests find widgets by id and their
 * texts by the path "id/label". Shades are read from the graphics themselves, so what is checked
 * is the result on the screen and not a flag of the widget.
 */
#include "../framework/UITest.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace {

/// How widgets show their state with the client's own artwork.
class WidgetLooksTest : public UITest {
protected:
    // The base must be set up before a scene can start, and the short run lets the scene's widgets
    // get ready.
    void SetUp() override {
        UITest::SetUp();
        Scenes::Start("Sample");
        Run(0.1);
    }
    /// The label on a widget.
    static Label& LabelOf(const char* widget) {
        return *Scenes::Find(std::string(widget) + "/label")->GetComponent<Label>();
    }
};

TEST_F(WidgetLooksTest, ActiveTogglesShowAPress) {
    // Each toggle gets a new finger, since the earlier ones are never released.
    int finger = 1;
    for (const char* id : {"sound", "tips", "medium", "friends"}) {
        const SceneObject* object = Scenes::Find(id);
        auto& toggle = *object->GetComponent<Toggle>();
        ASSERT_TRUE(toggle.GetValue()) << id;
        // A toggle without a graphic for its state shows the press on its own graphic.
        const Graphic& picture =
            toggle.stateGraphic ? *toggle.stateGraphic : *object->GetComponent<Graphic>();
        const Color usual = picture.GetShade();
        Press(PlaceOf(*object), ++finger);
        EXPECT_NE(picture.GetShade(), usual) << id;
    }
}

TEST_F(WidgetLooksTest, DisabledWidgetsAreShadedWithTheirTexts) {
    for (const char* id : {"sound", "save", "friends"}) {
        auto& widget = *Scenes::Find(id)->GetComponent<Selectable>();
        // Copied before the change, so that the shade can be compared after the widget is enabled
        // again. No frame runs in between: the label must follow at once.
        const Color usual = LabelOf(id).GetShade();
        widget.SetInteractable(false);
        EXPECT_EQ(LabelOf(id).GetShade(), widget.disabledTint) << id;
        widget.SetInteractable(true);
        EXPECT_EQ(LabelOf(id).GetShade(), usual) << id;
    }
}

TEST_F(WidgetLooksTest, ButtonTextsShrinkToFit) {
    Label& label = LabelOf("save");
    // Measures the height of the text's only line, which tells how far the text was shrunk. The
    // line must also leave a margin of 28 on either side of the button.
    const auto heightOf = [&](const char* text) {
        label.SetText(text);
        const auto& lines = label.GetLayout().Lines();
        EXPECT_EQ(lines.size(), 1u);
        EXPECT_LE(lines[0].width, Scenes::Find("save")->GetRectTransform()->GetSize().x - 2 * 28);
        return lines[0].top - lines[0].bottom;
    };
    EXPECT_LT(heightOf("Save all of it"), heightOf("Save"));
    label.SetText("Save all of it before anybody else comes to take it away");
    EXPECT_GT(label.GetLayout().Lines().size(), 1u) << "a text that can't shrink any further wraps";
}

} // namespace
