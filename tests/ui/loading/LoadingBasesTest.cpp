/*
 * Checks the base classes of loading bars and loading lists without any real screen: small
 * subclasses record what the bases report or supply what a layout would. Frames of 0.05 seconds
 * move the bar and the list, so the expected values follow from the speed and the time that has
 * passed. The list must receive its scroller and template before it is activated.
 */
#include "../../engine/ui/TouchScreen.h"
#include "app/Installation.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/ui/ScrollView.h"
#include "ui/loading/BaseLoadingScroller.h"
#include "ui/loading/BaseLoadingView.h"

/// Records the progress that its bar would show.
class NotedLoadingView : public BaseLoadingView {
public:
    std::vector<float> shown;

protected:
    void OnProcessChanged(float process) override { shown.push_back(process); }
};
REFLECT(NotedLoadingView, BaseLoadingView) {}

/// A list whose template has no height.
class NumberScroller : public BaseLoadingScroller {
public:
    // Fills the two fields of the base class by hand, since no layout does it here.
    void Use(DynamicScroller* list, DynamicScrollerCellView* pattern) {
        scroller = list;
        entryTemplate = pattern;
    }
    DynamicScrollerCellView* GetCellView(DynamicScroller& list, int index) override {
        return list.GetCellView(entryTemplate.Get(), index);
    }
};
REFLECT(NumberScroller, BaseLoadingScroller) {}

namespace {

class LoadingBasesTest : public TouchScreen {
protected:
    void SetUp() override {
        TouchScreen::SetUp();
        Installation::Open();
    }
    // The layout cache and the resource folders are static and would otherwise carry over into the
    // next test.
    void TearDown() override {
        TouchScreen::TearDown();
        Layout::ClearCache();
        Resources::ClearFolders();
    }
    static void Run(double seconds) {
        // The small margin absorbs rounding errors in the sum, so that 0.3 seconds are six frames
        // and never seven.
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }
};

TEST_F(LoadingBasesTest, TheBarMovesSmoothlyAndStops) {
    const Ref<NotedLoadingView> view = SceneObject::CreateRect("loading")->AddComponent<NotedLoadingView>();
    // With `true` the bar jumps, so it reports a single value. Without it, the bar moves by 0.4
    // per second: 0.25 seconds take it from 0.5 to 0.6.
    view->SetTargetProcess(0.5f, true);
    Run(1);
    EXPECT_EQ(view->shown, std::vector<float>{0.5f});
    view->SetTargetProcess(0.7f);
    Run(0.25);
    EXPECT_NEAR(view->GetCurrentProcess(), 0.6f, 0.001f);
    Run(1);
    EXPECT_NEAR(view->GetCurrentProcess(), 0.705f, 0.001f) << "slightly more, so that 1 fills the bar";
    const std::size_t count = view->shown.size();
    // Once the target is reached, the bar must stop reporting, even though frames go on.
    Run(1);
    EXPECT_EQ(view->shown.size(), count);

    // The view destroys itself at the end of the fade, which the Ref shows by turning false.
    view->FadeOut();
    Run(0.1);
    EXPECT_TRUE(view);
    Run(0.2);
    EXPECT_FALSE(view);
}

TEST_F(LoadingBasesTest, AListReportsHowFarItWasScrolled) {
    SceneObject* window = AddImage("window", {0, 0, 300, 400});
    auto* scroller = SceneObject::CreateRect("content", window)->AddComponent<DynamicScroller>();
    window->AddComponent<ScrollView>()->content = scroller->GetRectTransform();
    scroller->cellPerLine = 3;
    SceneObject* pattern = AddRect("pattern", {0, 0, 100, 0}, canvas);
    SceneObject* object = SceneObject::CreateRect("list", canvas);
    // Keeps the list asleep until Use has given it what it needs.
    object->SetActive(false);
    auto* list = object->AddComponent<NumberScroller>();
    list->Use(scroller, pattern->AddComponent<DynamicScrollerCellView>());
    object->SetActive(true);

    std::vector<std::pair<int, int>> reached;
    list->OnReachedIndexAction = [&](int min, int max) { reached.emplace_back(min, max); };
    list->SetItemCount(300);
    Run(0.2);
    const int end = reached.back().second;
    EXPECT_EQ(reached.back().first, 0);
    // A window of 400 holds four lines of 100, and three entries in each make 12. The tolerance
    // allows for one line more or less.
    EXPECT_EQ(end, list->MaxIndex());
    EXPECT_NEAR(end, 12, 3) << "lines of 100, three cells each";

    scroller->JumpTo(50);
    Run(0.2);
    EXPECT_EQ(list->MinIndex(), 150);
    EXPECT_GT(reached.back().second, 150);
    scroller->JumpTo(20);
    Run(0.1);
    reached.clear();
    Run(0.2);
    EXPECT_TRUE(reached.empty()) << "these entries were reached before";
}

} // namespace
