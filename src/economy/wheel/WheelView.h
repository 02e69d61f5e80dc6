#pragma once

#include "engine/animation/Ease.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/UserWheelData.h"

#include <vector>

class Image;
class WheelSlotView;

/// The disc of the lucky wheel. The unclaimed prizes have equal sectors, counter-clockwise from the pointer
/// at the top.
class WheelView : public Component {
public:
    void Setup(const UserWheelData& wheel);
    /// Returns null if the slot isn't on the wheel.
    WheelSlotView* FindSlot(int index) const;

    /// Spins until SpinToIndex or Stop is called.
    void SpinForever();
    /// Slows down until the slot with this index is under the pointer, and highlights it.
    Task<> SpinToIndex(int index);
    void SpinForFun(int turns);
    void Stop();

protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// The angle of one sector, in degrees.
    float GetSliceAngle() const;
    /// Stops the wheel without resetting its rotation. Returns its angle, from 0 to 360.
    float StopInPlace();
    void Tick(bool isClockwise);

    Ref<Image> selectedFan; ///< highlights the prize
    Ref<SceneObject> rotator;
    Ref<SceneObject> pointer;
    std::vector<Ref<SceneObject>> deviders; ///< the lines between the slots
    std::vector<Ref<WheelSlotView>> slots;
    Ease spinEaseToStop = Ease::OutSine;
    float spinDuration = 0.7f; ///< seconds per turn
    int spinMoreRound = 5;

    int slotCount = 0;     ///< number of prizes on the wheel
    float lastDivider = 0; ///< number of the divider that last passed the pointer
};
