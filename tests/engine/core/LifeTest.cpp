/*
 * Checks when component hooks, routines, tasks and delayed calls run, and what ends them. Test
 * components and coroutines append short words to one shared string, so the order of the words is
 * the order of events. The tests switch the clock to test time and move it on through Frame::Run.
 * Taking the string also empties it, so a test has to take what its setup wrote before it checks
 * the next step.
 */
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/core/Task.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

std::string story;

/// Records which of its hooks are called.
class Witness : public Component {
public:
    std::string name = "w";
    std::function<void(const std::string&)> act;

protected:
    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnFirstFrame() override { Tell("first"); }
    void OnFrame() override { Tell("frame"); }
    void OnLateFrame() override { Tell("late"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }

private:
    void Tell(const std::string& what) {
        // The word is written before act runs, so the story also holds a hook whose act throws.
        // Nothing touches the witness after act, which may have destroyed it.
        story += name + "." + what + " ";
        if (act) act(what);
    }
};

class Silent : public Component {};

std::string TakeStory() {
    return std::exchange(story, {});
}

class LifeTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        // Shutdown comes before the clear, because destroying the remaining objects runs their
        // hooks, which write to story once more.
        Frame::Shutdown();
        Clock::UseDeviceTime();
        story.clear();
    }

    static Witness* AddWitness(const std::string& name, SceneObject* parent = nullptr) {
        // The object is created detached, so its hooks wait until SetParent puts it into the
        // scene. By then the name is set, and the story says "a.created" and not "w.created".
        auto* witness = SceneObject::CreateDetached(name, false)->AddComponent<Witness>();
        witness->name = name;
        witness->GetObject()->SetParent(parent);
        return witness;
    }
};

TEST_F(LifeTest, RunsHooksInOrder) {
    Witness* a = AddWitness("a");
    EXPECT_EQ(TakeStory(), "a.created a.enabled ");
    Witness* b = AddWitness("b", a->GetObject());
    b->SetEnabled(false);
    TakeStory();
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "a.first a.frame a.late ");

    b->SetEnabled(true);
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "b.enabled b.first a.frame b.frame a.late b.late ");

    // Destroy waits for the next frame, in which both witnesses still get their frame and late
    // hooks. Then the whole tree is disabled before anything in it is destroyed, the parent ahead
    // of the child.
    a->GetObject()->Destroy();
    EXPECT_FALSE(a->IsDestroyed());
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "a.frame b.frame a.late b.late a.disabled b.disabled a.destroyed b.destroyed ");
}

TEST_F(LifeTest, OnCreatedRunsWhileDisabledButNotWhileInactive) {
    SceneObject* object = SceneObject::Create("o");
    object->SetActive(false);
    // OnCreated is held back because the object is inactive. Once the object is active the hook
    // runs even though the component is disabled. OnEnabled never ran, so destruction brings no
    // OnDisabled either.
    auto* witness = object->AddComponent<Witness>();
    witness->SetEnabled(false);
    EXPECT_EQ(TakeStory(), "");
    object->SetActive(true);
    EXPECT_EQ(TakeStory(), "w.created ");
    object->DestroyNow();
    EXPECT_EQ(TakeStory(), "w.destroyed ");
}

TEST_F(LifeTest, AFailingHookDoesntStopTheFrame) {
    AddWitness("a")->act = [](const std::string& what) {
        if (what == "frame") throw std::runtime_error("on purpose");
    };
    AddWitness("b");
    TakeStory();
    const Log::Capture log;
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "a.first b.first a.frame b.frame a.late b.late ");
    EXPECT_THAT(log.Text(), testing::MatchesRegex("a \\(.*Witness\\) failed in OnFrame: on purpose\n"));
}

TEST_F(LifeTest, HooksMayDisableAndDestroyObjects) {
    struct Case {
        const char* at;
        void (*act)(Witness&, Witness&);
        const char* told;
    };
    const Case cases[] = {
        {"created", [](Witness& a, Witness&) { a.GetObject()->DestroyNow(); }, "a.created a.destroyed "},
        {"created", [](Witness& a, Witness&) { a.SetEnabled(false); }, "a.created "},
        {"enabled", [](Witness& a, Witness&) { a.GetObject()->SetActive(false); },
         "a.created a.enabled a.disabled "},
        {"frame", [](Witness&, Witness& b) { b.GetObject()->DestroyNow(); },
         "a.created a.enabled a.first a.frame b.disabled b.destroyed a.late "},
        {"frame", [](Witness& a, Witness&) { a.GetObject()->DestroyNow(); },
         "a.created a.enabled a.first a.frame a.disabled a.destroyed b.frame b.late "},
        {"disabled", [](Witness& a, Witness&) { a.GetObject()->DestroyNow(); },
         "a.created a.enabled a.first a.frame b.frame a.late b.late "},
    };
    for (const Case& one : cases) {
        // a is created before b but enters the scene after it, at SetParent below. In the expected
        // texts its frame hook still comes ahead of b's.
        auto* a = SceneObject::CreateDetached("a", false)->AddComponent<Witness>();
        a->name = "a";
        Witness* b = AddWitness("b");
        b->GetObject()->SetActive(true);
        Frame::Run(0.1);
        TakeStory();
        a->act = [&, a](const std::string& what) {
            if (what != one.at) return;
            // Taking act away also makes it run just once: the hooks that one.act sets off, such
            // as a.disabled and a.destroyed, find none.
            const auto running = std::exchange(a->act, nullptr); // keeps this lambda until it returns
            one.act(*a, *b);
        };
        a->GetObject()->SetParent(nullptr);
        Frame::Run(0.1);
        std::string told = TakeStory();
        // Only these two cases affect b. In all others, the frames that b runs are left out.
        if (std::string(one.at) != "frame" && std::string(one.at) != "disabled") {
            // Example: if a disables itself in OnCreated, the story is "a.created b.frame b.late
            // ", and cutting both words gives "a.created ". b has run one frame, so one erase for
            // each word is enough.
            for (const char* noise : {"b.frame ", "b.late "}) {
                if (const auto at = told.find(noise); at != std::string::npos)
                    told.erase(at, std::strlen(noise));
            }
        }
        EXPECT_EQ(told, one.told) << "at " << one.at;
        // In the "disabled" case nothing disables a during the frame, so act first fires here, in
        // the middle of the shutdown. The next TakeStory drops those words before another case
        // begins.
        Frame::Shutdown();
        TakeStory();
    }
}

TEST_F(LifeTest, FindsObjectsByPathAndComponentsByClass) {
    SceneObject* root = SceneObject::Create("HUD");
    SceneObject* casting = SceneObject::Create("Casting", root);
    SceneObject* list = SceneObject::Create("List", casting);
    auto* silent = list->AddComponent<Silent>();
    EXPECT_EQ(root->Find("Casting/List"), list);
    EXPECT_EQ(Scenes::Find("HUD/Casting/List"), list);
    EXPECT_EQ(Scenes::Find("List"), list);
    EXPECT_EQ(list->GetPath(), "HUD/Casting/List");
    EXPECT_EQ(Scenes::FindComponent<Silent>(), silent);
    // Three objects with a Transform each, and Silent, make 4, so the search includes the object
    // it starts from. The search through the parents does so, too.
    EXPECT_EQ(root->GetComponentsInChildren<Component>().size(), 4u);
    EXPECT_EQ(silent->GetComponentInParents<Transform>(), list->GetTransform());

    casting->SetActive(false);
    EXPECT_EQ(Scenes::Find("List"), nullptr);
    EXPECT_EQ(root->GetComponentInChildren<Silent>(), nullptr);
    EXPECT_EQ(root->GetComponentInChildren<Silent>(true), silent);

    SceneObject* other = SceneObject::Create("Other", root);
    other->SetAsFirstSibling();
    EXPECT_EQ(root->GetChildren().front(), other);
    casting->SetParent(list); // refused
    EXPECT_EQ(casting->GetParent(), root);
}

class Waiter : public Component {
public:
    // Waits after each number, also after the last, so whoever awaits it continues one frame after
    // the final number. With more than 5 it throws once its last wait is over.
    Routine Count(int times) {
        for (int i = 0; i < times; ++i) {
            story += std::to_string(i);
            co_await NextFrame();
        }
        if (times > 5) throw std::runtime_error("too many");
    }
    Routine All() {
        story += "a";
        co_await Seconds(0.3);
        story += "b";
        co_await Count(2);
        story += "c";
        try {
            co_await Count(6);
        } catch (const std::exception& error) {
            story += error.what();
        }
        co_await EndOfFrame();
        story += "e";
        co_await Until([] { return story.back() == '!'; });
        GetObject()->SetActive(false);
        story += "off";
        co_await NextFrame();
        story += "never";
    }
};

TEST_F(LifeTest, RoutinesContinueAfterEveryKindOfWait) {
    auto* waiter = SceneObject::Create("w")->AddComponent<Waiter>();
    const RoutineHandle routine = waiter->StartRoutine(waiter->All());
    EXPECT_EQ(TakeStory(), "a");
    Frame::Run(0.2);
    EXPECT_EQ(TakeStory(), "");
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "b0");
    Frame::Run(0.1);
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "1c0");
    // Five frames write 1 to 5. The sixth ends the last wait, so the error is thrown and caught,
    // and the wait for the end of that frame is over before Run returns.
    for (int i = 0; i < 6; ++i) Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "12345too manye") << "EndOfFrame ends in the same frame";
    Frame::Run(0.1);
    story = "!";
    Frame::Run(0.1);
    EXPECT_EQ(story, "!off") << "a routine that deactivates its object runs to its next wait";
    EXPECT_FALSE(routine.IsRunning());
    Frame::Run(0.1);
    EXPECT_EQ(story, "!off");
}

TEST_F(LifeTest, StopsRoutines) {
    auto* waiter = SceneObject::Create("w")->AddComponent<Waiter>();
    // Both routines write 0 at once. The second handle is dropped, yet its routine goes on, as the
    // "1" after first.Stop() shows.
    RoutineHandle first = waiter->StartRoutine(waiter->Count(5));
    waiter->StartRoutine(waiter->Count(5));
    TakeStory();
    first.Stop();
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "1");
    waiter->StopRoutines();
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "");
}

// A task starts as soon as it is called, and it goes on even if its result is dropped.
Task<int> Slow(int value) {
    co_await NextFrame();
    if (value < 0) throw std::runtime_error("negative");
    co_return value * 2;
}

Task<> Chain(Task<std::string> answer) {
    const int doubled = co_await Slow(4);
    story += std::to_string(doubled);
    try {
        co_await Slow(-1);
    } catch (const std::exception& error) {
        story += error.what();
    }
    story += co_await answer;
}

TEST_F(LifeTest, TasksPassOnValuesAndErrors) {
    TaskSource<std::string> answer;
    const Task<> chain = Chain(answer.GetTask());
    Frame::Run(0.1);
    Frame::Run(0.1);
    EXPECT_EQ(TakeStory(), "8negative");
    EXPECT_FALSE(chain.IsDone());
    answer.Finish("!");
    EXPECT_EQ(TakeStory(), "!");
    EXPECT_TRUE(chain.IsDone());

    const Log::Capture log;
    Slow(-1);
    Frame::Run(0.1);
    EXPECT_TRUE(log.Contains("A task failed: negative")) << "an unhandled error";

    Chain(TaskSource<std::string>().GetTask()); // its result never comes, but nothing leaks
    Frame::Run(0.1);
    Frame::Run(0.1);
}

TEST_F(LifeTest, DelayedCallsEndWithTheirOwner) {
    auto* witness = AddWitness("a");
    TakeStory();
    // The owner is disabled before either call is due, but that holds back nothing: "early" still
    // comes at 0.2. The other is due at 0.4, after the owner's destruction, and is dropped
    // although the clock reaches 0.5.
    Later::Call(0.2, {witness, [] { story += "early "; }});
    Later::Call(0.4, {witness, [] { story += "late "; }});
    const int cancelled = Later::Call(0.2, [] { story += "cancelled "; });
    Later::Cancel(cancelled);
    witness->SetEnabled(false);
    Frame::Run(0.2);
    witness->GetObject()->DestroyNow();
    Frame::Run(0.3);
    EXPECT_EQ(TakeStory(), "a.disabled early a.destroyed ");
}

} // namespace
