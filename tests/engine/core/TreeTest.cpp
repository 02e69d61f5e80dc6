/*
 * Checks that the object tree stays consistent when hooks change it while it is being changed. A
 * component checks its own life cycle in its hooks and then calls one shared function, which a
 * test sets to whatever should happen inside a hook. Two of the tests then let CheckTree walk the
 * running scene and compare parents, activity and component state. The shared function can hold
 * references to a test's local variables, so it must be cleared before the final shutdown runs
 * more hooks.
 */
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

#include <random>

namespace {

/// Calls `act` in each hook, and notices if hooks run in an impossible order.
class Meddler : public Component {
public:
    static inline std::function<void(Meddler&, std::string_view hook)> act;

    // Never ends by itself and writes to the component after each wait, so it must stop when the
    // component is destroyed.
    Routine CountFrames() {
        for (;; ++frames) co_await NextFrame();
    }

protected:
    void OnCreated() override { ChangeStage(New, Created, "created"); }
    void OnEnabled() override { ChangeStage(Created, Enabled, "enabled"); }
    void OnDisabled() override { ChangeStage(Enabled, Created, "disabled"); }
    void OnDestroyed() override { ChangeStage(Created, Ended, "destroyed"); }
    void OnFirstFrame() override { Live("first"); }
    void OnFrame() override { Live("frame"); }
    void OnLateFrame() override { Live("late"); }
    void OnMoved() override { Live("moved"); }
    void OnResized() override { Live("resized"); }
    void OnParentChanged() override { Live("parent"); }
    void OnChildrenChanged() override { Live("children"); }

private:
    // A component goes from New to Created, then back and forth between Created and Enabled, and
    // at last from Created to Ended. An enabled one must therefore be disabled before it is
    // destroyed.
    enum Stage { New, Created, Enabled, Ended };

    void ChangeStage(Stage from, Stage to, std::string_view hook) {
        EXPECT_EQ(stage, from);
        // Set before Act, because act may set off further hooks of this component, and they have
        // to find the new stage.
        stage = to;
        Act(hook);
    }
    void Live(std::string_view hook) {
        EXPECT_TRUE(stage == Created || stage == Enabled) << hook;
        Act(hook);
    }
    void Act(std::string_view hook) {
        if (act) act(*this, hook);
    }

    Stage stage = New;
    int frames = 0;
};

/// Refers to other objects in every possible way.
struct Friends {
    std::vector<Friends> groups; // first, so that the search for references finds the type within itself
    Ref<Component> best;
};
class Album : public Component {
public:
    Friends friends;
    OrderedMap<std::string, Friends> byName;
    OrderedMap<int, Ref<SceneObject>> byPage;

protected:
    void OnFieldsSet() override {
        for (int i = 0; i < 20; ++i) SceneObject::Create("page", GetObject())->AddComponent<Meddler>();
        for (int i = 0; i < 20; ++i) GetObject()->AddComponent<Meddler>();
    }
};

} // namespace

// Lists no fields, so reflection doesn't know of stage. A copied Meddler has to begin at New, or
// its OnCreated would fail the check.
REFLECT(Meddler, Component) {}
REFLECT(Friends) {
    FIELDS(groups, best);
}
REFLECT(Album, Component) {
    FIELDS(friends, byName, byPage);
}

namespace {

class TreeTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        Meddler::act = nullptr;
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    static SceneObject* Add(const std::string& name, SceneObject* parent = nullptr) {
        SceneObject* object = SceneObject::CreateRect(name, parent);
        // Filling the parent means that resizing the parent resizes this object too and sets off
        // its hooks. Meddler comes last. From then on hooks can run, and they may even destroy the
        // object before it is returned.
        object->GetRectTransform()->Read("fill");
        object->AddComponent<Meddler>();
        return object;
    }

    static std::string NamesBelow(const SceneObject& object) {
        std::string names;
        for (const SceneObject* child : object.GetChildren()) names += child->name;
        return names;
    }

    /// Checks that all objects in the running scene are consistent.
    static void CheckTree() {
        // A failed ASSERT leaves just the current call of check, so a broken object ends the check
        // of its own branch while the other branches are still visited.
        const std::function<void(SceneObject&, SceneObject*)> check = [&](SceneObject& object,
                                                                          SceneObject* parent) {
            ASSERT_FALSE(object.IsDestroyed()) << object.name;
            ASSERT_EQ(object.GetParent(), parent);
            ASSERT_EQ(object.GetScene(), &Scenes::GetActive());
            ASSERT_EQ(object.IsActiveInTree(), object.IsActive() && (!parent || parent->IsActiveInTree()));
            for (Component* component : object.GetComponents()) {
                ASSERT_FALSE(component->IsDestroyed());
                ASSERT_EQ(component->IsActiveAndEnabled(), component->IsEnabled() && object.IsActiveInTree());
            }
            for (SceneObject* child : object.GetChildren()) check(*child, &object);
        };
        for (SceneObject* root : Scenes::GetActive().GetRoots()) check(*root, nullptr);
    }
};

TEST_F(TreeTest, HooksMayChangeTheirOwnTree) {
    // act runs in the named hook of the named object. The list starts with a, b and c, and the
    // loop itself destroys b, which leaves "ac" unless act changes more.
    struct Case {
        std::string_view object;
        std::string_view hook;
        void (*act)(SceneObject& object, Meddler& own);
        /// The names of the list's children at the end.
        std::string_view rows = "ac";
    };
    const auto addSiblings = [](SceneObject& object, Meddler&) {
        for (int i = 0; i < 20; ++i) Add("+", object.GetParent());
    };
    const auto destroyParent = [](SceneObject& object, Meddler&) { object.GetParent()->DestroyNow(); };
    const Case cases[] = {
        {"b", "moved", addSiblings, "ac++++++++++++++++++++"},
        {"b", "resized", addSiblings, "ac++++++++++++++++++++"},
        {"b", "resized", destroyParent, ""},
        {"b", "disabled", destroyParent, ""},
        // Once destruction has begun, hooks can neither stop nor repeat it.
        {"b", "disabled", [](SceneObject&, Meddler& own) { own.SetEnabled(true); }},
        {"b", "disabled", [](SceneObject&, Meddler& own) { SceneObject::DestroyNow(&own); }},
        {"b", "destroyed", [](SceneObject&, Meddler& own) { own.StartRoutine(own.CountFrames()); }},
        {"inner", "destroyed", [](SceneObject& inner, Meddler&) { inner.SetParent(nullptr); }},
        {"inner", "destroyed", [](SceneObject& inner, Meddler&) { Scenes::Keep(inner.GetParent()); }},
        {"inner", "destroyed", [](SceneObject& inner, Meddler&) { Add("late", &inner); }},
        // The list's hook runs only after the row has left, so it can take the row back.
        {"list", "children", [](SceneObject& list, Meddler&) { Scenes::Find("b")->SetParent(&list); }, "acb"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(fmt::format("{} {}", one.object, one.hook));
        const Ref<SceneObject> list = Add("list");
        for (const char* name : {"a", "b", "c"}) Add(name, list);
        const Ref<SceneObject> b = list->Find("b");
        Add("inner", b);
        Frame::Run(0.1);
        for (const SceneObject* row : list->GetChildren()) row->GetTransform()->GetPosition();

        Meddler::act = [&](Meddler& own, std::string_view hook) {
            if (own.GetObject()->name != one.object || hook != one.hook) return;
            Meddler::act = nullptr;
            one.act(*own.GetObject(), own);
        };
        // Resizing the list sets off the moved and resized hooks of its rows. Destroying b's
        // component then sets off disabled and destroyed there, and destroying b itself reaches
        // inner.
        list->GetRectTransform()->SetSize({300, 300});
        // A hook may already have destroyed b together with the list, and then the Ref is false.
        if (b) SceneObject::DestroyNow(b->GetComponent<Meddler>());
        if (one.object == "list") {
            // The list's own hook needs a row that leaves. It takes b back, which ends up last:
            // "acb".
            b->SetParent(nullptr);
        } else if (b) {
            b->DestroyNow();
        }
        EXPECT_FALSE(Meddler::act) << "the hook ran";
        CheckTree();
        Frame::Run(0.1); // frees the destroyed objects
        Frame::Run(0.1);
        EXPECT_EQ(list ? NamesBelow(*list) : "", one.rows);
        Frame::Shutdown();
    }
}

TEST_F(TreeTest, CopiesReferencesInRecordsListsAndMaps) {
    SceneObject* original = SceneObject::Create("album");
    auto* album = original->AddComponent<Album>();
    // One group with an empty list of its own and album as best. The references point into the
    // tree that is copied, so the copy must refer to its own component and object and not to the
    // original's.
    album->friends.groups = {{{}, album}};
    album->byName["a"].best = album;
    album->byPage[7] = original;

    const SceneObject* copy = original->Copy(SceneObject::Create("shelf"));
    auto* copied = copy->GetComponent<Album>();
    EXPECT_EQ(copied->friends.groups[0].best, copied);
    EXPECT_EQ(copied->byName["a"].best, copied);
    EXPECT_EQ(copied->byPage[7], copy);
    EXPECT_EQ(copy->GetChildren().size(), 20u) << "created by its own hook";
}

TEST_F(TreeTest, DetachedObjectsHaveNoSiblings) {
    SceneObject* object = SceneObject::CreateDetached("o", false);
    object->SetAsLastSibling();
    EXPECT_EQ(object->GetSiblingIndex(), 0);
    object->DestroyNow();
}

TEST_F(TreeTest, RepeatsAHookThatTriggersItself) {
    // Sorts thousands of rows in its hook and destroys all but ten, as a list of scores does.
    SceneObject* list = SceneObject::Create("list");
    // 7919 and 3000 have no common factor, so this gives each number from 1000 to 3999 once, out
    // of order: 1000, 2919, 1838 and so on. They all have four digits, so sorting by name is
    // sorting by number.
    for (int i = 0; i < 3000; ++i) SceneObject::Create(std::to_string(i * 7919 % 3000 + 1000), list);
    list->AddComponent<Meddler>();
    Meddler::act = [&](Meddler&, std::string_view hook) {
        if (hook != "children") return;
        // A copy, since moving rows changes the list's own children during the loop. Placing the
        // rows from the first index upwards leaves those already placed where they are. Then rows
        // are destroyed from the end until ten remain: "0" and 1000 to 1008.
        auto rows = list->GetChildren();
        std::sort(rows.begin(), rows.end(), [](auto* a, auto* b) { return a->name < b->name; });
        for (std::size_t i = 0; i < rows.size(); ++i) rows[i]->SetSiblingIndex(static_cast<int>(i));
        while (list->GetChildren().size() > 10) list->GetChildren().back()->DestroyNow();
    };
    SceneObject::Create("0", list);
    EXPECT_EQ(NamesBelow(*list), "0100010011002100310041005100610071008");

    const Log::Capture log;
    SceneObject* growing = Add("growing");
    Meddler::act = [](Meddler& own, std::string_view hook) {
        RectTransform& rect = *own.GetRectTransform();
        if (hook == "resized") rect.SetSize(rect.GetSize() + Vec2{1, 1});
    };
    growing->GetRectTransform()->SetSize({5, 5});
    EXPECT_TRUE(log.Contains("growing (Meddler) keeps triggering its own hook")) << log.Text();
}

TEST_F(TreeTest, StaysConsistentUnderRandomChanges) {
    std::mt19937 random(1); // the same numbers every time
    const auto below = [&](std::size_t count) { return static_cast<int>(random() % count); };
    std::vector<Ref<SceneObject>> objects;
    // Returns an object that still exists. Destroyed ones are dropped from the list first. If none
    // remain, a new root is added and the loop looks again, since that root may be gone already.
    const auto any = [&] {
        for (;;) {
            std::erase_if(objects, [](const auto& object) { return !object; });
            if (!objects.empty()) return objects[random() % objects.size()].Get();
            objects.emplace_back(Add("root")); // it may be destroyed in its first hook
        }
    };
    using Object = SceneObject;
    const std::function<void(Object&, Meddler&)> acts[] = {
        [&](Object&, Meddler&) { objects.emplace_back(Add("new", any())); },
        [&](Object&, Meddler&) { objects.emplace_back(Add("new", any())); },
        [&](Object& object, Meddler&) { objects.emplace_back(object.Copy(any())); },
        [&](Object& object, Meddler&) { object.SetParent(any(), below(2)); },
        [&](Object& object, Meddler&) { object.SetParent(nullptr); },
        [&](Object& object, Meddler&) { object.SetSiblingIndex(below(5)); },
        [&](Object& object, Meddler&) { object.SetActive(!object.IsActive()); },
        [&](Object& object, Meddler&) {
            object.GetTransform()->SetPosition({below(90) * 1.0f, 0});
        },
        [&](Object& object, Meddler&) {
            object.GetRectTransform()->SetSize({below(90) * 1.0f, 5});
        },
        [&](Object& object, Meddler&) {
            object.GetRectTransform()->SetPivot({below(90) * 1.0f, 0});
        },
        [&](Object& object, Meddler&) { object.Destroy(); },
        [&](Object& object, Meddler&) { object.DestroyNow(); },
        [&](Object& object, Meddler&) { object.AddComponent<Meddler>(); },
        [&](Object&, Meddler& own) { Object::DestroyNow(&own); },
        [&](Object&, Meddler& own) { own.SetEnabled(!own.IsEnabled()); },
        [&](Object&, Meddler& own) { own.StartRoutine(own.CountFrames()); },
    };
    int actsLeft = 0;
    // Three hooks in four do nothing on average. The others use up a budget of 50 for each frame,
    // counted down before the act because an act can set off further hooks that act as well.
    // Without the limit this might never end.
    Meddler::act = [&](Meddler& own, std::string_view) {
        if (below(4) > 0 || actsLeft == 0) return;
        --actsLeft;
        Object& object = below(2) ? *own.GetObject() : *any();
        auto* component = object.GetComponent<Meddler>();
        acts[random() % std::size(acts)](object, component ? *component : own);
    };
    const Log::Capture log; // many of these calls are refused
    for (int frame = 0; frame < 2000 && !HasFailure(); ++frame) {
        actsLeft = 50;
        while (objects.size() < 30) objects.emplace_back(Add("new", any()));
        // Random acts also deactivate objects, and inactive ones get no frame hooks, so one object
        // is woken up before each frame.
        any()->SetActive(true);
        Frame::Run(0.1);
        CheckTree();
    }
}

} // namespace
