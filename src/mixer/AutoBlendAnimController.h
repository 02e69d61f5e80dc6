#pragma once

#include "engine/core/Component.h"

class SkeletonFigure;
class TrackEntry;

/// Plays animations on top of the main one of the figure on its object: some all the time, such as that of a
/// propeller, and small ones only while the creature is idle.
class AutoBlendAnimController : public Component {
protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OnStart(TrackEntry& entry);

    Ref<SkeletonFigure> figure;
};
