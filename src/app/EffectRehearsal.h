#pragma once

#include "engine/core/Component.h"
#include "engine/stage/SkeletonFigure.h"

/// Plays a skill effect without a battle, to see how it looks: put on an effect that lies below the figure
/// that uses it, as in scenes/Creatures. After each pass it goes on with the next one of `others`.
class EffectRehearsal : public Component {
public:
    /// Whom the effect strikes. The attacker is the figure above.
    Ref<SkeletonFigure> defender;
    /// Layouts of the effects that follow.
    std::vector<std::string> others;

    // What the effect's clip tells:
    void OnAttack(const std::string& animation);
    void OnThrow(float seconds);
    void OnHit(const std::string& animation);
    void OnBack();

protected:
    void OnLateFrame() override;

private:
    Routine GoOn();

    float throwTime = 0;
    float thrown = -1; ///< seconds since then, none before
};
