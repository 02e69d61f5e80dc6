/*
 * Draws creatures on a stage of 480 by 480 pixels and compares the pictures to learn which slots a
 * gene affects. Draw builds a figure, empties the named slots, runs a frame and takes the picture,
 * and Compare counts the pixels that differ. The reach of a gene is shown in two steps: its change
 * is visible with the slots filled, and disappears when the listed slots are hidden in both
 * pictures. Stage, camera and figure are shared by the whole suite, so a test that alters them has
 * to restore them.
 */
#include "PureCreature.h"
#include "app/Installation.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/stage/Stage.h"
#include "mixer/Mixer.h"
#include "models/LocalPlayerProfile.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

// Draw splits such lists at the spaces, so slot names must be separated by blanks. These slots
// change with the class and the primary colour.
constexpr const char* Dyed =
    "body body-arm-far body-arm-near body-leg-far body-leg-near ear-far ear-near tail";
constexpr const char* DyedAndWorn =
    "body body-arm-far body-arm-near body-leg-far body-leg-near ear-far ear-near tail body-skin";
// A marker and not a list of slots: the test recognises it and moves on before it would reach
// Draw.
constexpr const char* All = "*";
constexpr const char* Nowhere = "";

/// Changes one gene at a time, and compares pictures of the creature before and after.
class GenesLooksTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Clock::UseTestTime();
        Installation::Open();
        Mixer::Init();
        ASSERT_TRUE(Stage::Open("genes", {480, 480}, true));
        auto* camera = SceneObject::Create("camera")->AddComponent<SceneCamera>();
        // The view reaches 1 unit up and down from the centre at 0.8. Heights from -0.2 to 1.8
        // thus fill the 480 rows, at 240 pixels per unit.
        camera->halfHeight = 1;
        camera->background = Color(1, 1, 1, 1);
        camera->GetTransform()->SetLocalPosition({0, 0.8f});
        figure = SceneObject::Create("figure")->AddComponent<SkeletonRenderer>();
    }
    static void TearDownTestSuite() {
        Frame::Shutdown();
        Stage::Close();
        Clock::UseDeviceTime();
    }

    /// Draws a creature without the pictures in the slots `hidden`.
    static Picture Draw(const VexoBodyStructure& body, const std::string& hidden,
                        const Vexo2dBuilder& builder = *Mixer::Builder()) {
        figure->asset = builder.BuildSpineFromGene("42", body, {}, 0.002f).skeletonDataAsset;
        // The figure is reused, so it must be initialized again after its asset changes. Otherwise
        // slots emptied for an earlier picture could stay empty in this one.
        figure->Initialize();
        std::istringstream slots(hidden);
        for (std::string slot; slots >> slot;) figure->GetSkeleton().SetAttachment(slot, "");
        Frame::Run(0.01);
        return Stage::TakePicture();
    }
    /// The number of pixels that differ.
    static int Compare(const VexoBodyStructure& a, const VexoBodyStructure& b,
                       const std::string& hidden = "") {
        return Compare(Draw(a, hidden), Draw(b, hidden));
    }
    static int Compare(const Picture& before, const Picture& after) {
        int count = 0;
        // A pixel takes four values, of which the first three are compared. It counts once,
        // however many of them differ. Both pictures must have the same size, which holds as they
        // come from one stage.
        for (std::size_t i = 0; i < before.pixels.size(); i += 4)
            count += !std::equal(&before.pixels[i], &before.pixels[i] + 3, &after.pixels[i]);
        return count;
    }

    static VexoBodyStructure Beast() { return PureCreature(CharacterClass::beast, 2); }

    static inline SkeletonRenderer* figure = nullptr;
};

TEST_F(GenesLooksTest, EachGeneChangesOnlyItsOwnSlots) {
    using Body = VexoBodyStructure;
    using enum VexoPartType;
    // The creature to compare with has body 1, so the unknown body 77 must look like body 1. A
    // grown part fills a second slot and leaves its first one alone, and grown ears look the same
    // as before.
    const struct {
        const char* gene;
        std::function<void(Body&)> change;
        const char* slots; ///< the slots in which the change is visible
    } cases[] = {
        {"wide body", [](Body& body) { body.body[0] = 2; }, All},
        {"tall body", [](Body& body) { body.body[0] = 3; }, All},
        {"pear", [](Body& body) { body.body[0] = 4; }, All},
        {"unknown body", [](Body& body) { body.body[0] = 77; }, Nowhere},
        {"class", [](Body& body) { body.characterClass = CharacterClass::dusk; }, Dyed},
        {"colour", [](Body& body) { body.primaryColors[0] = 4; }, Dyed},
        {"eyes", [](Body& body) { body[eyes].groups[0].value = 4; }, "eyes"},
        {"goggles",
         [](Body& body) {
             // These eyes also fill a slot of their own for the goggles, so both slots must be
             // hidden to remove the difference.
             body[eyes].groups[0] = {CharacterClass::mech, 2};
         },
         "eyes eyes-worn"},
        {"mouth", [](Body& body) { body[mouth].groups[0].value = 10; }, "mouth"},
        {"ears", [](Body& body) { body[ears].groups[0].characterClass = CharacterClass::bug; },
         "ear-far ear-near"},
        {"horn", [](Body& body) { body[horn].groups[0].value = 6; }, "horn"},
        {"back", [](Body& body) { body[back].groups[0].characterClass = CharacterClass::dawn; }, "back"},
        {"tail",
         [](Body& body) {
             body[tail].groups[0] = {CharacterClass::mech, 8};
         },
         "tail tail-turning"},
        {"grown mouth", [](Body& body) { body[mouth].stage = 1; }, "mouth-second"},
        {"grown horn", [](Body& body) { body[horn].stage = 1; }, "horn-second"},
        {"grown back", [](Body& body) { body[back].stage = 1; }, "back-second"},
        {"grown tail", [](Body& body) { body[tail].stage = 1; }, "tail-second"},
        {"grown ears", [](Body& body) { body[ears].stage = 1; }, Nowhere},
        {"frost", [](Body& body) { body.bodySkin = 1; }, DyedAndWorn},
        {"summer", [](Body& body) { body.bodySkin = 2; }, DyedAndWorn},
        {"nightmare", [](Body& body) { body.bodySkin = 3; }, DyedAndWorn},
        {"mystic part", [](Body& body) { body[back].skin = 1; }, "body-skin"},
        {"what it only carries",
         [](Body& body) {
             // Group 0 decides what a part looks like. The other groups are inherited genes that
             // must not show.
             body[horn].groups[1] = {CharacterClass::bug, 4};
         },
         Nowhere},
        {"second colours",
         [](Body& body) {
             body.secondaryColors = {5, 5, 5};
         },
         Nowhere},
    };
    for (const auto& [gene, change, slots] : cases) {
        VexoBodyStructure changed = Beast();
        change(changed);
        const int seen = Compare(Beast(), changed);
        // This compares addresses, not text, and works because the table uses the constants
        // themselves. A literal written into the table might not be recognised.
        if (slots == Nowhere) {
            EXPECT_EQ(seen, 0) << gene;
        } else {
            // 200 of the 230400 pixels is below a thousandth of the picture, yet more than a few
            // stray pixels. An invisible gene, by contrast, may not change a single one.
            EXPECT_GT(seen, 200) << gene;
        }
        if (slots == All) continue;
        // With the listed slots empty in both pictures, a remaining difference would mean that the
        // gene also reaches another slot.
        EXPECT_EQ(Compare(Beast(), changed, slots), 0) << gene;
    }
}

TEST_F(GenesLooksTest, SeasonalSkinsKeepTheBodyShape) {
    for (const int season : {1, 2, 3}) {
        VexoBodyStructure usual = Beast();
        usual.bodySkin = season;
        for (const int shape : {2, 3, 4}) {
            VexoBodyStructure other = usual;
            other.body[0] = shape;
            // Hiding body-skin on both sides takes the seasonal overlay away, so the difference
            // must come from the shape of the body below it. Each season is compared in shapes 2,
            // 3 and 4 with shape 1.
            EXPECT_GT(Compare(usual, other, "body-skin"), 200) << season << ", " << shape;
        }
    }
}

TEST_F(GenesLooksTest, EyewearStaysWhileTheEyesAreClosed) {
    using enum CharacterClass;
    const VexoPartGroupStructure worn[] = {{mech, 2}, {mech, 6}, {mech, 8},     {mech, 10},
                                           {bird, 6}, {bug, 8},  {aquatic, 10}, {bird, 10}};
    for (const VexoPartGroupStructure& eyes : worn) {
        VexoBodyStructure body = Beast();
        body[VexoPartType::eyes].groups[0] = eyes;
        // Both pictures lack the eyes, as if they were closed, and the second lacks the eyewear
        // too. The difference is therefore the eyewear alone, which must have its own slot.
        EXPECT_GT(Compare(Draw(body, "eyes"), Draw(body, "eyes eyes-worn")), 200)
            << NameOf(eyes.characterClass) << " " << eyes.value;
    }
}

TEST_F(GenesLooksTest, CreaturesIgnoreTints) {
    const Picture before = Draw(Beast(), "");
    figure->SetColor({0.5f, 0.2f, 0.1f, 1});
    const Picture after = Draw(Beast(), "");
    // The figure is shared, so the tint must not remain for later tests.
    figure->SetColor({});
    EXPECT_EQ(before.pixels, after.pixels);
}

TEST_F(GenesLooksTest, LowerTextureQualityIsOnlySofter) {
    auto profile = LocalPlayerProfile::Instance();
    const int quality = profile->GetHeaderData().textureQuality;
    // 3 - quality swaps the qualities 1 and 2. The builder has to be loaded while the other
    // quality is set, and the profile gets its old value back before anything is drawn.
    profile->SetTextureQuality(3 - quality);
    const auto other = Vexo2dBuilder::Load("vexo-2d-v3-stuff");
    profile->SetTextureQuality(quality);
    const Picture usual = Draw(Beast(), ""), soft = Draw(Beast(), "", *other);
    double difference = 0;
    for (std::size_t i = 0; i < usual.pixels.size(); ++i)
        difference += std::abs(usual.pixels[i] - soft.pixels[i]);
    // The mean over the values of all pixels, including the plain background. Above 0 proves that
    // other textures were really used, and below 2 that the picture differs just slightly.
    difference /= static_cast<double>(usual.pixels.size());
    EXPECT_GT(difference, 0);
    EXPECT_LT(difference, 2);
}

} // namespace
