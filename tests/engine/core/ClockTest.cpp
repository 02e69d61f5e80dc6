#include "engine/core/Clock.h"
#include "engine/core/Frame.h"

#include <gtest/gtest.h>

#include <sys/syscall.h>
#include <unistd.h>

#include <ctime>

namespace {

/// How many seconds the user has set the device's clock ahead.
std::time_t shift = 0;
/// How many seconds the device has slept. Some clocks stop meanwhile.
std::time_t slept = 0;

} // namespace

/// Replaces the system's function, even for the standard library.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
    const auto result = static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    if (clock == CLOCK_REALTIME) time->tv_sec += shift + slept;
    if (clock == CLOCK_BOOTTIME) time->tv_sec += slept;
    return result;
}

namespace {

TEST(Clock, IgnoresClockChangesUntilAPauseEnds) {
    Clock::UseDeviceTime();
    const std::int64_t before = Clock::UtcMilliseconds();
    shift = 3600;
    EXPECT_LT(Clock::UtcMilliseconds() - before, 60'000);
    Frame::onPause(true);
    EXPECT_LT(Clock::UtcMilliseconds() - before, 60'000);
    Frame::onPause(false);
    EXPECT_GE(Clock::UtcMilliseconds() - before, 3'600'000);
    shift = 0;
    Frame::onPause(false);
}

TEST(Clock, KeepsRunningWhileTheDeviceSleeps) {
    Clock::UseDeviceTime();
    const std::int64_t before = Clock::UtcMilliseconds();
    const double start = Clock::RealTime();
    slept = 3600;
    EXPECT_GE(Clock::UtcMilliseconds() - before, 3'600'000) << "even without a pause event";
    EXPECT_GE(Clock::RealTime() - start, 3600);
    slept = 0;
}

} // namespace
