#pragma once

#include <cstdint>

/// The source of all random numbers. Tests set its seed.
namespace Random {

void Seed(std::uint64_t seed);

/// Returns an integer that is at least `min` and less than `max`; `min` if there is none.
int Int(int min, int max);
/// Returns a number from `min` to `max`.
float Float(float min = 0, float max = 1);

} // namespace Random
