#pragma once

#include "battle/presentation/effects/VfxEffect.h"

/// Shows on a fighter that a status came, acts or goes: "BuffEffects/poison_apply". FighterEffect plays it by
/// its id. What its layout has in "overhead @scaleX" hangs over the fighter's health.
class BuffEffect : public VfxEffect {
public:
    static constexpr const char* Folder = "BuffEffects/";
    static float GetScale() { return VfxConstants::BuffScale; }
    static inline Loader asyncLoader;
    /// Whether a fighter may show one several times at once. Each then sleeps when it is over, and a looping
    /// one begins again.
    static inline bool multipleEffect = false;

    bool looping = false;

    /// None when there is no such effect.
    static BuffEffect* PlayBuff(SceneObject& fighter, const std::string& id);
    static void HideBuff(SceneObject& fighter, const std::string& id);

    void Play();

    Event<BuffEffect&> onStart;
    Event<BuffEffect&> onEnd;

private:
    void OnClipEnded();
};
