#pragma once

#include "engine/core/Math.h"
#include "engine/ui/Selectable.h"

/// Makes the widget on its object shrink while it is pressed, and then spring back.
class PressEffect : public Component {
public:
    /// How much it shrinks, as a share of its size.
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
    /// How much it has shrunk now, as a share of its size.
    float shrunkBy = 0;
    Vec2 normalScale = {1, 1};
    Vec2 ownPivot;
};
