#pragma once

#include <algorithm>

/// Returns how many seconds to wait after this many failures in a row: 6, 12, 24, 48, then always 96.
inline double RetryDelay(int failures) {
    constexpr int maxDoublings = 4;
    const int doublings = std::min(failures - 1, maxDoublings);
    return 6 * (1 << doublings);
}
