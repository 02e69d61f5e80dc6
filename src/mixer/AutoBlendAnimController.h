#pragma once

#include "engine/core/Component.h"

class SkeletonFigure;
class TrackEntry;

/// Lays what always moves on a creature, such as a propeller, over whatever else the figure on its object
/// does, and small movements of its own while it only stands there.
class AutoBlendAnimController : public Component {
protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OnStart(TrackEntry& entry);

    Ref<SkeletonFigure> figure;
};
