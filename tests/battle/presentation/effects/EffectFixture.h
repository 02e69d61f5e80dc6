#pragma once

#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/BuffEffect.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "battle/presentation/effects/SoundFx.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"

#include <gtest/gtest.h>

/// Two fighters, one on each side, with the settings of a battle. Each test adds its own effects.
class EffectFixture : public testing::Test {
protected:
    EffectFixture() {
        Clock::UseTestTime();
        VfxConstants::SkillScale = 1;
        VfxConstants::BuffScale = 1;
        SkillEffect::multipleEffect = true;
        BuffEffect::multipleEffect = true;
        SkillSoundFx::Instance();
        BuffSoundFx::Instance();
        left = AddFighter({-3, 0}, -1);
        right = AddFighter({3, 0}, 1);
    }
    ~EffectFixture() override {
        Frame::Shutdown();
        VfxConstants::SkillScale = 54;
        VfxConstants::BuffScale = 54;
        SkillEffect::multipleEffect = false;
        BuffEffect::multipleEffect = false;
        SkillEffect::asyncLoader = nullptr;
        BuffEffect::asyncLoader = nullptr;
        Clock::UseDeviceTime();
    }

    static FighterEffect* AddFighter(Vec2 place, float side) {
        SceneObject* fighter = SceneObject::Create("fighter");
        fighter->GetTransform()->SetLocalPosition(place);
        fighter->GetTransform()->SetLocalScale({side, 1});
        return fighter->AddComponent<FighterEffect>();
    }

    /// Adds an effect to a fighter, as if it had been played before.
    template <class T>
    static T* AddEffect(const FighterEffect& fighter, const std::string& id, const std::string& clip) {
        SceneObject* object = SceneObject::Create(id, fighter.GetObject());
        object->SetActive(false);
        T* effect = object->AddComponent<T>();
        if (!clip.empty()) effect->clip = Clip::Read(clip, id);
        return effect;
    }

    /// Runs frames for this many hundredths of a second.
    static void Wait(int hundredths) {
        for (int i = 0; i < hundredths; ++i) Frame::Run(0.01);
    }

    FighterEffect* left = nullptr;
    FighterEffect* right = nullptr;
};
