#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

/// Points, rectangles, colours and 2D transforms. Y points up; angles are in degrees, counter-clockwise.

struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(const Vec2&) const = default;

    float Length() const { return std::hypot(x, y); }
};

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}
constexpr float Lerp(float from, float to, float t) {
    return from + (to - from) * t;
}
constexpr Vec2 Lerp(Vec2 from, Vec2 to, float t) {
    return from + (to - from) * t;
}
constexpr float Radians(float degrees) {
    return degrees * std::numbers::pi_v<float> / 180;
}
constexpr float Degrees(float radians) {
    return radians * 180 / std::numbers::pi_v<float>;
}

/// A rectangle, given by its lower left corner and its size.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    static constexpr Rect FromCorners(Vec2 min, Vec2 max) {
        return {min.x, min.y, max.x - min.x, max.y - min.y};
    }

    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + width, y + height}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 p) const {
        return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height;
    }
    constexpr bool Overlaps(const Rect& o) const {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
    /// The area that both rectangles cover; empty if they don't overlap.
    constexpr Rect Intersect(const Rect& o) const {
        const Vec2 min = {std::max(x, o.x), std::max(y, o.y)};
        const Vec2 max = {std::min(x + width, o.x + o.width), std::min(y + height, o.y + o.height)};
        return FromCorners(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
    }
    constexpr bool operator==(const Rect&) const = default;
};

/// A colour with red, green, blue and alpha from 0 to 1, not premultiplied.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Color&) const = default;
};

constexpr Color Lerp(const Color& from, const Color& to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

/// A 2D transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    static Affine From(Vec2 position, float degrees, Vec2 scale) {
        const float cosine = std::cos(Radians(degrees));
        const float sine = std::sin(Radians(degrees));
        return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
    }

    constexpr Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The transform that applies `o` first and then this one.
    constexpr Affine operator*(const Affine& o) const {
        return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
                b * o.c + d * o.d, a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
    }
    constexpr float Determinant() const { return a * d - b * c; }
    /// The inverse transform. If there is none, the result maps everything to the origin.
    constexpr Affine Inverse() const {
        const float determinant = Determinant();
        if (determinant == 0) return {0, 0, 0, 0, 0, 0};
        const float f = 1 / determinant;
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }
    constexpr bool operator==(const Affine&) const = default;
};
