#include "engine/graphics/SpriteMesh.h"

#include <algorithm>
#include <array>
#include <vector>

namespace SpriteMesh {

namespace {

/// A tiny sprite on a huge area would be repeated millions of times. Beyond this number per axis, the
/// repeats are stretched instead.
constexpr float MaxRepeats = 100;

/// A segment of the area along one axis, and the range of the texture that it shows.
struct Strip {
    float from, to;
    float uvFrom, uvTo;
    bool isBorder;
};

/// One axis of a sliced or tiled sprite: the range that it covers, and the range of its texture.
/// `repeatLength` is the length of one repeat of the middle, or 0 to stretch the middle instead. Like the
/// widths, it is in design units.
struct Side {
    float from, length;
    float uvFrom, uvTo;
    float lowBorder, highBorder; ///< as fractions of the sprite
    float lowWidth, highWidth;
    float repeatLength;
};

void Slice(const Side& side, std::vector<Strip>& strips) {
    strips.clear();
    const float begin = side.from + side.lowWidth;
    const float end = std::max(begin, side.from + side.length - side.highWidth);
    const float uvBegin = Lerp(side.uvFrom, side.uvTo, side.lowBorder);
    const float uvEnd = Lerp(side.uvTo, side.uvFrom, side.highBorder);

    if (begin > side.from) {
        strips.push_back(
            {.from = side.from, .to = begin, .uvFrom = side.uvFrom, .uvTo = uvBegin, .isBorder = true});
    }
    const float inner = end - begin;
    const bool isRepeated = side.repeatLength > 0; // rather than stretched
    const float repeats = isRepeated ? std::min(inner / side.repeatLength, MaxRepeats) : 1;
    // 2.5 repeats are two whole ones and the first half of another. If less than a thousandth of one is left,
    // that's a rounding error.
    for (int i = 0; inner > 0 && float(i) < repeats - 0.001f; ++i) {
        const float share = std::min(1.f, repeats - float(i));
        strips.push_back({.from = begin + inner * float(i) / repeats,
                          .to = begin + inner * (float(i) + share) / repeats,
                          .uvFrom = uvBegin,
                          .uvTo = Lerp(uvBegin, uvEnd, share),
                          .isBorder = false});
    }
    const float sideEnd = side.from + side.length;
    if (sideEnd > end)
        strips.push_back({.from = end, .to = sideEnd, .uvFrom = uvEnd, .uvTo = side.uvTo, .isBorder = true});
}

/// Returns the factor by which borders shrink if the area is too small for them. It is the same for all
/// sides, so that round corners stay round.
float FitBorders(const Border& widths, const Rect& area) {
    const float across = widths.left + widths.right, down = widths.bottom + widths.top;
    return std::min({1.0f, across > 0 ? area.width / across : 1, down > 0 ? area.height / down : 1});
}

/// Clips the strips to the range from `low` to `high`.
void Clip(std::vector<Strip>& strips, float low, float high) {
    std::erase_if(strips, [&](const Strip& strip) { return strip.to <= low || strip.from >= high; });
    for (Strip& strip : strips) {
        const Strip whole = strip;
        const auto uvAt = [&](float place) {
            return Lerp(whole.uvFrom, whole.uvTo, (place - whole.from) / (whole.to - whole.from));
        };
        strip.from = std::max(whole.from, low);
        strip.to = std::min(whole.to, high);
        strip.uvFrom = uvAt(strip.from);
        strip.uvTo = uvAt(strip.to);
    }
}

enum class Middle { Stretched, Repeated };

/// Adds the part of the sliced or tiled sprite that is inside `shown`.
void AddGrid(MeshData& mesh, const Sprite& sprite, const Rect& area, const Rect& shown, Color32 color,
             const SliceOptions& options, Middle mode) {
    static thread_local std::vector<Strip> columns, rows; // kept to reuse their memory
    const float unit = options.borderScale / sprite.pixelsPerUnit;
    const Border& border = sprite.border;
    const float shrinking = FitBorders(border * unit, area); // below 1 if the borders need more room
    const Border widths = border * (unit * shrinking);
    const Vec2 size = sprite.rect.Size();
    const bool repeats = mode == Middle::Repeated;
    const Vec2 middle = (size - Vec2(border.left + border.right, border.bottom + border.top)) * unit;
    const Rect uv = sprite.GetUv();

    const Side horizontal = {.from = area.x,
                             .length = area.width,
                             .uvFrom = uv.x,
                             .uvTo = uv.x + uv.width,
                             .lowBorder = border.left / size.x,
                             .highBorder = border.right / size.x,
                             .lowWidth = widths.left,
                             .highWidth = widths.right,
                             .repeatLength = repeats ? middle.x : 0};
    const Side vertical = {.from = area.y,
                           .length = area.height,
                           .uvFrom = uv.y + uv.height, // textures begin with the top row
                           .uvTo = uv.y,
                           .lowBorder = border.bottom / size.y,
                           .highBorder = border.top / size.y,
                           .lowWidth = widths.bottom,
                           .highWidth = widths.top,
                           .repeatLength = repeats ? middle.y : 0};
    Slice(horizontal, columns);
    Slice(vertical, rows);
    Clip(columns, shown.x, shown.x + shown.width);
    Clip(rows, shown.y, shown.y + shown.height);
    for (const Strip& row : rows) {
        for (const Strip& column : columns) {
            if (!options.fillCenter && !row.isBorder && !column.isBorder) continue;
            mesh.AddQuad(Rect::FromCorners({column.from, row.from}, {column.to, row.to}),
                         Rect::FromCorners({column.uvFrom, row.uvTo}, {column.uvTo, row.uvFrom}), color);
        }
    }
}

/// The point around which a fill turns, as a fraction of the area, and the direction in which a
/// counter-clockwise fill starts there, in degrees.
struct RadialOrigin {
    Vec2 center;
    float firstEdge;
};
constexpr std::array<RadialOrigin, 8> RadialOrigins = {{
    {{0, 0.5f}, -90}, // Left
    {{1, 0.5f}, 90},  // Right
    {{0.5f, 0}, 0},   // Bottom
    {{0.5f, 1}, 180}, // Top
    {{0, 0}, 0},      // LowerLeft
    {{0, 1}, -90},    // UpperLeft
    {{1, 1}, 180},    // UpperRight
    {{1, 0}, 90},     // LowerRight
}};

void AddRadial(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, const Fill& fill) {
    const bool needsCorner = fill.method == FillMethod::Radial90;
    FillOrigin origin = fill.origin;
    const bool isCornerOrigin = origin >= FillOrigin::LowerLeft;
    const bool fitsMethod = isCornerOrigin == needsCorner;
    if (!fitsMethod) origin = needsCorner ? FillOrigin::LowerLeft : FillOrigin::Bottom;
    RadialOrigin pivot = RadialOrigins[std::size_t(origin)];
    float span = needsCorner ? 90 : 180; // the angle of a complete fill
    // Angles grow counter-clockwise. A clockwise fill starts where the other one ends.
    float start = pivot.firstEdge + (fill.clockwise ? span : 0);
    if (fill.method == FillMethod::Radial360) {
        // firstEdge points along the area's edge. 90 degrees clockwise from it is the way out of the area,
        // which leads from the centre to the origin.
        start = pivot.firstEdge - 90;
        pivot.center = {0.5f, 0.5f};
        span = 360;
    }

    const Rect uv = sprite.GetUv();
    const auto add = [&](Vec2 share) {
        mesh.vertices.push_back({area.Min() + area.Size() * share,
                                 {uv.x + uv.width * share.x, uv.y + uv.height * (1 - share.y)},
                                 color});
    };
    // Adds the point of the area's edge in this direction. Each quadrant is treated as a square, so that 45
    // degrees always lead to its corner.
    const auto addEdge = [&](float angle) {
        const Vec2 direction = {std::cos(Radians(angle)), std::sin(Radians(angle))};
        const Vec2 reach = direction / std::max(std::abs(direction.x), std::abs(direction.y));
        const Vec2 center = pivot.center;
        add({center.x + reach.x * (reach.x > 0 ? 1 - center.x : center.x),
             center.y + reach.y * (reach.y > 0 ? 1 - center.y : center.y)});
    };

    const auto first = std::uint32_t(mesh.vertices.size());
    const float way = fill.clockwise ? -1 : 1;
    const float swept = span * fill.amount;
    add(pivot.center);
    addEdge(start);
    // All starts are multiples of 90 degrees, so the first corner comes after 45 degrees and the
    // others every 90.
    for (float corner = 45; corner < swept; corner += 90) addEdge(start + way * corner);
    addEdge(start + way * swept);
    for (std::uint32_t i = first + 2; i < mesh.vertices.size(); ++i) {
        mesh.indices.insert(mesh.indices.end(), {first, i - 1, i});
    }
}

} // namespace

void AddSimple(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color) {
    mesh.AddQuad(area, sprite.GetUv(), color);
}

void AddSliced(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, SliceOptions options) {
    AddGrid(mesh, sprite, area, area, color, options, Middle::Stretched);
}

void AddTiled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, SliceOptions options) {
    AddGrid(mesh, sprite, area, area, color, options, Middle::Repeated);
}

void AddFilled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, const Fill& fill) {
    if (!(fill.amount > 0)) return; // also if it is NaN
    if (fill.method >= FillMethod::Radial90) {
        if (fill.amount < 1) {
            AddRadial(mesh, sprite, area, color, fill);
        } else {
            AddSimple(mesh, sprite, area, color);
        }
        return;
    }
    const bool isHorizontal = fill.method == FillMethod::Horizontal;
    const float amount = std::min(fill.amount, 1.f);
    const Vec2 share = isHorizontal ? Vec2(amount, 1) : Vec2(1, amount);
    const bool fromEnd = fill.origin == (isHorizontal ? FillOrigin::Right : FillOrigin::Top);
    const Vec2 low = area.Min() + (fromEnd ? area.Size() * (Vec2(1, 1) - share) : Vec2());
    const Vec2 size = area.Size() * share;
    const Rect shown = {low.x, low.y, size.x, size.y};
    AddGrid(mesh, sprite, area, shown, color, {}, Middle::Stretched);
}

Rect KeepAspect(const Sprite& sprite, const Rect& area, Vec2 pivot) {
    const Vec2 own = sprite.rect.Size();
    if (own.x <= 0 || own.y <= 0) return area;
    const Vec2 size = own * std::min(area.width / own.x, area.height / own.y);
    const Vec2 low = area.Min() + (area.Size() - size) * pivot;
    return {low.x, low.y, size.x, size.y};
}

} // namespace SpriteMesh
