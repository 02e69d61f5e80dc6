#include "engine/core/Clock.h"

#include "engine/core/Frame.h"

#include <time.h>

#include <algorithm>
#include <chrono>

namespace Clock {

namespace {

/// Unlike the standard library's steady clock, this one keeps running while the device sleeps.
double DeviceSeconds() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

struct State {
    double start = DeviceSeconds();
    float scale = 1;
    float delta = 0;
    float unscaledDelta = 0;
    double time = 0;
    double unscaledTime = 0;
    double lastFrameReal = 0;
    std::int64_t frame = 0;
    bool isTest = false;
    double testReal = 0;
    /// The UTC time, in milliseconds, at which RealTime was 0.
    std::int64_t utcAtZero = 0;
};

State state;

constexpr double longestFrame = 0.1;

std::int64_t RealMilliseconds() {
    return static_cast<std::int64_t>(RealTime() * 1000);
}

void ReadDeviceClock() {
    if (state.isTest) return;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    state.utcAtZero = std::chrono::duration_cast<std::chrono::milliseconds>(now).count() - RealMilliseconds();
}

/// Reads the device's clock again after a pause, since the user may have corrected it. Registered while the
/// program loads, so it runs before all other listeners, and they see the right time.
void OnPause(bool isPaused) {
    if (!isPaused) ReadDeviceClock();
}

[[maybe_unused]] const bool isListening = [] {
    ReadDeviceClock();
    Frame::onPause.Add(&OnPause);
    return true;
}();

} // namespace

float Delta() {
    return state.delta;
}
double Time() {
    return state.time;
}
float UnscaledDelta() {
    return state.unscaledDelta;
}
double UnscaledTime() {
    return state.unscaledTime;
}
std::int64_t Frame() {
    return state.frame;
}
float Scale() {
    return state.scale;
}
void SetScale(float scale) {
    state.scale = std::max(scale, 0.0f);
}

double RealTime() {
    return state.isTest ? state.testReal : DeviceSeconds() - state.start;
}

std::int64_t UtcMilliseconds() {
    return state.utcAtZero + RealMilliseconds();
}

void Advance(double seconds) {
    const bool isMeasured = seconds < 0;
    if (isMeasured) { // the frame lasts as long as the time since the last one
        seconds = std::clamp(RealTime() - state.lastFrameReal, 0.0, longestFrame);
    } else if (state.isTest) {
        state.testReal += seconds;
    }
    state.lastFrameReal = RealTime();
    ++state.frame;
    state.unscaledDelta = static_cast<float>(seconds);
    state.delta = static_cast<float>(seconds * state.scale);
    state.unscaledTime += seconds;
    state.time += seconds * state.scale;
}

void UseTestTime(std::int64_t utcMilliseconds) {
    state.isTest = true;
    state.testReal = 0;
    state.utcAtZero = utcMilliseconds;
    state.lastFrameReal = 0;
}

void AddTestTime(double seconds) {
    state.testReal += seconds;
}

void UseDeviceTime() {
    state.isTest = false;
    ReadDeviceClock();
    state.lastFrameReal = RealTime();
}

} // namespace Clock
