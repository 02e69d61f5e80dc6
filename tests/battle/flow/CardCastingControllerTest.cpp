/*
 * Plays one turn through CardCastingController with hand-sent animation triggers and checks at
 * which trigger each hit point value is announced. The listener and the trigger helper append to
 * the same string, so it records the order of triggers and updates. The turn must be set up and
 * stepped before the first trigger is sent.
 */
#include "battle/flow/CardCastingController.h"

#include "app/audio/SilentAudioService.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "models/battle/BattleWords.h"

#include <gtest/gtest.h>

namespace {

TEST(CardCastingController, ShowsCounterDamageWhenTheDefenderStrikes) {
    Clock::UseTestTime();
    Locator<IAudioService>::Set(std::shared_ptr<IAudioService>(std::make_shared<SilentAudioService>()));
    Scenes::Add(SceneNames::CardBattle, [] {});
    Scenes::Start(SceneNames::CardBattle);
    {
        CardCastingController controller;
        Object listener;
        std::string story;
        BattleEventBus::AddListener(BattleEventId::OnSetVexoHP, &listener, [&](const FighterHpInfo& info) {
            story += std::to_string(info.hp) + " ";
        });
        const auto turn = std::make_shared<TurnResult>();
        turn->resultTurn = std::make_shared<TurnData>();
        turn->uniqueId = 5;
        turn->attackerId = "1";
        turn->defenderId = "2";
        turn->isAbilityUsing = true;
        turn->AddStatsChangeTrigger(TurnPhase::Attacking, "2", TurnResult::StatsChangeTrigger::Hp, 300);
        // The counter leaves the attacker, fighter 1, with 0 hit points; this change is filed
        // under Countering, not Attacking.
        turn->AddStatsChangeTrigger(TurnPhase::Countering, "1", TurnResult::StatsChangeTrigger::Hp, 0);
        controller.Setup(std::make_shared<TurnList>(TurnList{turn}), {});
        controller.Step();

        const auto trigger = [&](const char* phase, const char* acting) {
            // The phase is written before the dispatch, so a value announced during the dispatch
            // lands behind the phase that caused it.
            story += std::string(phase) + " ";
            BattleEventBus::Dispatch(
                BattleEventId::OnAnimationTrigger,
                AnimationTriggerInfo{.uniqueTurnId = 5, .vexoId = acting, .hitIndex = 0, .phase = phase});
        };
        trigger(TurnPhase::Attacking, "1");
        trigger(TurnPhase::PostDamaging, "2");
        trigger(TurnPhase::Countering, "2");
        trigger(TurnPhase::Attacking, "2");
        // The 0 has to wait for the defender's own attacking trigger; the countering trigger
        // before it announces nothing.
        EXPECT_EQ(story, "attacking 300 post_damaging countering attacking 0 ");
    }
    Frame::Shutdown();
    Locator<IAudioService>::Set(nullptr);
    Clock::UseDeviceTime();
}

} // namespace
