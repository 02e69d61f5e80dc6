/*
 * Checks how scenes are loaded and replaced, and how rectangles and positions follow their
 * parents. Two small scenes are registered before each scene test. Each builds one guest, whose
 * component adds its name and the active scene to a shared list when it is created. A load asks
 * for a change that takes place in a later Frame::Run, so the tests look at the objects before and
 * after that frame. The rectangle test uses no fixture and shuts down by itself.
 */
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

namespace {

class Resident : public Component {
public:
    static inline std::vector<std::string> created;
    int resized = 0;
    int parentChanged = 0;

protected:
    void OnCreated() override { created.push_back(GetObject()->name + "@" + Scenes::GetActiveName()); }
    void OnResized() override { ++resized; }
    void OnParentChanged() override { ++parentChanged; }
};

/// Creates another object while it is being destroyed.
class Farewell : public Component {
public:
    // WasSet stays true after the object's end, while the Ref itself then counts as false.
    // Together they prove that the object existed and was destroyed.
    static inline Ref<SceneObject> last;

protected:
    void OnDestroyed() override { last = SceneObject::Create("farewell"); }
};

class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Resident::created.clear();
        for (const char* name : {"Home", "Battle"}) {
            Scenes::Add(
                name, [name] { SceneObject::Create(std::string(name) + "Guest")->AddComponent<Resident>(); });
        }
    }
    void TearDown() override { Frame::Shutdown(); }
};

TEST_F(SceneTest, LoadReplacesTheSceneButNotKeptObjects) {
    Scenes::Start("Home");
    EXPECT_EQ(Resident::created, std::vector<std::string>{"HomeGuest@Home"});
    SceneObject* kept = SceneObject::Create("Main Singleton");
    const auto* inside = SceneObject::Create("inside", kept)->AddComponent<Resident>();
    Scenes::Keep(kept);
    EXPECT_EQ(inside->parentChanged, 1) << "its place in the drawing order has changed";
    const Ref<SceneObject> guest = Scenes::Find("HomeGuest");

    EXPECT_FALSE(Scenes::Load("Nowhere"));
    EXPECT_TRUE(Scenes::Load("Battle"));
    EXPECT_TRUE(guest) << "the scene changes in the next frame";
    Frame::Run(0.1);
    EXPECT_FALSE(guest);
    EXPECT_EQ(Scenes::GetActiveName(), "Battle");
    EXPECT_TRUE(Scenes::Find("BattleGuest"));
    EXPECT_EQ(Scenes::Find("Main Singleton"), kept);
}

TEST_F(SceneTest, WaitsUntilActivationIsAllowed) {
    Scenes::Start("Home");
    const auto load = Scenes::LoadAsync("Battle");
    load->allowActivation = false;
    for (int i = 0; i < 5; ++i) Frame::Run(0.1);
    EXPECT_FALSE(load->IsDone());
    EXPECT_FLOAT_EQ(load->GetProgress(), 0.9f);
    // Still the home guest alone, so Battle isn't built while its activation is held back.
    EXPECT_EQ(Resident::created.size(), 1u);
    load->allowActivation = true;
    Frame::Run(0.1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(Resident::created.back(), "BattleGuest@Battle");
}

TEST_F(SceneTest, ShutdownDestroysObjectsCreatedDuringIt) {
    SceneObject* kept = SceneObject::Create("kept");
    kept->AddComponent<Farewell>();
    Scenes::Keep(kept);
    Frame::Shutdown();
    EXPECT_TRUE(Farewell::last.WasSet());
    EXPECT_FALSE(Farewell::last);
}

TEST(RectTransformTest, FollowsItsParent) {
    SceneObject* parent = SceneObject::CreateRect("parent");
    parent->GetRectTransform()->SetSize({200, 100});
    SceneObject* child = SceneObject::CreateRect("child", parent);
    RectTransform& rect = *child->GetRectTransform();

    const auto world = [&](const char* text) {
        EXPECT_TRUE(rect.Read(text)) << text;
        return rect.GetWorldRect();
    };
    // The parent covers -100 to 100 by -50 to 50 around the origin. Ten units off each side leave
    // a corner at -90, -40 and a size of 180 by 80.
    EXPECT_EQ(world("fill 10"), (Rect{-90, -40, 180, 80}));
    EXPECT_EQ(world("top 0,-10 50x20"), (Rect{-25, 20, 50, 20}));
    EXPECT_EQ(world("left 5,0 40x100%"), (Rect{-95, -50, 40, 100}));
    // 50% of the width 200 less 10 is 90, and the right edge at 100 puts the corner at 10.
    EXPECT_EQ(world("bottom-right 50%-10x30"), (Rect{10, -50, 90, 30}));
    EXPECT_FALSE(rect.Read("somewhere 5x5") || rect.Read("top 5x"));

    rect.Read("fill");
    parent->GetRectTransform()->SetSize({400, 100});
    EXPECT_EQ(rect.GetSize(), (Vec2{400, 100}));
    parent->GetRectTransform()->Read("top 400x100");
    EXPECT_EQ(rect.GetWorldRect(), parent->GetRectTransform()->GetWorldRect()) << "with another pivot, too";
    rect.SetSize(0, 50);
    // The rectangle fills its parent horizontally, so a width of 50 is kept as the difference to
    // 400, which is -350.
    EXPECT_EQ(rect.GetSizeDelta(), (Vec2{-350, 0}));

    const auto* painted = child->AddComponent<Resident>();
    rect.SetPivot({0, 1});
    EXPECT_EQ(painted->resized, 1) << "its rectangle has moved relative to the pivot";

    // The object keeps its position in the world, even if its new parent is mirrored and rotated.
    SceneObject* other = SceneObject::Create("other");
    other->GetTransform()->SetLocalScale({-2, 2});
    other->GetTransform()->SetLocalRotation(90);
    child->GetTransform()->SetLocalPosition({30, 7});
    // SetParent has to give the child a new local transform that undoes the mirroring, the
    // doubling and the rotation, or its place in the world would change.
    child->SetParent(other);
    EXPECT_NEAR(child->GetTransform()->GetPosition().x, 30, 1e-3);
    EXPECT_NEAR(child->GetTransform()->GetPosition().y, 7, 1e-3);
    EXPECT_NEAR(child->GetTransform()->GetWorldMatrix().a, 1, 1e-3);
    EXPECT_NEAR(child->GetTransform()->GetWorldMatrix().d, 1, 1e-3);
    Frame::Shutdown();
}

} // namespace
