#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class BaseFigureController;
struct MoveAnimationInfo;

/// Moves a fighter over the battlefield in step with its walking animations: to a target, and back to its
/// slot. A new movement replaces the current one, whose callback is dropped.
class FighterFigureMovement : public Component {
public:
    Ref<SceneObject> slot;

    /// If the fighter is already close enough, it stays there, and `onArrived` is called immediately.
    void MoveToTarget(Vec2 target, Callback<> onArrived);
    /// Does nothing if there's no slot. If `walks` is false, the fighter floats back without an animation.
    void MoveBackToSlot(bool walks, Callback<> onArrived);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Starts the walking animation and returns it, or null if the figure has none.
    const MoveAnimationInfo* PlayWalk(bool isBack) const;
    void StartMoving(const MoveAnimationInfo* walk, Vec2 target, Callback<> onArrived);

    Ref<BaseFigureController> figure;
    Vec2 from;
    Vec2 to;
    float delay = 0; ///< seconds until the fighter leaves its place
    float duration = 0;
    float time = 0;
    bool isMoving = false;
    bool isWalking = false;
    Callback<> onReachedTarget;
};
