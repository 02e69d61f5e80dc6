/*
 * Checks how waits end when their condition throws, when their object is destroyed, or when the
 * condition itself stops or adds waits. Views offer member tasks and routines, and one view called
 * host stays alive to run the routines that must go on after another view's end. The tests run
 * frames by hand between their steps and collect words in the fixture's story. A word such as
 * "never" marks code that must not be reached.
 */
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Later.h"
#include "engine/core/Scenes.h"
#include "engine/core/Task.h"

#include <gtest/gtest.h>

namespace {

class View : public Component {
public:
    Task<int> LoadPicture(Task<> file) {
        co_await Until([this] { return isOpen; });
        co_await file;
        ++pictures;
        co_return pictures;
    }
    Task<> ShowPicture(std::string name) {
        co_await NextFrame();
        title = std::move(name);
    }
    Routine FadeIn(std::string& story) {
        // The deleter runs whenever the coroutine's local variables are destroyed, so "end " is
        // written both after the last step and when the routine is stopped halfway.
        const std::unique_ptr<std::string, void (*)(std::string*)> end(&story, [](auto* s) { *s += "end "; });
        for (; alpha < 1; alpha += 0.25f) co_await NextFrame();
        story += "shown ";
    }

    bool isOpen = false;
    int pictures = 0;
    float alpha = 0;
    std::string title;
};

class WaitTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    static View* AddView() { return SceneObject::Create("view")->AddComponent<View>(); }
    static void Run(int frames) {
        for (int i = 0; i < frames; ++i) Frame::Run(0.1);
    }

    std::string story;
    View* host = AddView();
};

TEST_F(WaitTest, EndsIfItsConditionThrows) {
    const Ref<View> gone = AddView();
    // Once the view is destroyed, using it through gone throws, and a wait whose condition throws
    // counts as over. So the words come out although isOpen was never true.
    const auto isOpen = [gone] { return gone->isOpen; };
    // Kept in a variable for the whole test: the captures live in the lambda and not in the
    // coroutine, which still needs them after its wait.
    const auto wait = [&](const char* name) -> Routine {
        co_await Until(isOpen);
        story += name;
    };
    const auto task = [&]() -> Task<> {
        co_await Until(isOpen);
        story += "task ";
    };
    host->StartRoutine(wait("a "));
    host->StartRoutine(wait("b "));
    task();
    Later::Call(Until(isOpen), [&] { story += "call "; });
    Run(2);
    gone->GetObject()->DestroyNow();

    const Log::Capture log;
    Run(1);
    EXPECT_EQ(story, "a b task call ");
    EXPECT_TRUE(log.Contains("View"));
    host->StartRoutine(host->FadeIn(story));
    Run(5);
    EXPECT_EQ(story, "a b task call shown end ") << "other routines keep running";
}

TEST_F(WaitTest, MemberTasksEndWithTheirObject) {
    const TaskSource<> file;
    View* waitsForIt = AddView();
    View* waitsForAnother = AddView();
    waitsForAnother->isOpen = true;
    const auto await = [&](Task<int> picture) -> Task<> {
        co_await picture;
        story += "never";
    };
    // This one stops at isOpen and the next at file, so both waits inside LoadPicture get cut off,
    // and file.Finish() must not continue them later.
    await(waitsForIt->LoadPicture(file.GetTask()));
    await(waitsForAnother->LoadPicture(file.GetTask()));
    waitsForAnother->ShowPicture("the seven lost shells of the outer reef");
    const auto show = [&](Task<int> picture) -> Routine {
        try {
            co_await picture;
        } catch (const std::exception&) {
            story += "none ";
        }
    };
    host->StartRoutine(show(waitsForIt->LoadPicture(file.GetTask())));
    Run(1);
    waitsForIt->GetObject()->DestroyNow();
    waitsForAnother->GetObject()->DestroyNow();
    Run(2);
    file.Finish();
    Run(1);
    EXPECT_EQ(story, "none ");
}

TEST_F(WaitTest, MemberRoutinesEndWithTheirObject) {
    View* view = AddView();
    const auto lead = [&]() -> Routine {
        // An awaited member task throws when its view is destroyed, as "none " shows above. An
        // awaited routine throws nothing, and the waiting one simply goes on.
        co_await view->FadeIn(story);
        story += "next ";
    };
    host->StartRoutine(lead());
    Run(2);
    view->GetObject()->DestroyNow();
    Run(2);
    EXPECT_EQ(story, "end next ") << "the waiting routine continues";
}

TEST_F(WaitTest, ConditionsArentTestedAfterTheirOwnersEnd) {
    View* view = AddView();
    Later::Call(Until([view] { return view->isOpen; }), {view, [&] { story += "never"; }});
    Run(1);
    view->GetObject()->DestroyNow();
    Run(2);
    EXPECT_EQ(story, "");
}

TEST_F(WaitTest, ConditionsMayStopAndAddWaits) {
    RoutineHandle routine;
    const auto lead = [&]() -> Routine {
        co_await Until([&] {
            // The handle is assigned when StartRoutine returns, so the first test of this
            // condition has to come later, in a frame. Returning true mustn't continue the stopped
            // routine.
            routine.Stop();
            story += "stopped ";
            return true;
        });
        story += "never";
    };
    routine = host->StartRoutine(lead());
    const auto addOthers = [this] {
        for (int i = 0; i < 20; ++i) Later::Call(0, [] {});
        story += "added ";
        return true;
    };
    Later::Call(Until(addOthers), [this] {
        Frame::Run(0.1);
        story += "called ";
    });
    int number = 0;
    const auto cancelItself = [&, told = std::string("cancelled, but its own words are still there")] {
        Later::Cancel(number);
        // This reads the condition's own capture after its wait was cancelled, so cancelling
        // mustn't destroy the condition while it runs.
        story += told;
        return true;
    };
    number = Later::Call(Until(cancelItself), [this] { story += "never"; });
    Run(2);
    EXPECT_EQ(story, "stopped added called cancelled, but its own words are still there");
}

} // namespace
