#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/motion/TransitionData.h"

#include <vector>

/// Animates how an object appears and disappears. The transitions are set in the layout or by a screen:
///
///     <image id="card" type="CommonUIEffect">
///       <set field="fadeInTransitions">
///         <item transition-type="Alpha" begin-float="0" duration="0.2"/>
///         <item transition-type="Move" begin-vector2="0,-80" duration="0.3"/>
///       </set>
///     </image>
class CommonUIEffect : public Component {
public:
    std::vector<TransitionData> fadeInTransitions;
    std::vector<TransitionData> fadeOutTransitions;

    // Both call `completed` when all their transitions have ended, or at once if there are none. Transitions
    // that are still running jump to their end first, and their callback is dropped.
    void TransitionIn(Callback<> completed = {}) { Play(fadeInTransitions, std::move(completed)); }
    void TransitionOut(Callback<> completed = {}) { Play(fadeOutTransitions, std::move(completed)); }

    /// Shows the object as it is after TransitionIn.
    void ForceIn();
    /// Jumps to the end of the running transitions without calling their callback.
    void ClearAllEffect();

private:
    void Play(const std::vector<TransitionData>& transitions, Callback<> completed);
    void Complete();

    Tween playing;
    Callback<> onceComplete;
};
