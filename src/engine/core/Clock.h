#pragma once

#include <cstdint>
#include <functional>

/// The one source of time. The frame advances it; tests set it and so never wait.
namespace Clock {

/// Seconds of this frame and since the start, stretched by the time scale.
float Delta();
double Time();

/// The same as the player feels them, whatever the time scale.
float UnscaledDelta();
double UnscaledTime();

/// Seconds since the start right now, not only when the frame began.
double RealTime();

/// Milliseconds since 1970 in UTC by the device's clock. They run evenly, whoever sets that clock meanwhile:
/// it is looked at only at the start and after a pause.
std::int64_t UtcMilliseconds();

/// The number of the running frame.
std::int64_t Frame();

float Scale();
void SetScale(float scale);

/// Begins a frame that lasts `seconds`. A negative number takes them from the device's clock, at most a tenth
/// of a second, so that what moves is still seen to move after a pause.
void Advance(double seconds = -1);

/// Replaces the device's clocks: from now on real time stands still but for what tests and frames add.
void UseTestTime(std::int64_t utcMilliseconds = 1'700'000'000'000);
void AddTestTime(double seconds);
void UseDeviceTime();

} // namespace Clock
