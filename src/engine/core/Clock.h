#pragma once

#include <cstdint>
#include <functional>

/// The source of all time in the game. Each frame advances it. Tests set it, so they never have to wait.
namespace Clock {

/// How long this frame lasts, and the time since the start. In seconds, multiplied by the time scale.
float Delta();
double Time();

/// The same without the time scale.
float UnscaledDelta();
double UnscaledTime();

/// Seconds from the start of the program until this call, not just until the start of the frame.
double RealTime();

/// Milliseconds since 1970 in UTC. The device's clock is read only at the start and after a pause. If
/// somebody changes that clock in between, this time doesn't jump.
std::int64_t UtcMilliseconds();

/// The number of the current frame.
std::int64_t Frame();

float Scale();
void SetScale(float scale);

/// Starts a frame that lasts `seconds`. If that is negative, the frame lasts as long as the time since the
/// previous one, but at most 0.1 seconds, so that animations don't jump after a pause.
void Advance(double seconds = -1);

/// Replaces the device's clocks. From then on, only frames and AddTestTime advance the time.
void UseTestTime(std::int64_t utcMilliseconds = 1'700'000'000'000);
void AddTestTime(double seconds);
void UseDeviceTime();

} // namespace Clock
