#pragma once

#include <cstdint>

/// The one source of chance. Tests seed it.
namespace Random {

void Seed(std::uint64_t seed);

/// A whole number from `min` to below `max`; `min` when there is none.
int Int(int min, int max);
/// From `min` to `max`.
float Float(float min = 0, float max = 1);

} // namespace Random
