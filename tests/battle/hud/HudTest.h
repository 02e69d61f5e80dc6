/*
 * Sets a test clock, a fixed seed and a fixed screen size before it starts the scene, so that
 * timing, random choices and positions repeat in each run. The scene's callback creates the
 * canvas.
 */
#pragma once

#include "../../store/AnsweredStoreTest.h"

#include "Hands.h"
#include "app/Installation.h"
#include "battle/flow/BattleEventBus.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"

/// A battle scene with only a canvas, for tests of single parts of the HUD.
class HudTest : public AnsweredStoreTest, protected Hands {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Random::Seed(1);
        Stage::SetSize({1920, 1080});
        Installation::Open();
        Scenes::Add(SceneNames::CardBattle, [this] {
            canvas = SceneObject::CreateRect("Canvas");
            canvas->AddComponent<Canvas>();
        });
        Scenes::Start(SceneNames::CardBattle);
        Run(0.02);
    }
    static void Run(double seconds) {
        // The margin absorbs rounding errors: 0.1 seconds are five frames of 0.02, not six.
        for (double time = 0; time < seconds - 0.001; time += 0.02) Frame::Run(0.02);
    }

    SceneObject* canvas = nullptr;
};
