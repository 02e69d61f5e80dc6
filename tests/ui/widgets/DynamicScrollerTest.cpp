/*
 * Checks a scrolling list that shows thousands of entries with a handful of reused cells. The
 * fixture builds a 400 x 500 window with the list as its content, and a delegate that supplies the
 * number of entries, their size and their cells. Tests change the delegate or the list's settings,
 * call ReloadData() and run a frame, since the reload is only carried out then. They judge the
 * outcome by the indices in the active cells and by the cells' places on the screen, where y
 * points upwards.
 */
#include "ui/widgets/lists/DynamicScroller.h"

#include "../../engine/ui/TouchScreen.h"
#include "engine/core/Reflect.h"
#include "engine/ui/ScrollView.h"

#include <set>

using testing::ElementsAre;

namespace {

/// Provides entries of length 100, and remembers the cells that it has used.
class Roster : public Component, public IDynamicScrollerDelegate {
public:
    int GetCellCount(DynamicScroller&) override { return count; }
    float GetCellSize(DynamicScroller&, int) override { return 100; }
    DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) override {
        // The scroller decides whether a cell is reused. A reused cell is already in the set, so
        // the set's size is the number of different cells handed out.
        auto* cell = scroller.GetCellView(pattern.Get(), index);
        objects.insert(cell);
        return cell;
    }

    int count = 10'000;
    Ref<DynamicScrollerCellView> pattern;
    std::set<DynamicScrollerCellView*> objects;
};

} // namespace

REFLECT(Roster, Component) {}

namespace {

class DynamicScrollerTest : public TouchScreen {
protected:
    void SetUp() override {
        TouchScreen::SetUp();
        SceneObject* window = AddImage("window", {0, 0, 400, 500});
        view = window->AddComponent<ScrollView>();
        roster = window->AddComponent<Roster>();
        roster->pattern =
            AddRect("pattern", {0, 0, 100, 100}, canvas)->AddComponent<DynamicScrollerCellView>();
        roster->pattern->GetObject()->SetActive(false);
        scroller = SceneObject::CreateRect("content", window)->AddComponent<DynamicScroller>();
        view->content = scroller->GetRectTransform();
        // Nothing is loaded yet: each test calls ReloadData() itself, after it has changed the
        // count or the layout if it needs to.
        scroller->delegate = roster;
    }

    /// The indices of the visible entries, as stored in their cells.
    std::vector<int> Seen() const {
        std::vector<int> seen;
        for (const auto* cell : scroller->GetActiveCells()) seen.push_back(cell->dataIndex);
        return seen;
    }
    /// The position of a cell's lower left corner on the screen.
    Vec2 PlaceOf(int index) const {
        // Only works for an entry that has a cell at the moment, since GetCellView() returns null
        // for one that is scrolled out of the window.
        return scroller->GetCellView(index)->GetRectTransform()->GetWorldRect().Min();
    }

    ScrollView* view = nullptr;
    Roster* roster = nullptr;
    DynamicScroller* scroller = nullptr;
};

TEST_F(DynamicScrollerTest, ScrollsThroughTenThousandEntriesWithFewCells) {
    scroller->ReloadData();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre(0, 1, 2, 3, 4));
    EXPECT_EQ(scroller->GetRectTransform()->GetSize().y, 1'000'000);

    for (int i = 0; i < 40; ++i) {
        Press({200, 50});
        for (float y = 100; y <= 450; y += 50) Move({200, y});
        Release({200, 450});
    }
    EXPECT_GT(scroller->GetFirst(), 100);
    // At position 12,030, entry 120 is the first, and 30 units of it are hidden above the window.
    // Its lower edge is then at 500 - 100 + 30 = 430.
    EXPECT_NEAR(PlaceOf(scroller->GetFirst()).y, 400 + std::fmod(scroller->GetPosition(), 100), 0.5);

    int arrivals = 0;
    // The 20 frames take 0.4 s, longer than the jump's 0.3 s. The first and the last entry can't
    // get to the middle, as the content ends there, but they must have a cell.
    for (const int index : {9'999, 0, 5'000}) {
        scroller->JumpToDataIndex(index, 0.5f, Callback<>([&] { ++arrivals; }), 0.3f);
        for (int i = 0; i < 20; ++i) Frame::Run(0.02);
        EXPECT_TRUE(scroller->GetCellView(index)) << index;
    }
    EXPECT_EQ(arrivals, 3);
    // 0.5 asks for the middle of the window: (500 - 100) / 2 = 200.
    EXPECT_NEAR(PlaceOf(5'000).y, 200, 0.5);
    EXPECT_LE(roster->objects.size(), 7u);

    scroller->JumpToDataIndex(5'000, 0.5f, Callback<>([&] { ++arrivals; }));
    EXPECT_EQ(arrivals, 4) << "it's already there";
    scroller->JumpToDataIndex(10'000, 0, Callback<>([&] { ++arrivals; }));
    scroller->JumpToDataIndex(-1, 0, Callback<>([&] { ++arrivals; }));
    EXPECT_EQ(arrivals, 4) << "there is no such entry";
}

TEST_F(DynamicScrollerTest, DraggingEndsAJump) {
    scroller->ReloadData();
    scroller->JumpToDataIndex(100, 0, Callback<>([] { ADD_FAILURE() << "the interrupted jump arrived"; }), 1);
    for (int i = 0; i < 5; ++i) Frame::Run(0.02);
    Press({200, 250});
    Move({200, 200});
    Move({200, 150});
    // The finger stays down for another 1.2 s, longer than the rest of the jump, so a jump that
    // was still running would move the list away from here.
    const float held = scroller->GetPosition();
    for (int i = 0; i < 60; ++i) Frame::Run(0.02);
    EXPECT_NEAR(scroller->GetPosition(), held, 0.5);
}

TEST_F(DynamicScrollerTest, JumpsArriveDespiteConstantReloads) {
    int arrivals = 0;
    scroller->ReloadData();
    scroller->JumpToDataIndex(100, 0, Callback<>([&] { ++arrivals; }), 0.3f);
    // Each frame is preceded by a reload, so a reload that restarted the jump would keep it from
    // arriving.
    for (int i = 0; i < 20; ++i) {
        scroller->ReloadData();
        Frame::Run(0.02);
    }
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(scroller->GetFirst(), 100);
}

TEST_F(DynamicScrollerTest, JumpsArriveDespiteAReload) {
    scroller->ReloadData();
    bool hasArrived = false;
    scroller->JumpToDataIndex(100, 0, Callback<>([&] { hasArrived = true; }), 0.3f);
    for (int i = 0; i < 20; ++i) {
        if (i == 5) scroller->ReloadData();
        Frame::Run(0.02);
    }
    EXPECT_TRUE(hasArrived);
    EXPECT_NEAR(PlaceOf(100).y, 400, 0.5);
}

TEST_F(DynamicScrollerTest, ReloadsKeepThePosition) {
    int told = 0;
    scroller->ReloadData(false, false, Callback<>([] { ADD_FAILURE() << "a replaced callback was called"; }));
    scroller->ReloadData(false, false, Callback<>([&] { ++told; }));
    EXPECT_EQ(told, 0);
    Frame::Run(0.02);
    scroller->SetPosition(2'050);
    Frame::Run(0.02);
    EXPECT_EQ(told, 1);

    roster->count = 25;
    // 25 entries are 2,500 high, so the furthest position is 2,500 - 500 = 2,000. The old 2,050 is
    // pulled back to it, which makes entry 20 the first.
    scroller->ReloadData();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre(20, 21, 22, 23, 24));
    const std::set<DynamicScrollerCellView*> before = roster->objects;
    scroller->ReloadData(true, true);
    // Emptied before the frame in which the cells are fetched, so that it only contains those used
    // after the reload.
    roster->objects.clear();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre(0, 1, 2, 3, 4));
    for (const auto* cell : roster->objects)
        EXPECT_FALSE(before.count(const_cast<DynamicScrollerCellView*>(cell)));

    roster->count = 0;
    scroller->ReloadData();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre());
    roster->count = 2;
    scroller->ReloadData();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre(0, 1));
}

TEST_F(DynamicScrollerTest, PutsSeveralCellsIntoALine) {
    scroller->cellPerLine = 3;
    scroller->spacing = 10;
    roster->count = 8;
    scroller->ReloadData();
    Frame::Run(0.02);
    EXPECT_THAT(Seen(), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7));
    // Counts lines, not entries: eight entries fill two lines and begin a third.
    EXPECT_EQ(scroller->GetEnd(), 3);
    // Three cells leave 400 - 300 = 100, which makes two gaps of 50. The two cells of the last
    // line keep such a gap and take 250, so they start at (400 - 250) / 2 = 75. Each line is 110
    // lower than the one above: 400, 290, 180.
    EXPECT_EQ(PlaceOf(0), (Vec2{0, 400}));
    EXPECT_EQ(PlaceOf(2), (Vec2{300, 400})) << "spread over the line";
    EXPECT_EQ(PlaceOf(3), (Vec2{0, 290}));
    EXPECT_EQ(PlaceOf(6), (Vec2{75, 180})) << "an incomplete line is centred";

    // In a narrow window, cells shrink. With squareMiniCell, they stay square.
    scroller->squareMiniCell = true;
    scroller->flexibleSpacing = false;
    view->GetRectTransform()->SetSizeDelta({280, 500});
    Frame::Run(0.02);
    Frame::Run(0.02);
    const auto* cell = scroller->GetCellView(4);
    EXPECT_EQ(cell->GetRectTransform()->GetSize(), (Vec2{80, 80}));

    roster->count = 10'000;
    scroller->ReloadData();
    for (int i = 0; i < 300; ++i) {
        scroller->SetPosition(static_cast<float>(i) * 333);
        Frame::Run(0.02);
    }
    EXPECT_LE(roster->objects.size(), 24u);
    EXPECT_EQ(scroller->GetCellView(0), nullptr);
}

} // namespace
