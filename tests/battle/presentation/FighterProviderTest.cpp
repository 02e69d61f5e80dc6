/*
 * Asks providers for scene objects by path and checks what comes back: names, children, components
 * and the label shown when nothing is found. Tests get their objects through Provide, then read
 * the parts, or construct a fighter and run frames to see which animations play. The second test
 * puts its skeleton into DataHub beforehand, under the keys that the providers look up.
 */
#include "Fighters.h"

#include "app/Installation.h"
#include "battle/presentation/FighterProvider.h"
#include "battle/presentation/SpineAssetProvider.h"
#include "content/DataHub.h"
#include "engine/stage/Collider.h"
#include "engine/stage/WorldText.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesEncoder.h"

namespace {

class FighterProviderTest : public FightersTest {
protected:
    void SetUp() override {
        FightersTest::SetUp();
        // The base class has just cleared the resource folders, so the installation has to be
        // opened after it.
        Installation::Open();
    }

    template <class Provider = FighterProvider>
    static SceneObject* Provide(const std::string& path) {
        SceneObject* object = Provider().Provide(path);
        object->SetParent(nullptr);
        return object;
    }
    static std::string ChildrenOf(const SceneObject* object) {
        std::string names;
        for (const SceneObject* child : object->GetChildren()) names += child->name + " ";
        return names;
    }
};

TEST_F(FighterProviderTest, CreatesCreaturesThatCanFight) {
    Mixer::Init();
    VexoBodyStructure body;
    for (VexoPartStructure& part : body.parts) part.groups[0].value = 2;
    // The middle part of the path, 7, becomes the name of the object; the encoded genes follow it.
    SceneObject* object = Provide("vexo2dgenes/7/" + GenesEncoder::Write(body));
    EXPECT_EQ(object->name, "7");
    EXPECT_EQ(object->tag, "Fighter");
    EXPECT_EQ(ChildrenOf(object), "figure HPBoneFollower LastStandBoneFollower ");
    EXPECT_TRUE(object->GetComponent<FighterEffect>());

    auto* fighter = object->GetComponent<CommonFighterFigure>();
    fighter->ConstructFighter(*SceneObject::Create("slot"), MakeInfo("7", 10));
    Run(0.1);
    EXPECT_EQ(Playing(*fighter), "action/idle/normal");
    EXPECT_GT(object->Find("HPBoneFollower")->GetTransform()->GetPosition().y, 1);
    for (const bool isBack : {false, true}) EXPECT_TRUE(fighter->GetFigure()->GetMoveAnimationInfo(isBack));
    fighter->PerformEvade();
    EXPECT_EQ(Playing(*fighter), "defense/evade");
    // An unknown defense falls back to the normal hit, even while the evade is still playing.
    fighter->GetFigure()->PlayDefenseAnimation("unknown");
    EXPECT_EQ(Playing(*fighter), "defense/hit-by-normal");
}

TEST_F(FighterProviderTest, CreatesFiguresFromTheDataHub) {
    const std::shared_ptr<const SkeletonAsset> asset = MakeAsset(Animation("action/idle", 1));
    // The key has a folder that the path lacks: chimera/slime-s13 is found as
    // chimeras/slime/slime-s13.
    DataHub::Insert("chimeras/slime/slime-s13", asset, false);
    DataHub::Insert("generals/soul", asset, false);
    const SceneObject* chimera = Provide("chimera/slime-s13");
    EXPECT_EQ(ChildrenOf(chimera), "figure HPBoneFollower ");
    EXPECT_EQ(chimera->GetComponent<Collider>()->size, Vec2(1.8f, 3.5f));
    const SceneObject* soul = Provide<SpineAssetProvider>("generals/soul");
    EXPECT_EQ(soul->name, "generals/soul");
    EXPECT_EQ(soul->GetComponentInChildren<SkeletonRenderer>()->asset, asset);
    DataHub::CleanSecondary();
}

TEST_F(FighterProviderTest, ShowsTheNamesOfMissingFigures) {
    const Log::Capture log;
    for (const char* path : {"vexo2dgenes/99/", "chimera/slime-s99", "pet/12"}) {
        const SceneObject* object = Provide(path);
        // The label is the first child. ASSERT_TRUE stops the test if it is null, before GetText
        // would use it.
        const auto* label = object->GetChildren().front()->GetComponent<WorldText>();
        ASSERT_TRUE(label) << path;
        EXPECT_EQ(label->GetText(), object->name);
        EXPECT_TRUE(object->GetComponent<CommonFighterFigure>()) << "the placeholder can fight";
        EXPECT_NE(log.Text().find(object->name), std::string::npos);
    }
    const SceneObject* hat = Provide<SpineAssetProvider>("generals/hat");
    EXPECT_EQ(hat->GetChildren().front()->GetComponent<WorldText>()->GetText(), "generals/hat");
}

} // namespace
