#pragma once

#include "engine/core/Math.h"
#include "engine/ui/Selectable.h"

/// Lets the widget on its object give way under the finger and spring back.
class PressEffect : public Component {
public:
    /// By which share it gets smaller.
    float depth = 0.04f;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    void OnStateChanged(Selectable::State state);
    void StartMoving();
    Routine Move(float to);
    void Shrink(float share);
    void FinishMoving();

    RoutineHandle running;
    bool wasPressed = false;
    bool isMoving = false;
    /// How much smaller it is now than at rest.
    float shrunkBy = 0;
    Vec2 normalScale = {1, 1};
    Vec2 ownPivot;
};
