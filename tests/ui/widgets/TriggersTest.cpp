/*
 * Builds small trees on the fixture's canvas, changes what a component watches, and compares the
 * scale, size, sprite or activity that results. Most checks come after a Run, because the
 * components get frames in which to notice the change. Two tests use ready-made content instead:
 * the experience bar of a widgets page and the view that ends a battle. Tests that resize the
 * stage or a parent go through several sizes with the same objects, so they also show that a
 * component starts afresh from each size and doesn't build on its last result.
 */
#include "OnCanvasTest.h"
#include "WidgetsPage.h"
#include "app/constants/LevelTable.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/SceneCamera.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/GameOverPvE.h"
#include "ui/widgets/choices/ButtonMultipleGraphics.h"
#include "ui/widgets/lists/AdaptBackgroundScaler.h"
#include "ui/widgets/lists/AdaptCameraScaler.h"
#include "ui/widgets/lists/AspectRatioScaler.h"
#include "ui/widgets/lists/DesignFitter.h"
#include "ui/widgets/lists/DockVerticalLayoutGroup.h"
#include "ui/widgets/motion/ExpAnimation.h"
#include "ui/widgets/motion/HoverZoom.h"
#include "ui/widgets/triggers/CombineGraphic.h"
#include "ui/widgets/triggers/FollowActive.h"
#include "ui/widgets/triggers/FollowEnable.h"
#include "ui/widgets/triggers/FollowRect.h"
#include "ui/widgets/triggers/FollowTransform.h"
#include "ui/widgets/triggers/UIGrayScale.h"

namespace {

/// Components that react to something else, such as the pointer, another object or a size.
using TriggersTest = OnCanvasTest;

TEST_F(TriggersTest, PressingTheMouseButtonEndsTheHover) {
    SceneObject* object = SceneObject::CreateRect("card", canvas);
    object->AddComponent<Image>();
    // The card is mirrored, so zooming must multiply the scale and keep its sign: -1 becomes
    // -1.05, not 1.05.
    object->GetTransform()->SetLocalScale({-1, 1});
    object->AddComponent<HoverZoom>();
    Run(0.1);
    constexpr int mouse = 0;
    const Vec2 place = PlaceOf(*object);
    // Waits 0.4 s before comparing, so that the zoom has time to reach its final scale.
    const auto expectScale = [&](Vec2 scale) {
        Run(0.4);
        EXPECT_NEAR(object->GetTransform()->GetLocalScale().x, scale.x, 0.001f);
        EXPECT_NEAR(object->GetTransform()->GetLocalScale().y, scale.y, 0.001f);
    };
    Move(place, mouse);
    expectScale({-1.05f, 1.05f});
    Press(place, mouse);
    expectScale({-1, 1});
    Release(place, mouse);
    expectScale({-1.05f, 1.05f});
    // If the button is released elsewhere, the object stays small.
    Press(place, mouse);
    Move({5, 5}, mouse);
    Release({5, 5}, mouse);
    expectScale({-1, 1});
    // A touch works the other way round from the mouse: the card grows while the finger is down
    // and shrinks when it lifts, as a finger can't hover.
    Press(place, 1);
    expectScale({-1.05f, 1.05f});
    Release(place, 1);
    expectScale({-1, 1});
}

TEST_F(TriggersTest, FollowActiveCombinesConditions) {
    SceneObject* mail = SceneObject::Create("mail", canvas);
    SceneObject* gift = SceneObject::Create("gift", canvas);
    SceneObject* quest = SceneObject::Create("quest", canvas);
    SceneObject* badge = SceneObject::Create("badge", canvas);
    SceneObject* calm = SceneObject::Create("calm", canvas);
    auto& follow = *canvas->AddComponent<FollowActive>();
    follow.targets = {badge};
    follow.reverseTargets = {calm};
    follow.source.operation = FollowActive::SourceOperation::Or;
    follow.source.sourceObjects = {mail, gift};
    // This group is reversed, so it counts as true while the quest is inactive. It's combined with
    // the source objects by the operation of the outer group.
    FollowActive::SourceGroupChild noQuest;
    noQuest.reverse = true;
    noQuest.sourceObjects = {quest};
    follow.source.sourceGroups = {noQuest};
    // Sets the three sources, lets the component react and returns whether the badge is active.
    // Each call also checks that the reversed target, calm, is in the opposite state.
    const auto isSeen = [&](bool hasMail, bool hasGift, bool hasQuest) {
        mail->SetActive(hasMail);
        gift->SetActive(hasGift);
        quest->SetActive(hasQuest);
        Run(0.1);
        EXPECT_NE(badge->IsActive(), calm->IsActive());
        return badge->IsActive();
    };
    EXPECT_FALSE(isSeen(false, false, true));
    EXPECT_TRUE(isSeen(false, true, true));
    // Mail and gift are both inactive here, so the reversed quest group alone makes the Or true.
    EXPECT_TRUE(isSeen(false, false, false));
    follow.source.operation = FollowActive::SourceOperation::And;
    // The active quest makes the reversed group false, which is enough to fail the And although
    // mail and gift are active.
    EXPECT_FALSE(isSeen(true, true, true));
    EXPECT_TRUE(isSeen(true, true, false));

    // If the first source object is missing, nothing changes, and the log says why.
    follow.source.sourceObjects = {};
    const Log::Capture log;
    // The badge was active after the last call. With the quest active, the And would give false,
    // so a result of true shows that the old state was kept.
    EXPECT_TRUE(isSeen(false, false, true));
    EXPECT_NE(log.Text().find("FollowActive.firstSource must have value"), std::string::npos);
}

TEST_F(TriggersTest, DisablingGrayscaleRestoresMaterialsAndColours) {
    SceneObject* object = SceneObject::CreateRect("part", canvas);
    auto& image = *object->AddComponent<Image>();
    auto& label = *SceneObject::CreateRect("text", object)->AddComponent<Label>();
    // The image gets a material of its own and the label gets none, so that restoring is checked
    // for both cases: the same material must come back, and the null must stay null.
    const auto own = Material::Create("UI/Flat");
    image.SetMaterial(own);
    label.SetColor({0.2f, 0.1f, 0.2f});
    auto& grey = *object->AddComponent<UIGrayScale>();
    Run(0.1);
    EXPECT_NE(image.GetMaterial(), own);
    grey.ForceGrayScale();
    EXPECT_EQ(image.GetMaterial()->GetFloat("_GrayScaleEffectAmount"), 1);
    // Disabling must undo the effect completely. The label's colour is compared too, since a text
    // may be greyed through its colour and not only through a material.
    grey.SetEnabled(false);
    Run(0.5);
    EXPECT_EQ(image.GetMaterial(), own);
    EXPECT_EQ(label.GetMaterial(), nullptr);
    EXPECT_EQ(label.GetColor(), (Color{0.2f, 0.1f, 0.2f}));
}

TEST_F(TriggersTest, PanelsFollowTheirParentsSize) {
    SceneObject* parent = SceneObject::CreateRect("parent", canvas);
    // The parent has no height yet. Scaling to it would give 0 / 500 and make the panel vanish, so
    // the scale has to stay 1 until there is a height.
    parent->GetRectTransform()->SetSize({1280, 0});
    SceneObject* panel = SceneObject::CreateRect("panel", parent);
    panel->GetRectTransform()->SetSize({800, 500});
    panel->AddComponent<UIScaleFitHigh>();
    Run(0.1);
    EXPECT_EQ(panel->GetTransform()->GetLocalScale(), (Vec2{1, 1}));
    // The panel's height of 500 is scaled to the parent's, and its own width changes so that it
    // still spans 1280. At 720 the scale is 1.44 and the width about 888.9; at 1000 they are 2 and
    // 640.
    for (const float height : {720.0f, 1000.0f}) {
        parent->GetRectTransform()->SetSize({1280, height});
        Run(0.1);
        EXPECT_FLOAT_EQ(panel->GetTransform()->GetLocalScale().y, height / 500);
        EXPECT_NEAR(panel->GetRectTransform()->GetWorldRect().width, 1280, 0.01f);
        EXPECT_NEAR(panel->GetRectTransform()->GetWorldRect().height, height, 0.01f);
    }
}

TEST_F(TriggersTest, PanelsScaleWithTheCanvas) {
    auto& scaler = *canvas->AddComponent<CanvasScaler>();
    scaler.reference = {1280, 720};
    scaler.fits = true;
    RectTransform& panel = *SceneObject::CreateRect("panel", canvas)->GetRectTransform();
    panel.SetSize({1000, 500});
    panel.GetObject()->AddComponent<UIScaler>();
    // The canvas measures the same as the screen in these cases, as one side always matches the
    // reference. The panel of 1000 by 500 takes the smaller ratio as its scale, then grows along
    // the other side to fill the canvas. For 1280 by 720 that is min(1.28, 1.44) = 1.28, and the
    // height becomes 720 / 1.28 = 562.5. For 1600 by 720 it is 1.44, and the width becomes 1600 /
    // 1.44 = 1111.111.
    const struct {
        Vec2 screen;
        float scale;
        Vec2 size;
    } cases[] = {{{1280, 720}, 1.28f, {1000, 562.5f}},
                 {{1280, 960}, 1.28f, {1000, 750}},
                 {{1600, 720}, 1.44f, {1111.111f, 500}}};
    for (const auto& [screen, scale, size] : cases) {
        Stage::SetSize(screen);
        Run(0.1);
        EXPECT_FLOAT_EQ(panel.GetLocalScale().x, scale);
        EXPECT_NEAR(panel.GetSize().x, size.x, 0.01f);
        EXPECT_NEAR(panel.GetSize().y, size.y, 0.01f);
    }
}

TEST_F(TriggersTest, BackdropsCoverEveryScreen) {
    auto& camera = *SceneObject::Create("camera")->AddComponent<SceneCamera>();
    SceneObject* area = SceneObject::CreateRect("area", canvas);
    area->AddComponent<AdaptCameraScaler>();
    // The null pointer only carries the type, so that Kind can be deduced; it is never read.
    const auto add = []<class Kind>(SceneObject* parent, Kind*) {
        SceneObject* object = SceneObject::CreateRect("backdrop", parent);
        object->AddComponent<Kind>();
        return object->GetTransform();
    };
    const Transform* behind = add(area, static_cast<AdaptBackgroundScaler*>(nullptr));
    const Transform* image = add(canvas, static_cast<AspectRatioScaler*>(nullptr));
    const Transform* alone = add(canvas, static_cast<AdaptBackgroundScaler*>(nullptr));
    // The image's scale is the quotient of the screen's aspect ratio and 1.6, the larger divided
    // by the smaller, so it's at least 1. For 2400 by 1080 that is 2.222 / 1.6 = 25 / 18, and for
    // 1024 by 769 it is 1.6 / 1.3316 = 1.2016. The camera's half height is a whole number: 769 / 2
    // gives 384.
    const struct {
        Vec2 screen;
        float imageScale;
        float behindScale;
        float halfHeight;
    } cases[] = {{{2400, 1080}, 25 / 18.f, 1.6f, 540},
                 {{1024, 769}, 1.2016f, 0.96125f, 384},
                 {{1280, 800}, 1, 1, 400}};
    for (const auto& [screen, imageScale, behindScale, halfHeight] : cases) {
        Stage::SetSize(screen);
        // The area is resized by hand along with the stage, before the frames in which its scaler
        // and the backdrop below it react.
        area->GetRectTransform()->SetSize(screen);
        Run(0.1);
        EXPECT_NEAR(image->GetLocalScale().x, imageScale, 0.001f);
        EXPECT_NEAR(behind->GetLocalScale().x, behindScale, 0.001f);
        EXPECT_EQ(camera.halfHeight, halfHeight);
        EXPECT_EQ(alone->GetLocalScale().x, 1) << "there's no AdaptCameraScaler above it";
    }
}

TEST_F(TriggersTest, FollowersCopyPositionScaleAndSize) {
    // Home is shifted and doubled so that local and world values differ. The leader's local (10,
    // 5) lies at (120, 60) in the canvas, so mixing up the two kinds of position would show.
    SceneObject* home = SceneObject::CreateRect("home", canvas);
    home->GetRectTransform()->SetLocalPosition({100, 50});
    home->GetTransform()->SetLocalScale({2, 2});
    RectTransform& leader = *SceneObject::CreateRect("leader", home)->GetRectTransform();
    // Adds a follower of the given kind. The component sits on the canvas, not on the object it
    // moves, and its first target is null, which it has to skip.
    const auto follow = [&]<class Kind>(Kind*) {
        SceneObject* object = SceneObject::CreateRect("follower", canvas);
        auto& component = *canvas->AddComponent<Kind>();
        component.source = &leader;
        component.targets = {nullptr, object->GetRectTransform()};
        return object->GetRectTransform();
    };
    const RectTransform* inWorld = follow(static_cast<FollowPosition*>(nullptr));
    const RectTransform* inParent = follow(static_cast<FollowPositionLocal*>(nullptr));
    const RectTransform* scaled = follow(static_cast<FollowScale*>(nullptr));
    const RectTransform* framed = follow(static_cast<FollowRect*>(nullptr));
    auto& image = *leader.GetObject()->AddComponent<Image>();
    auto& other = *home->AddComponent<Image>();
    auto& opposite = *canvas->AddComponent<FollowEnable>();
    opposite.source = &image;
    opposite.targets = {&other};
    // Reversed, so the enabled image on the leader must switch off the one on home.
    opposite.reverse = true;

    // The leader changes only after the followers are set up, so they must keep copying and not
    // just take the values they first saw.
    leader.SetSize({30, 20});
    leader.SetPivot({0, 1});
    leader.SetLocalPosition({10, 5});
    leader.SetLocalScale({3, 1});
    Run(0.1);
    EXPECT_EQ(inWorld->GetPosition(), leader.GetPosition());
    EXPECT_EQ(inParent->GetLocalPosition(), (Vec2{10, 5}));
    EXPECT_EQ(scaled->GetLocalScale(), (Vec2{3, 1}));
    EXPECT_EQ(framed->GetSize(), (Vec2{30, 20}));
    EXPECT_EQ(framed->GetPivot(), (Vec2{0, 1}));
    EXPECT_FALSE(other.IsEnabled());
    // This also ends the leader's Image, which FollowEnable watches. The references leader and
    // image mustn't be used from here on.
    leader.GetObject()->Destroy();
    Run(0.1);
    EXPECT_EQ(inParent->GetLocalPosition(), (Vec2{10, 5}))
        << "followers stay where they are if the leader is destroyed";
    EXPECT_FALSE(other.IsEnabled());
}

TEST_F(TriggersTest, ExperienceBarsFillAtAnyLevel) {
    OpenWidgetsPage("Ending");
    auto& bar = *Scenes::Find("small")->GetComponent<ExpAnimation>();
    const auto& slider = *bar.GetComponentInChildren<Slider>();
    const auto& level = *bar.GetComponentInChildren<Label>();
    struct Gain {
        int before;
        int gained;
        float seconds;
        const char* level;
        float share;
    };
    // A gain may cross a level, as 175 points from 0 end halfway through level 2. The third row
    // asks for 100 s but must still be done within the 15 s run below. In the last row, points
    // beyond the total for level 25 leave the bar full at that level.
    const Gain gains[] = {
        {0, 0, 1, "Lv. 1", 0},
        {0, 175, 1, "Lv. 2", 0.5f},
        {0, 175, 100, "Lv. 2", 0.5f}, // less than one point per frame
        {LevelTable::GetTotalExp(25), 5000, 1, "Lv. 25", 1},
    };
    for (const Gain& gain : gains) {
        // The callback refers to this variable, which lasts for one pass of the loop, so it has to
        // come during the run below.
        bool isDone = false;
        bar.Init(gain.before, gain.gained, gain.seconds, true, 0, [&] { isDone = true; });
        Run(15);
        EXPECT_TRUE(isDone) << gain.before;
        EXPECT_EQ(level.GetText(), gain.level);
        EXPECT_FLOAT_EQ(slider.GetValue(), gain.share);
    }
}

TEST_F(TriggersTest, BattleResultsIgnoreTouchesUntilVisible) {
    auto* end = UIHelper::New<GameOverPvE>("GameOverPvE", canvas);
    int confirmed = 0;
    end->onConfirmed = [&] { ++confirmed; };
    // An unknown result must look like a defeat and not like a win.
    end->Show(BattleResultType::Unknown);
    EXPECT_TRUE(end->GetObject()->Find("loseBg")->IsActive());
    EXPECT_FALSE(end->GetObject()->Find("winBg")->IsActive());
    const Vec2 button = PlaceOf(*end->GetObject()->Find("confirm"));
    // The first tap comes 1.9 s after Show and has to be ignored. The second comes after about 3.4
    // s and must count, once.
    Run(1.9);
    Tap(button);
    EXPECT_EQ(confirmed, 0);
    Run(1.5);
    Tap(button);
    EXPECT_EQ(confirmed, 1);
}

TEST_F(TriggersTest, SeveralImagesShowOneButtonsState) {
    SceneObject* object = SceneObject::CreateRect("button", canvas);
    auto& frame = *object->AddComponent<Image>();
    auto& button = *object->AddComponent<Button>();
    auto& badge = *SceneObject::CreateRect("badge", object)->AddComponent<Image>();
    const auto usual = SpriteCatalogue::Get("items/egg");
    const auto pressed = SpriteCatalogue::Get("items/chest");
    const auto inactive = SpriteCatalogue::Get("items/gem");
    // The sprites are for the usual, pressed and inactive states. The badge has null for the last
    // two, which means that it keeps its usual sprite.
    object->AddComponent<ButtonMultipleGraphics>()->targets = {{&frame, usual, pressed, inactive},
                                                               {&badge, usual, nullptr, nullptr}};
    Run(0.1);
    const auto expect = [&](const auto& sprite) {
        EXPECT_EQ(frame.GetSprite(), sprite);
        EXPECT_EQ(badge.GetSprite(), usual);
    };
    expect(usual);
    const Vec2 place = PlaceOf(*object);
    Press(place);
    expect(pressed);
    // The finger is still down, so this checks that the inactive state wins over the pressed one.
    // No frame runs before the comparison, so the sprite must change at once.
    button.SetInteractable(false);
    expect(inactive);
    // The release happens while the button is disabled. It must still be noticed, or the button
    // would look pressed once it is enabled again.
    Release(place);
    button.SetInteractable(true);
    expect(usual);
}

TEST_F(TriggersTest, TheLastChildOfAStackFillsIt) {
    SceneObject* object = SceneObject::CreateRect("stack", canvas);
    object->GetRectTransform()->SetSize({300, 250});
    object->AddComponent<DockVerticalLayoutGroup>()->spacing = 10;
    // Neither child is given a size. The first keeps a height of 100, and the last gets what
    // remains after it and the spacing: 250 - 100 - 10 = 140.
    const RectTransform& first = *SceneObject::CreateRect("first", object)->GetRectTransform();
    const RectTransform& last = *SceneObject::CreateRect("last", object)->GetRectTransform();
    Run(0.1);
    EXPECT_EQ(first.GetSize(), (Vec2{300, 100}));
    EXPECT_EQ(last.GetSize(), (Vec2{300, 140}));
    // Now 90 - 100 - 10 = -20 would remain, so the height has to stop at 0.
    object->GetRectTransform()->SetSize({300, 90});
    Run(0.1);
    EXPECT_EQ(last.GetSize(), (Vec2{300, 0}));
}

TEST_F(TriggersTest, CombinedGraphicsFadeTogether) {
    auto& one = *SceneObject::CreateRect("one", canvas)->AddComponent<Image>();
    auto& other = *SceneObject::CreateRect("other", canvas)->AddComponent<Image>();
    auto& both = *SceneObject::CreateRect("both", canvas)->AddComponent<CombineGraphic>();
    // There are no children yet, and a fade must cope with that. It mustn't affect those added
    // afterwards either.
    both.CrossFadeAlpha(0, 0.1f, false);
    both.children = {&one, &other};
    both.CrossFadeAlpha(0.5f, 0.1f, false);
    Run(0.2);
    // The last argument leaves alpha out of the fade, so the colour's alpha of 0 is ignored and
    // the 0.5 from the fade before stays.
    both.CrossFadeColor({1, 0, 0, 0}, 0.1f, false, false);
    Run(0.2);
    for (const Image* image : {&one, &other}) EXPECT_EQ(image->GetShade(), (Color{1, 0, 0, 0.5f}));
}

} // namespace
