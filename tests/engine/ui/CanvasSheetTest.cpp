/*
 * Builds small trees of images and canvases, then reads back the color that ends up on the screen.
 * The images get plain colors, so the color Look returns, as 0xRRGGBB, tells which of them is on
 * top. The tests cover a canvas nested in another one: how it takes over the graphics below it,
 * sorts, fades and gives them back. The last test makes random changes and compares the result
 * with a fresh copy of the same tree, which finds state that wasn't updated.
 */
#include "DrawnScreen.h"

#include "engine/core/Scenes.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/Mask.h"

#include <random>

namespace {

using CanvasSheetTest = DrawnScreen;

TEST_F(CanvasSheetTest, TakesOverExistingGraphicsAndReturnsThem) {
    const Image* low = AddImage(canvas, Red);
    const Image* deep = AddImage(low->GetObject(), Green);
    // Added last, so it covers both the red image and its green child until a canvas sorts
    // differently.
    AddImage(canvas, Blue);
    EXPECT_EQ(Look(), 0x0000ff);

    auto* sheet = low->GetObject()->AddComponent<Canvas>();
    // The order has no effect until the canvas sorts itself. Then it lifts the red image and its
    // child above the blue one.
    sheet->SetSortingOrder(1);
    EXPECT_EQ(Look(), 0x0000ff) << "it doesn't sort by itself";
    sheet->SetSortsItself(true);
    EXPECT_EQ(Look(), 0x00ff00);
    // Graphics below the object belong to the nested canvas too, not only the one beside it.
    EXPECT_EQ(deep->GetCanvas(), sheet);
    sheet->SetSortsItself(false);
    EXPECT_EQ(Look(), 0x0000ff);

    sheet->SetSortsItself(true);
    EXPECT_EQ(Look(), 0x00ff00);
    sheet->SetEnabled(false);
    EXPECT_EQ(Look(), 0x0000ff) << "a disabled canvas hides its graphics";
    sheet->SetEnabled(true);
    EXPECT_EQ(Look(), 0x00ff00);
}

TEST_F(CanvasSheetTest, ReturnsItsGraphicsWhenItIsRemoved) {
    Image* image = AddImage(AddImage(canvas, Red)->GetObject(), Green);
    SceneObject* top = image->GetObject()->GetParent();
    // The last child would cover the green image, but it is disabled. It is there to check that a
    // graphic which isn't shown is returned as well.
    Image* hidden = AddImage(top, Red);
    hidden->SetEnabled(false);
    for (const bool sortsItself : {false, true}) {
        auto* sheet = top->AddComponent<Canvas>();
        sheet->SetSortsItself(sortsItself);
        EXPECT_EQ(Look(), 0x00ff00);
        SceneObject::DestroyNow(sheet);
        // The colors change only after the canvas is gone. An image still tied to the removed
        // canvas would keep showing green.
        image->SetColor(Blue);
        hidden->SetColor(Blue);
        EXPECT_EQ(Look(), 0x0000ff);
        // Back to green for the second round, which repeats this with a canvas that sorts itself.
        image->SetColor(Green);
    }
    SceneObject::DestroyNow(canvas->GetComponent<Canvas>());
    // Changed while no canvas is left to show it. The canvas added below has to find the image and
    // its current color.
    image->SetColor(Blue);
    EXPECT_EQ(Look(), 0x000000);
    canvas->AddComponent<Canvas>();
    EXPECT_EQ(Look(), 0x0000ff);
}

TEST_F(CanvasSheetTest, FadesWithTheGroupsAroundIt) {
    SceneObject* view = AddImage(canvas, Blue)->GetObject();
    auto* group = view->AddComponent<CanvasGroup>();
    SceneObject* hint = AddImage(view, Red)->GetObject();
    // A canvas that sorts itself is drawn apart from its parent but still has to follow the alpha
    // of the groups above it.
    hint->AddComponent<Canvas>()->SetSortsItself(true);
    EXPECT_EQ(Look(), 0xff0000);
    group->SetAlpha(0);
    EXPECT_EQ(Look(), 0x000000);
    // Cuts the hint off from the group with alpha 0, so it shows while the view around it stays
    // invisible.
    hint->AddComponent<CanvasGroup>()->ignoresParents = true;
    EXPECT_EQ(Look(), 0xff0000);
}

TEST_F(CanvasSheetTest, CanBeDrawnBehindTheWorld) {
    auto* camera = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
    // Camera and creature are both moved away from the origin, so the canvas has to follow the
    // camera to fill the picture.
    camera->GetTransform()->SetLocalPosition({70, 0});
    camera->halfHeight = 50;
    auto* creature = SceneObject::Create("creature")->AddComponent<SpriteRenderer>();
    creature->SetSprite(Sprite::Whole(Texture::Create(Picture(10, 10, Green))));
    creature->SetDrawMode(SpriteRenderer::DrawMode::Sliced);
    creature->SetSize({20, 20});
    creature->GetTransform()->SetLocalPosition({70, 0});

    AddImage(canvas, Red);
    EXPECT_EQ(Look(), 0xff0000);
    canvas->GetComponent<Canvas>()->SetMode(Canvas::Mode::Camera);
    // A negative order puts the canvas behind the creature, which covers the middle. The corner at
    // (5, 5) still shows the canvas.
    canvas->GetComponent<Canvas>()->SetSortingOrder(-1);
    EXPECT_EQ(Look(), 0x00ff00);
    EXPECT_EQ(Look(5, 5), 0xff0000);
    camera->GetObject()->DestroyNow();
    EXPECT_EQ(Look(), 0xff0000) << "without a camera it covers everything";
}

TEST_F(CanvasSheetTest, ShowsOnlyObjectsWithARectangle) {
    SceneObject* group = SceneObject::Create("group", canvas);
    // An object created below a canvas gets a rectangle by itself. The stray one further down is
    // created without a parent and doesn't get one when it is moved there later.
    ASSERT_TRUE(group->GetRectTransform());
    group->GetRectTransform()->Read("fill");
    AddImage(group, Green);
    const Log::Capture log;
    EXPECT_EQ(Look(), 0x00ff00);
    EXPECT_EQ(log.Text(), "");

    SceneObject* stray = SceneObject::Create("stray");
    stray->AddComponent<Image>();
    stray->AddComponent<VerticalGroup>();
    stray->SetParent(canvas);
    // The stray image is left out with a message, and the rest of the canvas is drawn as before.
    EXPECT_EQ(Look(), 0x00ff00);
    EXPECT_TRUE(log.Contains("Can't show the Image of stray: the object has no rectangle"));
    EXPECT_TRUE(log.Contains("Can't use the VerticalGroup of stray: the object has no rectangle"));
}

TEST_F(CanvasSheetTest, LooksLikeAFreshCopyAfterAnyChanges) {
    std::mt19937 random(1); // a fixed seed
    const auto below = [&](std::size_t count) { return static_cast<int>(random() % count); };
    const auto any = [&] {
        const auto all = canvas->GetComponentsInChildren<Transform>(true);
        return all[random() % all.size()]->GetObject();
    };
    // The pointer's type tells which component is meant, so this also works with null: the
    // component is then added instead of removed.
    const auto toggle = [](SceneObject& object, auto* component) {
        if (component) {
            SceneObject::DestroyNow(component);
        } else {
            object.AddComponent<std::remove_pointer_t<decltype(component)>>();
        }
    };
    const std::function<void(SceneObject&)> acts[] = {
        [&](SceneObject& object) {
            // Partly transparent, so the order of overlapping images changes the picture even
            // where none is fully hidden.
            Image* image = AddImage(&object, {below(9) / 8.f, below(9) / 8.f, below(9) / 8.f, 0.7f});
            image->GetRectTransform()->SetOffsets({below(60) * 1.f, below(30) * 1.f}, {-20, -10});
        },
        [&](SceneObject& object) { toggle(object, object.GetComponent<Canvas>()); },
        [&](SceneObject& object) { toggle(object, object.GetComponent<Mask>()); },
        [&](SceneObject& object) { toggle(object, object.GetComponent<RectMask>()); },
        [&](SceneObject& object) { toggle(object, object.GetComponent<CanvasGroup>()); },
        [&](SceneObject& object) { object.SetParent(any(), below(2)); },
        [&](SceneObject& object) { object.SetSiblingIndex(below(5)); },
        [&](SceneObject& object) { object.SetActive(!object.IsActive()); },
        [&](SceneObject& object) {
            object.GetRectTransform()->SetAnchoredPosition({below(50) - 25.f, 0});
        },
        [&](SceneObject& object) {
            const auto& all = object.GetComponents();
            Component* component = all[random() % all.size()];
            component->SetEnabled(!component->IsEnabled());
        },
        [&](SceneObject& object) {
            auto* sheet = object.GetComponent<Canvas>();
            if (sheet) sheet->SetSortsItself(!sheet->SortsItself());
            if (sheet) sheet->SetSortingOrder(below(3));
        },
        [&](SceneObject& object) {
            if (auto* group = object.GetComponent<CanvasGroup>()) group->SetAlpha(below(3) / 2.f);
        },
        [&](SceneObject& object) {
            // Only objects without children are removed, so one step can't wipe out a large part
            // of the tree.
            if (object.GetChildren().empty()) object.DestroyNow();
        },
    };
    const Log::Capture log; // some of these changes are refused with an error
    for (int round = 0; round < 30; ++round) {
        for (int i = 0; i < 30; ++i) {
            SceneObject* object = any();
            // The first 8 steps of a round add images, which makes sure that there is something to
            // see.
            const auto& act = i < 8 ? acts[0] : acts[random() % std::size(acts)];
            // The canvas itself only gets images, as other acts could remove, hide or move the
            // root. The address tells which act was chosen, so act must stay a reference.
            if (object != canvas || &act == acts) act(*object);
            // Skipping about half of the frames lets several changes pile up before the next
            // update.
            if (below(2)) Frame::Run(0.1);
        }
        // Brings everything up to date before the picture is taken.
        Frame::Run(0.1);
        const Picture grown = Stage::TakePicture();
        // The copy builds its drawing state from nothing, while the original has reached it
        // through many small updates. Both must look the same. The original is destroyed before
        // the copy is drawn, and the next round continues with the copy.
        SceneObject* copy = canvas->Copy(nullptr);
        canvas->DestroyNow();
        canvas = copy;
        Scenes::Adopt(canvas);
        Frame::Run(0.1);
        // Comparing to a bool keeps a failure from printing all the pixels.
        ASSERT_EQ(Stage::TakePicture().pixels == grown.pixels, true) << round;
        canvas->name = "canvas";
        // Empties the canvas after every fifth round, so the tree doesn't keep growing and
        // building up from nothing is tested again.
        if (round % 5 == 4) {
            while (!canvas->GetChildren().empty()) canvas->GetChildren().back()->DestroyNow();
        }
    }
}

} // namespace
