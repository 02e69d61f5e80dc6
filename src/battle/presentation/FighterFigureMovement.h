#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class BaseFigureController;
struct MoveAnimationInfo;

/// Carries a fighter over the battlefield in step with its walking animations: to a target, and back to the
/// slot where it stands. A new way takes the place of the one before, whose callback is dropped.
class FighterFigureMovement : public Component {
public:
    Ref<SceneObject> slot;

    /// Calls back at once when it is as good as there; it then stays where it is.
    void MoveToTarget(Vec2 target, Callback<> onArrived);
    /// Without a slot it stays, and never calls back. Who can't walk any more floats.
    void MoveBackToSlot(bool walks, Callback<> onArrived);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// None when the figure can't walk.
    const MoveAnimationInfo* PlayWalk(bool isBack) const;
    void StartMoving(const MoveAnimationInfo* walk, Vec2 target, Callback<> onArrived);

    Ref<BaseFigureController> figure;
    Vec2 from;
    Vec2 to;
    float delay = 0; ///< while it crouches for the leap
    float duration = 0;
    float time = 0;
    bool isMoving = false;
    bool isWalking = false;
    Callback<> onReachedTarget;
};
