#pragma once

#include "battle/presentation/effects/VfxEffect.h"

/// Shows on a fighter that a buff or another status begins, acts or ends, such as "BuffEffects/poison_apply".
/// FighterEffect plays it by its id. The layout's object "overhead @scaleX" is placed above the HP bar.
class BuffEffect : public VfxEffect {
public:
    static constexpr const char* Folder = "BuffEffects/";
    static float GetScale() { return VfxConstants::BuffScale; }
    static inline Loader asyncLoader;
    /// Whether a fighter can show the same effect several times at once. If so, effects are deactivated when
    /// they end, or restart if they are looping.
    static inline bool multipleEffect = false;

    bool looping = false;

    /// Returns null if there's no such effect.
    static BuffEffect* PlayBuff(SceneObject& fighter, const std::string& id);
    static void HideBuff(SceneObject& fighter, const std::string& id);

    void Play();

    Event<BuffEffect&> onStart;
    Event<BuffEffect&> onEnd;

private:
    void OnClipEnded();
};
