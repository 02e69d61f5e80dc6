#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/motion/TransitionData.h"

#include <vector>

/// How an object comes and goes. Layouts write the transitions down, or a screen sets them:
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

    // Each calls back when all its transitions are over; at once when there are none. What was still running
    // jumps to its end, and its own callback is dropped.
    void TransitionIn(Callback<> completed = {}) { Play(fadeInTransitions, std::move(completed)); }
    void TransitionOut(Callback<> completed = {}) { Play(fadeOutTransitions, std::move(completed)); }

    /// As if it had come long ago.
    void ForceIn();
    /// Jumps to the end of what is running. Nobody is called back.
    void ClearAllEffect();

private:
    void Play(const std::vector<TransitionData>& transitions, Callback<> completed);
    void Complete();

    Tween playing;
    Callback<> onceComplete;
};
