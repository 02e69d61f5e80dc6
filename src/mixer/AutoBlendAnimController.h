#pragma once

#include "engine/core/Component.h"

class SkeletonFigure;
class TrackEntry;

/// Adds movements to whatever the figure on its object is doing: some that never stop, such as that of a
/// propeller, and small ones while the creature is only standing.
class AutoBlendAnimController : public Component {
protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OnStart(TrackEntry& entry);

    Ref<SkeletonFigure> figure;
};
