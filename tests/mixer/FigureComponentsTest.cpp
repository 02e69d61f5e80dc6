/*
 * Builds mech creatures from the installed content and checks the components that play idle
 * movements, show ids and carry accessories. Make returns an initialized figure, and a test then
 * adds a component to the figure's own object, or through Dress to a child object. Frames have to
 * run between a change and the check, because the components react to it there. SetUp switches to
 * test time and opens the installation before it starts the mixer, and TearDown gives the device
 * clock back last.
 */
#include "PureCreature.h"
#include "app/Installation.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/ui/SkeletonGraphic.h"
#include "mixer/AccessoryController.h"
#include "mixer/AutoBlendAnimController.h"
#include "mixer/Mixer.h"
#include "mixer/MysticIdController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

/// Tests the components that are added to figures of creatures.
class FigureComponentsTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Installation::Open();
        Mixer::Init();
    }
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    /// Creates a mystic creature with a propeller.
    template <class Figure>
    static Figure* Make() {
        // The number matters: mech tail 8 is the part with the slot tail-turning and the animation
        // action/mix/3-animation, which the idle test expects on track 4.
        VexoBodyStructure body = PureCreature(CharacterClass::mech, 8);
        // Skin 1 on a single part is enough to make the whole body mystic.
        body.parts[0].skin = 1;
        auto* figure = SceneObject::CreateRect("creature")->AddComponent<Figure>();
        figure->asset = Mixer::Builder()->BuildSpineFromGene("42", body, {}, 0.002f).skeletonDataAsset;
        figure->animation = "action/idle/normal";
        figure->Initialize();
        return figure;
    }
    // A track on which nothing plays has a null entry and gives an empty name, so tests can
    // compare both cases as text.
    static std::string Playing(SkeletonFigure* figure, int track) {
        const TrackEntry* entry = figure->GetState().GetCurrent(track);
        return entry ? entry->animation->name : "";
    }
    // The accessories hang below the figure's object and use the scale 0.002 with which Make built
    // it. Names are equipped in the given order, which matters when two of them claim the same
    // place.
    static AccessoryController* Dress(const Component* figure, std::initializer_list<const char*> names) {
        auto* controller =
            SceneObject::CreateRect("accessory", figure->GetObject())->AddComponent<AccessoryController>();
        controller->Init(0.002f);
        for (const char* name : names) controller->Equip(name);
        Frame::Run(0.1);
        return controller;
    }
    static std::vector<std::string> Children(const Component* controller) {
        std::vector<std::string> names;
        for (const SceneObject* child : controller->GetObject()->GetChildren()) names.push_back(child->name);
        return names;
    }
};

TEST_F(FigureComponentsTest, IdleMovementsEndWhenACreatureActs) {
    auto* figure = Make<SkeletonRenderer>();
    figure->GetObject()->AddComponent<AutoBlendAnimController>();
    Frame::Run(0.1);
    EXPECT_EQ(Playing(figure, 1), "action/mix/normal-0-animation");
    EXPECT_EQ(Playing(figure, 4), "action/mix/3-animation");
    // Track 0 decides: once it plays something other than the idle animation, track 1 must fall
    // empty, and it must start again when track 0 returns to idle.
    figure->GetState().Play(0, "action/victory", false);
    Frame::Run(0.1);
    EXPECT_EQ(Playing(figure, 1), "");
    EXPECT_EQ(Playing(figure, 4), "action/mix/3-animation") << "the propeller never rests";
    figure->GetState().Play(0, "action/idle/normal", true);
    Frame::Run(0.1);
    EXPECT_EQ(Playing(figure, 1), "action/mix/normal-0-animation");
}

TEST_F(FigureComponentsTest, IdsAreReadableFromBothSides) {
    auto* figure = Make<SkeletonRenderer>();
    figure->GetObject()->AddComponent<MysticIdController>()->Init("mech", Vexo2dBuilder::PadId("42"));
    const auto shown = [&] {
        Frame::Run(0.1);
        const SkeletonData& data = *figure->asset->data;
        std::string names;
        for (const char letter : {'a', 'b', 'c', 'd', 'e', 'f'}) {
            const int slot = data.FindSlot(std::string("body-id-") + letter);
            const int attachment = figure->GetSkeleton().GetOwnPose().slots[slot].attachment;
            names += attachment < 0 ? "- " : data.slots[slot].attachments[attachment] + " ";
        }
        return names;
    };
    EXPECT_EQ(shown(), "- - body-id-02-mech body-id-04-mech - - ");
    // The id 42 fills the middle slots, with 2 in slot c and 4 in slot d. Mirroring the figure
    // would turn the number around, so the digits change places and use their flipx pictures.
    figure->GetTransform()->SetLocalScale({-1, 1});
    EXPECT_EQ(shown(), "- - body-id-04-mech-flipx body-id-02-mech-flipx - - ");
}

TEST_F(FigureComponentsTest, AccessoriesFollowTheCreatureInTheWorld) {
    auto* figure = Make<SkeletonRenderer>();
    figure->SetSortingOrder(10);
    const AccessoryController* worn = Dress(figure, {"Cheek1", "ground2", "neck1", "neck2"});
    EXPECT_THAT(Children(worn), ElementsAre("Ground-ground2", "Neck-neck2"))
        << "paths are case-sensitive, and a new accessory replaces the one in its place";
    // The accessory's renderer stays 5 above its figure: 10 gives 15 here, and 20 gives 25 below.
    EXPECT_EQ(worn->GetComponentInChildren<SkeletonRenderer>()->GetSortingOrder(), 15);
    const auto* neck = worn->GetObject()->GetChildren()[1]->GetTransform();
    const float height = neck->GetPosition().y;
    EXPECT_GT(height, 0.2f);
    figure->GetTransform()->SetLocalPosition({0, 3});
    figure->SetSortingOrder(20);
    // A frame of no length must be enough to follow the figure, so the accessory may not need time
    // to catch up.
    Frame::Run(0);
    EXPECT_NEAR(neck->GetPosition().y, height + 3, 0.1f);
    EXPECT_EQ(worn->GetComponentInChildren<SkeletonRenderer>()->GetSortingOrder(), 25);
}

TEST_F(FigureComponentsTest, AccessoriesAreSortedOnACanvas) {
    // ground1 is equipped first but must come last among the children, so their order does not
    // depend on the order of equipping. The last five names leave no child.
    const AccessoryController* worn = Dress(Make<SkeletonGraphic>(), {"ground1", "cheek1", "neck1", "hat1",
                                                                      "1air", "air", "air9", "air1/../air2"});
    EXPECT_THAT(Children(worn), ElementsAre("Cheek-cheek1", "Neck-neck1", "Ground-ground1"));
    // An accessory that took pointer events could catch presses meant for what lies behind it.
    EXPECT_FALSE(worn->GetComponentInChildren<SkeletonGraphic>()->isPointerTarget);
}

} // namespace
