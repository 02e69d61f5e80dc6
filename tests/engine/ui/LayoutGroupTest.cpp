/*
 * Checks the rectangles that layout groups and fitters give their children, and how often they do
 * the work. The fixture builds a group with boxes of 50 x 20 and reads their rectangles back from
 * the upper left corner of the parent. Most tests change a setting, run one frame and compare.
 * Small custom groups count their layouts, arrange children in their own way or never come to
 * rest.
 */
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/SizeFitter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

/// A row that counts how often it is laid out.
class CountedRow : public HorizontalGroup {
public:
    int count = 0;

    void SetLayout(int axis) override {
        // The vertical axis stands for the whole layout, which keeps the count at one for both
        // passes.
        if (axis == 1) ++count;
        HorizontalGroup::SetLayout(axis);
    }
};

/// A custom group that arranges its children like stairs.
class Stairs : public LayoutGroup {
public:
    // Each pass starts at zero and moves on by the sizes of the earlier children. Since both axes
    // do this, the boxes run diagonally.
    void SetLayout(int axis) override {
        float place = 0;
        for (const Child& child : children) {
            Place(child, axis, place);
            place += child.GetSize(axis);
        }
    }
};

/// Requests a fixed width, and more height if it is narrower, like a text.
class Paragraph : public Component, public ILayoutElement {
public:
    float area = 10'000;

    float GetPreferredSize(int axis) override {
        // The height depends on the current width, so the width must be settled, and not zero,
        // before axis 1 is asked. A width of 200 gives 10,000 / 200 = 50.
        return axis == 0 ? 200 : area / GetRectTransform()->GetSize().x;
    }
};

} // namespace

REFLECT(CountedRow, HorizontalGroup) {}
REFLECT(Stairs, LayoutGroup) {}
REFLECT(Paragraph, Component) {}

namespace {

class LayoutGroupTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override { Frame::Shutdown(); }

    static SceneObject* Add(SceneObject* parent, Vec2 size) {
        SceneObject* object = SceneObject::CreateRect("box", parent);
        object->GetRectTransform()->SetSizeDelta(size);
        return object;
    }
    template <class Group>
    Group* AddGroup(Vec2 size, int children) {
        SceneObject* object = Add(nullptr, size);
        auto* group = object->AddComponent<Group>();
        for (int i = 0; i < children; ++i) Add(object, {50, 20});
        return group;
    }
    /// A child's rectangle, relative to the upper left corner of its parent.
    static Rect Find(const LayoutGroup* group, int child) {
        const RectTransform& rect = *group->GetObject()->GetChildren()[child]->GetRectTransform();
        const Rect parent = rect.GetParentRect();
        const Vec2 corner = rect.GetLocalPosition() + rect.GetRect().Min();
        const Vec2 size = rect.GetSize();
        // Vertical positions grow upwards in the engine but downwards in the result. In a parent
        // from -50 to 50, a box of height 20 with its lower edge at 25 is found at 50 - 25 - 20 =
        // 5.
        return {corner.x - parent.x, parent.Max().y - corner.y - size.y, size.x, size.y};
    }
    static std::vector<Rect> FindAll(const LayoutGroup* group) {
        std::vector<Rect> all;
        for (std::size_t i = 0; i < group->GetObject()->GetChildren().size(); ++i)
            all.push_back(Find(group, static_cast<int>(i)));
        return all;
    }
};

TEST_F(LayoutGroupTest, RowKeepsTheSizesOfItsChildren) {
    auto* row = AddGroup<HorizontalGroup>({300, 100}, 3);
    row->padding = {10, 20, 5, 5};
    row->spacing = 10;
    Frame::Run(0.1);
    // The left padding is 10, and each step is 50 + 10, which gives 10, 70 and 130.
    EXPECT_THAT(FindAll(row), ElementsAre(Rect{10, 5, 50, 20}, Rect{70, 5, 50, 20}, Rect{130, 5, 50, 20}));

    row->align = Alignment::BottomRight;
    row->reverse = true;
    // The settings above are plain members, so writing them doesn't request a layout.
    row->MarkLayout();
    Frame::Run(0.1);
    // The first child is now the rightmost: 300 - 20 - 50 = 230. From the top, 100 - 5 - 20 = 75.
    EXPECT_THAT(FindAll(row),
                ElementsAre(Rect{230, 75, 50, 20}, Rect{170, 75, 50, 20}, Rect{110, 75, 50, 20}));

    // If the row expands, each child is in the middle of its share.
    row->padding = {};
    row->spacing = 0;
    row->align = Alignment::Center;
    row->expandWidth = true;
    row->reverse = false;
    row->MarkLayout();
    Frame::Run(0.1);
    // A share is 300 / 3 = 100 wide, which leaves 25 on either side of a box. The third share
    // starts at 200, so its box is at 225.
    EXPECT_EQ(Find(row, 0), (Rect{25, 40, 50, 20}));
    EXPECT_EQ(Find(row, 2), (Rect{225, 40, 50, 20}));
}

TEST_F(LayoutGroupTest, ControlledSizesDependOnRequestsAndSpace) {
    auto* column = AddGroup<VerticalGroup>({100, 300}, 3);
    column->controlHeight = column->controlWidth = column->expandWidth = true;
    const auto element = [&](int child) {
        return column->GetObject()->GetChildren()[child]->GetComponent<LayoutElement>();
    };
    element(0)->SetPreferredSize(1, 60);
    element(1)->SetMinSize(1, 40);
    element(1)->SetPreferredSize(1, 100);
    // Only this child is flexible, so it takes what the others leave: 300 - 60 - 100 = 140.
    element(2)->SetFlexibleSize(1, 1);
    Frame::Run(0.1);
    EXPECT_THAT(FindAll(column),
                ElementsAre(Rect{0, 0, 100, 60}, Rect{0, 60, 100, 100}, Rect{0, 160, 100, 140}));

    // Halfway between the minimum of all children (40) and their preferred height (160).
    column->GetRectTransform()->SetSize({100, 100});
    Frame::Run(0.1);
    // Each child gets its minimum plus half the way to its preferred height: 0 + 30 and 40 + 30.
    // Nothing is left for the flexible one.
    EXPECT_THAT(FindAll(column),
                ElementsAre(Rect{0, 0, 100, 30}, Rect{0, 30, 100, 70}, Rect{0, 100, 100, 0}));
}

TEST_F(LayoutGroupTest, EachChangeCausesOneLayout) {
    auto* row = AddGroup<CountedRow>({300, 100}, 3);
    SceneObject* first = row->GetObject()->GetChildren()[0];
    // Runs a frame and returns the layouts since the last call. Setting the count back to zero
    // makes each result stand for one change.
    const auto count = [&] {
        Frame::Run(0.1);
        return std::exchange(row->count, 0);
    };
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(count(), 0);

    first->SetActive(false);
    EXPECT_EQ(count(), 1);
    // The inactive box keeps its index among the children, so 1 is still the second box, which
    // moves to the start.
    EXPECT_EQ(Find(row, 1).x, 0);
    first->SetActive(true);
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(Find(row, 1).x, 50);
    first->GetRectTransform()->SetSize({80, 20});
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(Find(row, 1).x, 80);
    first->GetComponent<LayoutElement>()->SetIgnoresLayout(true);
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(Find(row, 1).x, 0);
    first->DestroyNow();
    // Two changes before the same frame still cause a single layout. The new box is the third
    // child now, behind two boxes of 50.
    Add(row->GetObject(), {50, 20});
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(Find(row, 2).x, 100);
    row->GetRectTransform()->SetSize({400, 100});
    EXPECT_EQ(count(), 1);
}

TEST_F(LayoutGroupTest, NestedFittersSettleInOneFrame) {
    auto* column = AddGroup<VerticalGroup>({100, 10}, 0);
    auto* fitter = column->GetObject()->AddComponent<SizeFitter>();
    fitter->SetFit(0, SizeFitter::Fit::Preferred);
    fitter->SetFit(1, SizeFitter::Fit::Preferred);
    for (int i = 0; i < 2; ++i) {
        // At the initial width of 1, a paragraph would request a height of 10,000. The expected 50
        // only results if widths are applied before heights.
        SceneObject* text = Add(column->GetObject(), {1, 1});
        text->AddComponent<Paragraph>();
        auto* own = text->AddComponent<SizeFitter>();
        own->SetFit(0, SizeFitter::Fit::Preferred);
        own->SetFit(1, SizeFitter::Fit::Preferred);
    }
    Frame::Run(0.1);
    EXPECT_EQ(column->GetRectTransform()->GetSize(), (Vec2{200, 100}));
    EXPECT_EQ(Find(column, 1), (Rect{0, 50, 200, 50}));
}

TEST_F(LayoutGroupTest, GridFillsFromItsCornerAlongItsAxis) {
    auto* grid = AddGroup<GridGroup>({230, 200}, 5);
    grid->cell = {70, 40};
    grid->spacing = {10, 10};
    Frame::Run(0.1);
    // Three cells fit into the width: 3 x 70 + 2 x 10 = 230. The fourth child starts a second row
    // at 40 + 10 = 50.
    EXPECT_EQ(Find(grid, 2), (Rect{160, 0, 70, 40}));
    EXPECT_EQ(Find(grid, 3), (Rect{0, 50, 70, 40}));
    // Two rows need 2 x 40 + 10 = 90.
    EXPECT_EQ(grid->GetPreferredSize(1), 90);

    grid->constraint = GridGroup::Constraint::Columns;
    grid->count = 2;
    grid->startCorner = GridGroup::Corner::LowerRight;
    grid->startAxis = GridGroup::Axis::Vertical;
    grid->MarkLayout();
    Frame::Run(0.1);
    // Five children in two columns need three rows, a block of 150 x 140 in the upper left corner.
    // Filling starts at its lower right cell and goes up, so the fourth child begins the left
    // column at the bottom.
    EXPECT_EQ(Find(grid, 0), (Rect{80, 100, 70, 40}));
    EXPECT_EQ(Find(grid, 1), (Rect{80, 50, 70, 40}));
    EXPECT_EQ(Find(grid, 3), (Rect{0, 100, 70, 40}));
}

TEST_F(LayoutGroupTest, CustomGroupsCanBeLaidOutAtOnce) {
    auto* stairs = AddGroup<Stairs>({300, 300}, 2);
    LayoutRebuild::Now(stairs->GetObject());
    EXPECT_EQ(Find(stairs, 1), (Rect{50, 20, 50, 20}));

    // Calls the passes by hand.
    Add(stairs->GetObject(), {50, 20});
    // The horizontal axis is finished before the vertical one, and on each axis the input is
    // calculated before children are placed.
    for (const int axis : {0, 1}) {
        stairs->CalculateLayoutInput(axis);
        stairs->SetLayout(axis);
    }
    EXPECT_EQ(Find(stairs, 2), (Rect{100, 40, 50, 20}));
}

/// A group that marks its own layout again each time.
class Restless : public LayoutGroup {
public:
    // Requests a new layout from within the current one, so layouts would never end without a
    // limit in the engine.
    void SetLayout(int) override {
        ++count;
        MarkLayout();
    }
    int count = 0;
};

} // namespace

REFLECT(Restless, LayoutGroup) {}

namespace {

TEST_F(LayoutGroupTest, StopsLayoutsThatKeepChanging) {
    // The capture has to exist before the frame runs, or the message would be missed.
    const Log::Capture log;
    auto* restless = AddGroup<Restless>({300, 100}, 1);
    Frame::Run(0.1);
    EXPECT_TRUE(log.Contains("keeps changing"));
    const int count = std::exchange(restless->count, 0);
    EXPECT_LT(count, 100);
    Frame::Run(0.1);
    // The request made by the last layout must not carry over, or the group would keep every later
    // frame busy.
    EXPECT_EQ(restless->count, 0);
}

TEST_F(LayoutGroupTest, AspectFitterFollowsItsParent) {
    SceneObject* parent = Add(nullptr, {400, 100});
    auto* fitter = Add(parent, {10, 10})->AddComponent<AspectFitter>();
    fitter->SetRatio(2);
    const auto size = [&] { return fitter->GetRectTransform()->GetSize(); };
    // The sizes are read without running a frame, so the fitter has to react at once. With a ratio
    // of 2, the parent's height of 100 limits the width to 200.
    EXPECT_EQ(size(), (Vec2{200, 100}));
    fitter->SetMode(AspectFitter::Mode::EnvelopeParent);
    EXPECT_EQ(size(), (Vec2{400, 200}));
    parent->GetRectTransform()->SetSize({100, 300});
    // Covering a height of 300 takes a width of 600, more than the parent's 100.
    EXPECT_EQ(size(), (Vec2{600, 300}));
    fitter->SetMode(AspectFitter::Mode::WidthControlsHeight);
    fitter->GetRectTransform()->SetSize({90, 300});
    // The requested height of 300 is replaced by 90 / 2 = 45.
    EXPECT_EQ(size(), (Vec2{90, 45}));
}

} // namespace
