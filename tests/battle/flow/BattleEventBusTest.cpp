/*
 * Checks that battle events only reach listeners added in the battle scene that is running now.
 * Health bars append each value they hear to one story, while the test changes scenes and
 * dispatches the numbers 1 to 4.
 */
#include "battle/flow/BattleEventBus.h"

#include "battle/flow/BattleEventInfo.h"
#include "config/SceneNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

namespace {

struct HpBar : Object {
    explicit HpBar(std::string& story)
        : story(story) {
        BattleEventBus::AddListener(BattleEventId::OnSetVexoHP, this, &HpBar::OnHp);
    }
    void OnHp(const FighterHpInfo& info) { story += std::to_string(info.hp) + " "; }
    std::string& story;
};

TEST(BattleEventBus, OnlyCallsListenersOfTheSameBattle) {
    for (const char* scene : {"Lobby", SceneNames::CardBattle}) Scenes::Add(scene, [] {});
    std::string story;
    const auto dispatch = [](int hp) {
        BattleEventBus::Dispatch(BattleEventId::OnSetVexoHP, FighterHpInfo{.vexoId = "101", .hp = hp});
        Frame::Run(0.02);
    };
    Scenes::Start("Lobby");
    // Added outside of a battle, so it hears nothing, not even events dispatched in the same
    // scene.
    const HpBar early(story);
    dispatch(1);

    Scenes::Load(SceneNames::CardBattle);
    // The new scene needs a frame to open, and listeners added before that would belong to the old
    // one.
    Frame::Run(0.02);
    const HpBar first(story);
    {
        const HpBar second(story);
        dispatch(2);
    }
    dispatch(3);
    BattleEventBus::Dispatch(BattleEventId::OnAbortBattle); // has no listeners

    // Loading the same scene again starts a new battle. The first bar is still alive but must not
    // hear the 4.
    Scenes::Load(SceneNames::CardBattle);
    Frame::Run(0.02);
    dispatch(4);
    // The 2 was heard by both bars, the 3 only by the one that was left.
    EXPECT_EQ(story, "2 2 3 ");
    Frame::Shutdown();
}

} // namespace
