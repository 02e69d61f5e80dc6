/*
 * Lays out the unclaimed prizes as equal sectors and turns them with one tween at a time, since
 * each spin method stops the previous one first. Angles grow anticlockwise: the wheel turns
 * clockwise towards negative angles, and a slot at 90 degrees is at the top when the rotator is at
 * -90. OnFrame derives the ticks from the current rotation alone, so they fit whichever tween is
 * running.
 */
#include "economy/wheel/WheelView.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "config/SoundNames.h"
#include "economy/wheel/WheelSlotView.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/motion/Hop.h"

#include <algorithm>
#include <cmath>

REFLECT(WheelView, Component) {
    FIELDS(selectedFan, rotator, pointer, deviders, slots, spinEaseToStop, spinDuration, spinMoreRound);
}

/// Makes the image a sector of this angle, centred at the top.
static void SetFanAngle(Image& fan, float degrees) {
    fan.SetFill({.method = SpriteMesh::FillMethod::Radial360,
                 .origin = SpriteMesh::FillOrigin::Top,
                 .clockwise = false,
                 .amount = degrees / 360});
    // The fill starts at the top and grows anticlockwise, so half the angle is turned back: 90
    // degrees reach from 0 to 90 at first, and then from -45 to 45.
    fan.GetTransform()->SetLocalRotation(-degrees / 2);
}

float WheelView::GetSliceAngle() const {
    // The minimum of 1 prevents a division by zero when all prizes are claimed.
    return 360.0f / static_cast<float>(std::max(slotCount, 1));
}

void WheelView::Setup(const UserWheelData& wheel) {
    const std::vector<WheelSlotData> unclaimed = wheel.GetUnclaimedSlots();
    slotCount = static_cast<int>(unclaimed.size());
    selectedFan->GetObject()->SetActive(false);
    UIHelper::ResizeListEntries(slots, slotCount);
    // A single prize fills the whole circle and needs no divider.
    UIHelper::ResizeListEntries(deviders, slotCount > 1 ? slotCount : 0);
    const float slice = GetSliceAngle();
    float angle = 0;
    for (std::size_t i = 0; i < unclaimed.size(); ++i) {
        slots[i]->Setup(unclaimed[i]);
        slots[i]->GetTransform()->SetLocalRotation(angle);
        SetFanAngle(*slots[i]->fan, slice);
        // With four slots at 0, 90, 180 and 270, the dividers are at 45, 135, 225 and 315.
        if (slotCount > 1) deviders[i]->GetTransform()->SetLocalRotation(angle + slice / 2);
        angle += slice;
    }
}

WheelSlotView* WheelView::FindSlot(int index) const {
    const auto end = slots.begin() + slotCount;
    const auto found =
        std::find_if(slots.begin(), end, [&](WheelSlotView* slot) { return slot->data.index == index; });
    return found == end ? nullptr : found->Get();
}

void WheelView::Stop() {
    Tween::StopAll(rotator);
    rotator->GetTransform()->SetLocalRotation(0);
}

float WheelView::StopInPlace() {
    Tween::StopAll(rotator);
    Transform* wheel = rotator->GetTransform();
    const float angle = wheel->GetLocalRotation();
    // Removes full turns without a visible change, so that the angle is from 0 to 360: -450
    // becomes -450 + 720 = 270.
    wheel->SetLocalRotation(angle - 360 * std::floor(angle / 360));
    return wheel->GetLocalRotation();
}

void WheelView::SpinForever() {
    Stop();
    // Each loop continues where the last one ended, and linear easing keeps the speed constant
    // between them.
    Tween::RotateTo(rotator, -360, spinDuration).Ease(Ease::Linear).Loop(-1, LoopType::Incremental);
}

Task<> WheelView::SpinToIndex(int index) {
    const WheelSlotView* won = FindSlot(index);
    if (!won) {
        Log::Error("Not found slot index: {}", index);
        co_return;
    }
    const float start = StopInPlace();
    // From 270 to a slot at 90 with 2 extra rounds, the end is -90 - 720 = -810. That's 1080
    // degrees clockwise, which takes three times spinDuration.
    const float end = -won->GetTransform()->GetLocalRotation() - 360 * static_cast<float>(spinMoreRound);
    const float seconds = spinDuration * (start - end) / 360; // `spinDuration` is for a full turn
    const Tween turning = Tween::RotateTo(rotator, end, seconds).Ease(spinEaseToStop);
    co_await turning.AsWait();
    SetFanAngle(*selectedFan, GetSliceAngle());
    selectedFan->GetObject()->SetActive(true);
    Hop(won->iconImage);
    co_await Seconds(0.6); // so that players see what they have won
}

void WheelView::SpinForFun(int turns) {
    StopInPlace();
    const auto times = static_cast<float>(turns);
    // The target is a number of full turns, so the first slot ends up at the top. Three turns take
    // 0.75 seconds.
    Tween::RotateTo(rotator, 360 * times, 0.25f * times).Ease(Ease::InOutCubic);
}

void WheelView::OnFrame() {
    const float rotation = rotator->GetTransform()->GetLocalRotation();
    // Counts the dividers that have passed the pointer. They are halfway between the slots.
    const float divider = std::floor(rotation / GetSliceAngle() + 0.5f);
    // With four slots, a turn from 44 to 46 degrees changes the value from 0 to 1 and causes a
    // tick. If several dividers pass within one frame, there is still just one.
    if (divider == lastDivider) return;
    const bool isClockwise = divider < lastDivider;
    Tick(isClockwise);
    lastDivider = divider;
}

void WheelView::Tick(bool isClockwise) {
    // On a fast wheel the next tick comes before the pointer is back, so the old swing has to end
    // first.
    Tween::StopAll(pointer);
    pointer->GetTransform()->SetLocalRotation(isClockwise ? 16.0f : -16.0f);
    Tween::RotateTo(pointer, 0, 0.15f).Ease(Ease::OutBack);
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::WheelTick);
}
