/*
 * Checks which address a figure component requests for an id, genes or a chimera's name, and what
 * becomes of the object it gets back. Publish() puts a factory with one provider into the global
 * locator: either a recorder, to see the bare requests, or the real provider, to see a skeleton.
 * The factory has to be published before the figure gets its data. The last test needs neither, as
 * it only classifies ids.
 */
#include "ui/figures/DynamicVexoFigure.h"

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/SkeletonGraphic.h"
#include "mixer/Mixer.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/GenesEncoder.h"
#include "ui/figures/FighterUIProvider.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

/// Records the requested paths, and returns an object only for those of creatures.
class Listener : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "fighterui"; }
    SceneObject* Provide(const std::string& path) const override {
        asked.push_back(path);
        // Chimeras get null, so the test can tell whether the figure drops its old child even when
        // nothing replaces it.
        return path.starts_with("vexo2d") ? SceneObject::CreateDetached("figure", true) : nullptr;
    }
    // Static because the factory owns the provider, which is created inside Publish(), so a test
    // has no pointer to it.
    static inline std::vector<std::string> asked;
};

class DynamicVexoFigureTest : public testing::Test {
protected:
    template <class Provider>
    static void Publish() {
        const auto factory = std::make_shared<BattleObjectFactory>();
        factory->AddProvider(std::make_unique<Provider>());
        Locator<BattleObjectFactory>::Set(factory);
    }
    void TearDown() override {
        // The locator outlives the test, so the factory is taken out again for the next one.
        Locator<BattleObjectFactory>::Set(nullptr);
        Frame::Shutdown();
    }

    // GoogleTest builds a new fixture for each test, so this runs anew each time, before the test
    // publishes its factory.
    DynamicVexoFigure* figure = SceneObject::CreateRect("place")->AddComponent<DynamicVexoFigure>();
};

TEST_F(DynamicVexoFigureTest, RequestsFightersByAddress) {
    Publish<Listener>();
    figure->SetData("1234");
    figure->SetData("1234", "Beast-horn-04");
    // This number is in the range of chimeras, so the request becomes "chimera/slime-s2" and the
    // skin is dropped.
    figure->SetData("1073741840", "beast-horn-04");
    figure->SetDataCustom("7", "0xAB");
    figure->SetChimeraData("slime-s3");
    // Skins and genes arrive in lower case, and a missing skin leaves the slash at the end.
    EXPECT_THAT(Listener::asked, ElementsAre("vexo2d/1234/", "vexo2d/1234/beast-horn-04", "chimera/slime-s2",
                                             "vexo2dgenes/7/0xab", "chimera/slime-s3"));
    EXPECT_TRUE(figure->GetObject()->GetChildren().empty()) << "the previous figure is destroyed";
    // The scheme is compared with its case, so "FighterUI" finds no provider. Neither does a path
    // without a scheme.
    EXPECT_FALSE(Locator<BattleObjectFactory>::Instance()->Create("FighterUI://vexo2d/1"));
    EXPECT_FALSE(Locator<BattleObjectFactory>::Instance()->Create("vexo2d/1"));
}

TEST_F(DynamicVexoFigureTest, ShowsACreatureUntilItIsDeactivated) {
    Installation::Open();
    Mixer::Init();
    Publish<FighterUIProvider>();
    VexoBodyStructure body;
    for (VexoPartStructure& part : body.parts) part.groups[0].value = 2;
    figure->SetDataCustom("7", GenesEncoder::Write(body));
    ASSERT_TRUE(figure->GetSkeleton());
    EXPECT_EQ(figure->GetObject()->GetChildren()[0]->name, "ui_7");
    EXPECT_EQ(figure->GetSkeleton()->GetState().GetCurrent(0)->animation->name, "action/idle/normal");
    // Deactivating does more than hide: the child object is gone, and with it the skeleton.
    figure->GetObject()->SetActive(false);
    EXPECT_FALSE(figure->GetSkeleton());
    EXPECT_TRUE(figure->GetObject()->GetChildren().empty());

    // The object is still inactive here. It gets its child "ui_8" nonetheless, but no skeleton.
    figure->SetDataCustom("8", "");
    EXPECT_FALSE(figure->GetSkeleton());
    EXPECT_EQ(figure->GetObject()->GetChildren()[0]->name, "ui_8");
}

TEST_F(DynamicVexoFigureTest, IsClickableIfItsObjectIsAButton) {
    EXPECT_FALSE(figure->IsInteractable());
    SceneObject* place = SceneObject::CreateRect("place");
    auto* button = place->AddComponent<Button>();
    // The figure finds the button on its own object, which is why the button is added first.
    auto* clickable = place->AddComponent<DynamicVexoFigure>();
    int clicks = 0;
    clickable->onClick.Add([&] { ++clicks; });
    button->Click();
    clickable->SetInteractable(false);
    // This click must not be counted, as the figure has just been made non-interactable.
    button->Click();
    EXPECT_FALSE(clickable->IsInteractable());
    EXPECT_EQ(clicks, 1);
}

TEST(FighterIdUtilTest, RecognisesChimerasByTheirIds) {
    // Numeric ids are chimeras from 1073741824 (2 to the power of 30) on; one less is a normal
    // creature, and so are text such as "12a" and the 11-digit number. A name such as "slime-s3"
    // counts as a chimera too, but the name lookup takes numbers and yields "unknown" for it.
    const struct {
        const char* id;
        bool isChimera;
        const char* name;
    } cases[] = {{"", false, "vexo-1"},
                 {"42", false, "vexo-1"},
                 {"1073741823", false, "vexo-1"},
                 {"12a", false, "vexo-1"},
                 {"99999999999", false, "vexo-1"},
                 {"1073741824", true, "slime-s1"},
                 {"1073741840", true, "slime-s2"},
                 {"slime-s3", true, "unknown"}};
    for (const auto& [id, isChimera, name] : cases) {
        EXPECT_EQ(FighterIdUtil::IsNonPlayerId(id), isChimera) << id;
        EXPECT_EQ(FighterIdUtil::GetChimeraName(id), name) << id;
    }
}

} // namespace
