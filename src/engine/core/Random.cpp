/*
 * Draws all numbers from one shared generator, which is seeded from the system's random device on
 * first use, or by Seed.
 */
#include "engine/core/Random.h"

#include <random>

namespace Random {

namespace {

std::mt19937_64& Source() {
    static std::mt19937_64 source{std::random_device()()};
    return source;
}

} // namespace

void Seed(std::uint64_t seed) {
    Source().seed(seed);
}

int Int(int min, int max) {
    // The distribution includes its upper bound, hence `max - 1`: Int(0, 3) gives 0, 1 or 2.
    return max <= min ? min : std::uniform_int_distribution<int>(min, max - 1)(Source());
}

float Float(float min, float max) {
    return min + (max - min) * static_cast<float>(std::generate_canonical<double, 53>(Source()));
}

} // namespace Random
