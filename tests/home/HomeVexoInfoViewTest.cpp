/*
 * Fills an information panel by id and checks what it then shows, sends and clears. The fixture
 * starts the home scene before the panel exists, and Open passes the id to the panel until a
 * creature is there, so the tests can read its values right away.
 */
#include "home/HomeVexoInfoView.h"

#include "HomeTest.h"
#include "app/HomeEvents.h"
#include "engine/ui/Button.h"
#include "ui/framework/UIHelper.h"

namespace {

class HomeVexoInfoViewTest : public HomeTest {
protected:
    HomeVexoInfoViewTest() {
        Scenes::Add(SceneNames::Home, [] {}); // HomeEvents only work in this scene
        Scenes::Start(SceneNames::Home);
    }

    /// Shows the creature, and waits until its genes are loaded.
    HomeVexoInfoView& Open(const char* id) {
        HomeTest::Open();
        auto* panel =
            UIHelper::New<HomeVexoInfoView>("Components/HomeVexoInfo", UIManager::Instance()->GetObject());
        EXPECT_TRUE(RunUntil([&] {
            // Asks anew on each try, because GetVexo stays empty until the genes have arrived.
            panel->SetInfo(id);
            return panel->GetVexo().has_value();
        }));
        return *panel;
    }
};

TEST_F(HomeVexoInfoViewTest, ShowsACreatureAndArrowsToItsNeighbours) {
    HomeVexoInfoView& panel = Open("102");
    EXPECT_EQ(TextOf("idText"), "#102");
    EXPECT_EQ(TextOf("hpText"), std::to_string(panel.GetVexo()->hp));

    int steps = 0;
    HomeEvents::AddListener(HomeEventId::OnMyVexosSwitchVexo, &panel,
                            [&](const Any& step) { steps += step.Get<int>(); });
    // With -1 for left and +1 for right, the steps add up to -1 - 1 + 1 = -1.
    for (const char* arrow : {"btnArrowLeft", "btnArrowLeft", "btnArrowRight"})
        Find(arrow)->GetComponent<Button>()->Click();
    EXPECT_EQ(steps, -1);

    panel.SetInfo("a stranger");
    EXPECT_EQ(TextOf("idText"), "");
    EXPECT_FALSE(panel.GetVexo());
}

} // namespace
