/*
 * Tests a list that creates cells just for its visible entries, and the table of lengths by which
 * it finds them. A source component fills cells on demand and notes which entries it was asked
 * for. It can tell their lengths in advance or leave the list to measure them. The fixture places
 * the list in a window of 300 by 400, and the tests scroll, jump and change counts, then compare
 * the places of the cells.
 */
#include "engine/ui/RecyclingList.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

/// Shows numbers in two kinds of cells. Those for odd numbers are higher.
class Numbers : public Component, public IListSource {
public:
    SceneObject* GetCell(RecyclingList& list, int index) override {
        filled.push_back(index);
        SceneObject* cell = list.Take(index % 2 ? odd : even);
        cell->name = std::to_string(index);
        // The width of 1 doesn't matter, as the list stretches its cells across: the tests expect
        // 300, or 250 with padding.
        cell->GetRectTransform()->SetSize(1, index % 2 ? 150 : 50);
        return cell;
    }
    float GetCellLength(RecyclingList&, int index) override {
        // A negative length means unknown, so the list has to fill the cell and measure it.
        return !knowsLengths ? -1 : index % 2 ? 150 : 50;
    }

    SceneObject* even = nullptr;
    SceneObject* odd = nullptr;
    bool knowsLengths = false;
    std::vector<int> filled;
};

} // namespace

REFLECT(Numbers, Component) {}

namespace {

class RecyclingListTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        window = SceneObject::CreateRect("window");
        window->GetRectTransform()->SetSizeDelta({300, 400});
        // The source lives on the window, not on the list, so a test can destroy it separately.
        numbers = window->AddComponent<Numbers>();
        for (SceneObject** pattern : {&numbers->even, &numbers->odd}) {
            *pattern = SceneObject::CreateRect("pattern", window);
            (*pattern)->SetActive(false);
        }
        list = SceneObject::CreateRect("list", window)->AddComponent<RecyclingList>();
    }
    void TearDown() override { Frame::Shutdown(); }

    void Scroll(float distance) {
        list->SetPosition(distance);
        // The cells are brought up to date in the frame, not by setting the position.
        Frame::Run(0.1);
    }
    /// The distance from the window's upper edge to that of an entry.
    float FindTop(int index) const {
        const RectTransform& cell = *list->FindCell(index)->GetRectTransform();
        return window->GetRectTransform()->GetWorldRect().Max().y - cell.GetWorldRect().Max().y;
    }

    SceneObject* window = nullptr;
    Numbers* numbers = nullptr;
    RecyclingList* list = nullptr;
};

TEST_F(RecyclingListTest, CreatesOnlyVisibleCellsAndReusesThem) {
    numbers->knowsLengths = true;
    list->Show(numbers, 5000);
    Frame::Run(0.1);
    // They start at 0, 50, 200 and 250. The next would start at 400, just where the window ends.
    EXPECT_THAT(numbers->filled, ElementsAre(0, 1, 2, 3));
    // 2500 entries of 50 and 2500 of 150 make 500,000.
    EXPECT_EQ(list->GetRectTransform()->GetSize(), (Vec2{300, 500'000}));
    EXPECT_EQ(list->FindCell(1)->GetRectTransform()->GetSize(), (Vec2{300, 150}));

    // The last place is 19,890. Each pair of entries takes 200, so entry 199 covers 19,850 to
    // 20,000 and is the first one visible.
    for (float place = 0; place < 20'000; place += 130) Scroll(place);
    EXPECT_EQ(list->GetFirst(), 199);
    EXPECT_LE(list->GetObject()->GetChildren().size(), 6u);
    numbers->filled.clear();
    Frame::Run(0.1);
    EXPECT_TRUE(numbers->filled.empty());
    EXPECT_EQ(list->FindCell(5), nullptr);
    const auto isOn = [](const SceneObject* cell) { return cell->IsActive(); };
    EXPECT_EQ(std::ranges::count_if(list->GetObject()->GetChildren(), isOn),
              list->GetEnd() - list->GetFirst())
        << "other cells are inactive once the list rests";
}

TEST_F(RecyclingListTest, MeasuringCellsDoesNotMoveVisibleOnes) {
    list->spacing = 10;
    list->padding = {20, 30, 40, 40};
    list->Show(numbers, 1000);
    list->JumpTo(500);
    EXPECT_FLOAT_EQ(FindTop(500), 40);
    // 40 of padding, 50 for entry 500 and 10 of spacing.
    EXPECT_FLOAT_EQ(FindTop(501), 100);
    EXPECT_EQ(list->FindCell(500)->GetRectTransform()->GetSize(), (Vec2{250, 50}));

    // Scrolls back to an entry that hasn't been measured: the list expects a length of 100, but it is 150.
    const float before = FindTop(500);
    Scroll(list->GetPosition() - 60);
    EXPECT_NEAR(FindTop(500), before + 60, 0.1);
    // Entry 499 and its spacing take 160. The list must correct its position by the 50 it hadn't
    // expected, or entry 500 would jump.
    EXPECT_NEAR(FindTop(499), before + 60 - 160, 0.1);

    list->FindCell(500)->GetRectTransform()->SetSize(1, 80);
    Frame::Run(0.1);
    // The list notices a cell that changes its own size: 80 + 10 of spacing.
    EXPECT_NEAR(FindTop(501), FindTop(500) + 90, 0.1);

    // Aligns the entry's end with the window's end, less the padding.
    list->JumpTo(999, 1);
    EXPECT_NEAR(FindTop(999), 400 - 40 - 150, 0.1);
    // Centring the first entry would need a position before the start, so the list stays at 0.
    list->JumpTo(0, 0.5f);
    EXPECT_NEAR(FindTop(0), 40, 0.1);
    EXPECT_EQ(list->GetPosition(), 0);
}

TEST_F(RecyclingListTest, UpwardListStartsAtTheBottomAndKeepsItsPosition) {
    list->direction = RecyclingList::Direction::Up;
    list->Show(numbers, 100);
    Frame::Run(0.1);
    EXPECT_FLOAT_EQ(FindTop(0), 350);
    EXPECT_FLOAT_EQ(FindTop(1), 200);

    list->JumpTo(50);
    const float top = FindTop(51);
    // Two new entries turn 51 into 53. Both are odd, so its length stays the same and its place
    // can be compared.
    list->AddFirst(2);
    Frame::Run(0.1);
    EXPECT_NEAR(FindTop(53), top, 0.1);
    list->SetCount(200);
    Frame::Run(0.1);
    EXPECT_NEAR(FindTop(53), top, 0.1);
    list->JumpTo(0);
    EXPECT_FLOAT_EQ(FindTop(0), 350);
}

TEST_F(RecyclingListTest, HandlesChangedCountsAndDestroyedObjects) {
    list->Show(numbers, 100);
    list->JumpTo(99);
    numbers->filled.clear();
    list->Refresh(99);
    Frame::Run(0.1);
    EXPECT_THAT(numbers->filled, ElementsAre(99));

    // Three entries take 250, less than the window's 400, so the list can't stay scrolled.
    list->SetCount(3);
    Frame::Run(0.1);
    EXPECT_EQ(list->GetPosition(), 0);
    EXPECT_EQ(list->GetEnd(), 3);
    list->SetCount(0);
    Frame::Run(0.1);
    EXPECT_EQ(list->FindCell(0), nullptr);

    list->SetCount(10);
    Frame::Run(0.1);
    // The cell is destroyed behind the list's back, and refreshing must replace it.
    list->FindCell(1)->DestroyNow();
    list->Refresh();
    Frame::Run(0.1);
    EXPECT_NE(list->FindCell(1), nullptr);

    // Without its source the list must drop its cells instead of asking for new ones.
    SceneObject::DestroyNow(numbers);
    list->Refresh();
    Frame::Run(0.1);
    EXPECT_EQ(list->FindCell(0), nullptr);
}

TEST_F(RecyclingListTest, RejectsSourcesThatAreNoObjects) {
    // A source that is no component, unlike Numbers.
    struct : IListSource {
        SceneObject* GetCell(RecyclingList&, int) override { return nullptr; }
    } source;
    EXPECT_THROW(list->Show(&source, 3), std::logic_error);
}

TEST(ListLengthsTest, FindsEntriesByDistance) {
    ListLengths lengths;
    EXPECT_EQ(lengths.Find(10), 0);
    lengths.Resize(13, 10);
    lengths.Set(3, 0);
    lengths.Set(12, 25);
    // The earlier entries move up by two, so the one of length 0 is now 5 and the one of 25 is 14.
    // The start of 6 is thus 2 * 5 + 3 * 10 + 0 = 40.
    lengths.AddFirst(2, 5);
    EXPECT_EQ(lengths.GetStart(6), 40);
    // One past the last entry gives the total length.
    EXPECT_EQ(lengths.GetStart(15), 10 + 110 + 25);
    for (int i = 0; i < 15; ++i) {
        // An entry of zero length is never found.
        EXPECT_EQ(lengths.Find(lengths.GetStart(i) + 1), lengths.Get(i) > 0 ? i : i + 1);
    }
    // Distances outside the list yield its first or last entry.
    EXPECT_EQ(lengths.Find(-5), 0);
    EXPECT_EQ(lengths.Find(1e9), 14);
}

} // namespace
