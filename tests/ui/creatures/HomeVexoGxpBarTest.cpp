/*
 * Feeds records of one creature through the game's store and checks what the bar then shows: the
 * slider's share, the level label and the ascend object. The fixture keeps saved data in a
 * temporary folder of its own. For a case, the test first sets the global cap, then sends the
 * record and runs a frame, and reads the widgets last.
 */
#include "ui/creatures/HomeVexoGxpBar.h"

#include "OnCanvasTest.h"
#include "app/constants/GameConstants.h"
#include "engine/core/Frame.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/DataFolder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "models/creatures/VexoGxpListData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/VexoGxpStateReducer.h"
#include "ui/framework/UIHelper.h"

#include <filesystem>

namespace {

class HomeVexoGxpBarTest : public OnCanvasTest {
protected:
    void SetUp() override {
        DataFolder::Use(folder);
        OnCanvasTest::SetUp();
    }
    void TearDown() override {
        OnCanvasTest::TearDown();
        // The base class tears down while the folder is still in use. Then the folder is released,
        // and deleted last.
        DataFolder::Use("");
        std::filesystem::remove_all(folder);
        // The cap is global and the test overwrites it, so later tests need it put back.
        GameConstants::MaxGxpCap = 12'500;
    }

    static void Bring(const VexoGxpData& gxp) {
        VexoGxpListData data;
        data.entries[gxp.vexoId] = gxp;
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(VexoGxpStateReducer::Name(), JsonRecord::ToText(data)));
        Frame::Run(0.02);
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("gxp" + std::to_string(getpid()));
};

TEST_F(HomeVexoGxpBarTest, FollowsTheStore) {
    auto* bar = UIHelper::New<HomeVexoGxpBar>("Components/HomeVexoGxpBar", canvas);
    const auto* slider = bar->GetComponentInChildren<Slider>();
    const SceneObject* level = bar->GetObject()->Find("lv");
    const SceneObject* ascend = bar->GetObject()->Find("ascend");
    bar->Setup("7");
    Frame::Run(0.02);
    EXPECT_EQ(level->GetComponent<Label>()->GetText(), "");

    struct Case {
        int level, toLevelUp, gameCap, cap, most;
        float share;
        bool ascends;
    };
    // The first share is (12,500 - 10,000) / 12,500 = 0.2, the fourth (20,000 - 10,000) / 20,000 =
    // 0.5. The third bar is full though 10,000 / 12,500 is 0.8, as its `cap` is just 5,000. A
    // `cap` of 0 gives an empty bar. Ascending takes level 9 or 19 here, with nothing left to gain
    // for the next level.
    const Case cases[] = {
        {9, 0, 10'000, 50'000, 12'500, 0.2f, true}, {9, 30, 12'500, 5'000, 12'500, 0, false},
        {10, 0, 2'500, 5'000, 12'500, 1, false},    {19, 0, 10'000, 50'000, 20'000, 0.5f, true},
        {1, 100, 12'500, 0, 12'500, 0, false},      {1, 100, 0, 0, 12'500, 0, false},
    };
    for (const Case& one : cases) {
        GameConstants::MaxGxpCap = one.most;
        Bring({.vexoId = 7,
               .level = one.level,
               .xpToLevelUp = one.toLevelUp,
               .remainXpVexoGameCap = one.gameCap,
               .remainXpVexoCap = one.cap});
        EXPECT_FLOAT_EQ(slider->GetValue(), one.share) << one.gameCap << " " << one.cap;
        EXPECT_EQ(level->GetComponent<Label>()->GetText(), std::to_string(one.level));
        EXPECT_EQ(ascend->IsActive(), one.ascends) << one.level;
    }
}

} // namespace
