/*
 * Checks the helpers that search, fill and align interface objects, and the pictures that the
 * game's views share. The tests work below a parent of 400x300 units in the middle of the "Panel"
 * layer, and the expected positions are derived from that size. Searches and lookups are also
 * tried with names that don't exist, as callers rely on getting null or a stand-by picture then.
 */
#include "ui/framework/UIHelper.h"

#include "UITest.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/widgets/motion/LoadingCircle.h"

namespace {

class UIHelperTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        // Comes after the base class has set up the interface, since the layer has to exist.
        parent = SceneObject::CreateRect("parent", Find("Panel"));
        parent->GetRectTransform()->Read("center 400x300");
    }
    SceneObject* parent = nullptr;
};

TEST_F(UIHelperTest, FindsNestedObjects) {
    SceneObject* near = SceneObject::CreateRect("near", parent);
    // The tree is parent/near/HUD/slot, with the slot inactive.
    SceneObject* deep = SceneObject::CreateRect("slot", SceneObject::CreateRect("HUD", near));
    deep->SetActive(false);
    auto* label = deep->AddComponent<Label>();
    EXPECT_EQ(UIHelper::SafeFindRectTransform(parent, "slot"), deep->GetRectTransform());
    // A path may start at any depth, hence "HUD/slot" is found without "near". Its steps must be
    // direct children, so "near/slot" fails below.
    EXPECT_EQ(UIHelper::SafeFindComponent<Label>(parent, "HUD/slot"), label);
    EXPECT_FALSE(UIHelper::SafeFindComponent<Canvas>(parent, "HUD/slot"));
    EXPECT_FALSE(UIHelper::SafeFindComponent<Label>(parent, "near/slot"));
    EXPECT_FALSE(UIHelper::SafeFindRectTransform(nullptr, "slot"));
}

// Writes a plus for an active entry and a minus for an inactive one, in order. Components have no
// switch of their own, so their object is asked.
template <class T>
std::string Entries(const std::vector<Ref<T>>& entries) {
    std::string switches;
    for (const Ref<T>& entry : entries) {
        if constexpr (std::same_as<T, SceneObject>) {
            switches += entry->IsActive() ? '+' : '-';
        } else {
            switches += entry->GetObject()->IsActive() ? '+' : '-';
        }
    }
    return switches;
}

TEST_F(UIHelperTest, ReusesListEntries) {
    // This list starts with an entry that can be copied. `made` starts empty and needs a prefab's
    // name and a parent instead.
    std::vector<Ref<SceneObject>> objects = {SceneObject::CreateRect("entry", parent)};
    std::vector<Ref<LoadingCircle>> made;
    // A smaller count deactivates the surplus at the end, and a larger one activates it again. A
    // negative count acts like 0.
    for (const auto& [count, shown] :
         {std::pair(5, "+++++"), {2, "++---"}, {4, "++++-"}, {0, "-----"}, {-1, "-----"}}) {
        UIHelper::ResizeListEntries(objects, count);
        EXPECT_EQ(Entries(objects), shown);
        UIHelper::ResizeListEntries(made, count, "LoadingCircle", parent);
        EXPECT_EQ(Entries(made), shown);
    }
    // Both lists have grown to 5 entries under the same parent. More children would mean that
    // entries were created again instead of reused.
    EXPECT_EQ(parent->GetChildren().size(), 10u);
    // Leaves an empty reference in the middle of the list, which has to be filled again.
    objects[1]->DestroyNow();
    UIHelper::ResizeListEntries(objects, 5);
    EXPECT_EQ(Entries(objects), "+++++");
}

TEST_F(UIHelperTest, AlignsObjects) {
    SceneObject* object = SceneObject::CreateRect("object", parent);
    object->GetRectTransform()->Read("left 7,9 40x20");
    const auto place = [&](void (*align)(SceneObject*)) {
        align(object);
        const Rect rect = object->GetRectTransform()->GetWorldRect();
        const Rect area = parent->GetRectTransform()->GetWorldRect();
        // World rectangles are scaled with the screen. Dividing by this gives units of the parent,
        // whose width is 400.
        const float unit = area.width / 400;
        return (rect.Center() - area.Center()) / unit;
    };
    EXPECT_EQ(place(&UIHelper::AlignCenter), Vec2(0, 0));
    // The right edges meet: 400 / 2 - 40 / 2 = 180. At the top it is 300 / 2 - 20 / 2 = 140.
    EXPECT_EQ(place(&UIHelper::AlignRight), Vec2(180, 0));
    EXPECT_EQ(place(&UIHelper::AlignTopRight), Vec2(180, 140));
    // Here the object's center lies on the lower edge itself, 300 / 2 = 150 below the middle.
    EXPECT_EQ(place(&UIHelper::AlignBottom), Vec2(0, -150));
    EXPECT_EQ(UIHelper::CreateDockedText(parent)->GetRectTransform()->GetSize(), Vec2(400, 300));

    auto* circle = UIHelper::CreatePageLoadingCircle(parent, false);
    EXPECT_EQ(circle->GetObject()->name, "LoadingCircle");
    EXPECT_FALSE(circle->GetObject()->IsActive());
    UIHelper::SetTopLayer(object);
    EXPECT_TRUE(object->GetComponent<Canvas>()->IsRoot());
}

TEST_F(UIHelperTest, FindsSharedPictures) {
    const auto& assets = UIHelper::Assets();
    EXPECT_EQ(assets.GetClass(CharacterClass::dusk), SpriteCatalogue::Find("cards/class/dusk"));
    EXPECT_FALSE(assets.GetClass(CharacterClass::none));
    // An unknown chimera gets a picture to show, whereas unknown classes and rewards yield null.
    EXPECT_EQ(assets.GetChimeraAvatarSprite("nobody"), assets.emptySprite);
    EXPECT_TRUE(assets.GetRewardSprite("mvkx_in"));
    EXPECT_FALSE(assets.GetRewardSprite("nothing"));
    const Json tips = Json::Parse(Resources::Read(assets.tipConfig).value_or(""));
    // Without this check, an unreadable or empty list of tips would let the loop below pass
    // without testing anything.
    ASSERT_FALSE(tips["tips"].Items().empty());
    for (const Json& tip : tips["tips"].Items()) EXPECT_TRUE(assets.tipAssets->Find(tip["asset2d"].Text()));
    const auto piggy = [&](int number) {
        return assets.chestIcons->Find("mini-piggy_" + std::to_string(number));
    };
    // The icon changes in steps, not with each point: 1 and 2 share icon 1, and 99 is still at 3.
    // At 100 it is icon 0 again, as it is for an unknown name.
    for (const auto& [points, icon] : {std::pair(0, 0), {1, 1}, {2, 1}, {3, 2}, {99, 3}, {100, 0}})
        EXPECT_EQ(assets.GetMiniRewardSprite("newbie", points), piggy(icon)) << points;
    EXPECT_EQ(assets.GetMiniRewardSprite("unknown", 5), piggy(0));
}

} // namespace
