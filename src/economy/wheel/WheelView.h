#pragma once

#include "engine/animation/Ease.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/UserWheelData.h"

#include <vector>

class Image;
class WheelSlotView;

/// The lucky wheel itself: what can still be won, in equal parts counter-clockwise from the pointer at its
/// top.
class WheelView : public Component {
public:
    void Setup(const UserWheelData& wheel);
    /// None when it isn't on the wheel.
    WheelSlotView* FindSlot(int index) const;

    /// While nobody knows yet where it stops.
    void SpinForever();
    /// Lets it run out with the slot of this number under the pointer. Ends when the player has seen that.
    Task<> SpinToIndex(int index);
    void SpinForFun(int turns);
    void Stop();

protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// Of one slot, in degrees.
    float GetSliceAngle() const;
    /// Stops it where it is, at an angle from 0 to 360.
    float StopInPlace();
    void Tick(bool isClockwise);

    Ref<Image> selectedFan; ///< marks what was won
    Ref<SceneObject> rotator;
    Ref<SceneObject> pointer;
    std::vector<Ref<SceneObject>> deviders; ///< between the slots
    std::vector<Ref<WheelSlotView>> slots;
    Ease spinEaseToStop = Ease::OutSine;
    float spinDuration = 0.7f; ///< of a full turn
    int spinMoreRound = 5;

    int slotCount = 0;     ///< of the slots that are seen
    float lastDivider = 0; ///< The last devider that the pointer has met.
};
