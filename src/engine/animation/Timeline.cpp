#include "engine/animation/Timeline.h"

namespace {

/// One coordinate of a cubic Bézier curve from 0 to 1 with the control points `a` and `b`.
float Bezier(float a, float b, float t) {
    const float rest = 1 - t;
    return 3 * rest * rest * t * a + 3 * rest * t * t * b + t * t * t;
}

} // namespace

float Curve::At(float progress) const {
    if (kind == Kind::Linear) return progress;
    if (kind == Kind::Stepped) return 0;
    // Time never runs backwards along the curve, so bisection always finds the point. Newton's method usually
    // finds it sooner, so it is tried first.
    float low = 0;
    float high = 1;
    float t = progress;
    for (int i = 0; i < 12; ++i) {
        const float miss = Bezier(first.x, second.x, t) - progress;
        if (std::abs(miss) < 1e-4f) break;
        if (miss > 0) {
            high = t;
        } else {
            low = t;
        }
        const float rest = 1 - t;
        const float slope =
            3 * rest * rest * first.x + 6 * rest * t * (second.x - first.x) + 3 * t * t * (1 - second.x);
        t -= miss / slope;
        if (!(t > low && t < high)) t = (low + high) / 2;
    }
    return Bezier(first.y, second.y, t);
}
