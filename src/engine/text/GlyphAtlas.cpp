#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// Empty pixels around each glyph, so that smooth sampling doesn't reach its neighbours.
constexpr int Gap = 1;

/// If a frame needs more glyphs than fit, the atlas grows to at most this many times maxPages. Further glyphs
/// stay blank until the atlas restarts.
constexpr int MaxGrowth = 4;

constexpr size_t MaxChanges = 32;

GlyphAtlas::Area Unite(const GlyphAtlas::Area& a, const GlyphAtlas::Area& b) {
    if (a.width == 0) return b;
    const int x = std::min(a.x, b.x);
    const int y = std::min(a.y, b.y);
    return {.x = x,
            .y = y,
            .width = std::max(a.x + a.width, b.x + b.width) - x,
            .height = std::max(a.y + a.height, b.y + b.height) - y};
}

/// Converts to quarters of a pixel.
uint64_t Quarters(float pixels) {
    return uint64_t(std::clamp(std::lround(pixels * 4), 0L, 4095L));
}

} // namespace

GlyphAtlas& GlyphAtlas::Main() {
    static GlyphAtlas atlas;
    return atlas;
}

GlyphAtlas::GlyphAtlas(int pageWidth, int mostPages)
    : pageSize(pageWidth)
    , maxPages(mostPages)
    , pageLimit(mostPages) {
    Reset();
}

void GlyphAtlas::Reset() {
    pages.clear();
    glyphs.clear();
    Font::Bitmap spot;
    spot.width = 3;
    spot.height = 3;
    spot.pixels.assign(9, 255);
    solid = Pack(spot);
    // Lines and areas are painted with the middle of this spot, since its edges blend with the gap around it.
    const Vec2 middle = (solid.uvMin + solid.uvMax) / 2;
    solid.uvMin = middle;
    solid.uvMax = middle;
}

void GlyphAtlas::RestartIfFull() {
    if (checkedVersion == version) return; // there are no new glyphs
    checkedVersion = version;
    const bool isFirstFrameSinceRestart = std::exchange(hasJustRestarted, false);
    const bool wasFull = std::exchange(isFull, false);
    if (!wasFull) return;
    if (isFirstFrameSinceRestart) {
        // All of these glyphs are visible at once, so another restart would draw them again in every frame.
        // Instead, raise the limit to include the pages that the atlas has added beyond it.
        pageLimit = int(pages.size());
    } else {
        Restart();
    }
}

void GlyphAtlas::Restart() {
    ++generation;
    pageLimit = maxPages;
    Reset();
    isFull = false;
    hasJustRestarted = true;
    checkedVersion = version;
    onRebuilt();
}

const GlyphAtlas::Glyph& GlyphAtlas::Find(const Font& font, uint32_t glyph, const Font::GlyphStyle& style) {
    const uint64_t size = Quarters(style.size);
    const uint64_t shift = Quarters(style.shift) & 3;
    const uint64_t outline = style.outline > 0 ? std::clamp<uint64_t>(Quarters(style.outline), 1, 255) : 0;
    // From the highest bit: font (18 bits), glyph (24), size (12), shift (2) and outline (8).
    const uint64_t key =
        uint64_t(font.GetId()) << 46 | uint64_t(glyph & 0xFFFFFF) << 22 | size << 10 | shift << 8 | outline;
    const auto [entry, isNew] = glyphs.try_emplace(key);
    if (isNew) {
        font.Draw(glyph, {.size = float(size) / 4, .shift = float(shift) / 4, .outline = float(outline) / 4},
                  drawn);
        entry->second = Pack(drawn);
    }
    return entry->second;
}

GlyphAtlas::Glyph GlyphAtlas::Pack(const Font::Bitmap& bitmap) {
    if (bitmap.width == 0) return {};
    const int width = bitmap.width + 2 * Gap;
    const int height = bitmap.height + 2 * Gap;
    const int size = bitmap.colored ? pageSize / 2 : pageSize; // colours take four times the memory
    if (std::max(width, height) > size) return {};

    std::optional<Area> place;
    size_t index = 0;
    for (; index < pages.size(); ++index) {
        if (pages[index].colored != bitmap.colored) continue;
        place = Reserve(pages[index], width, height);
        if (place) break;
    }
    if (!place) { // `index` is now the number of the next new page
        // A full atlas still grows a little, until RestartIfFull is called.
        if (int(index) >= pageLimit) isFull = true;
        if (int(index) >= maxPages * MaxGrowth) return {};
        place = Reserve(AddPage(size, bitmap.colored), width, height);
    }
    const Area inner = {
        .x = place->x + Gap, .y = place->y + Gap, .width = bitmap.width, .height = bitmap.height};
    Write(pages[index], inner, bitmap);

    const auto toUv = [&](int pixels) { return float(pixels) / float(size); };
    return {.page = int(index),
            .size = {float(bitmap.width), float(bitmap.height)},
            .offset = {float(bitmap.left), float(bitmap.top - bitmap.height)},
            .uvMin = {toUv(inner.x), toUv(inner.y + inner.height)},
            .uvMax = {toUv(inner.x + inner.width), toUv(inner.y)}};
}

GlyphAtlas::Page& GlyphAtlas::AddPage(int size, bool isColored) {
    Page& page = pages.emplace_back(Page{.size = size, .colored = isColored});
    page.pixels.resize(size_t(size) * size_t(size) * (isColored ? 4 : 1));
    ++version;
    page.changes.push_back({.version = version, .area = {0, 0, size, size}});
    return page;
}

std::optional<GlyphAtlas::Area> GlyphAtlas::Reserve(Page& page, int width, int height) {
    // Of the shelves that are high enough, takes the one with the least height, unless more than a third of
    // that would be wasted.
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves) {
        const bool fits = shelf.height >= height && shelf.used + width <= page.size;
        const bool wastesLittle = shelf.height * 2 <= height * 3;
        if (fits && wastesLittle && (!best || shelf.height < best->height)) best = &shelf;
    }
    if (!best) {
        const int top = page.shelves.empty() ? 0 : page.shelves.back().y + page.shelves.back().height;
        const int rounded = std::min((height + 3) / 4 * 4, page.size);
        if (top + rounded > page.size) return {};
        best = &page.shelves.emplace_back(Shelf{.y = top, .height = rounded, .used = 0});
    }
    const Area place = {.x = best->used, .y = best->y, .width = width, .height = height};
    best->used += width;
    return place;
}

void GlyphAtlas::Write(Page& page, const Area& place, const Font::Bitmap& bitmap) {
    const size_t bytesPerPixel = page.colored ? 4 : 1;
    const size_t rowBytes = size_t(place.width) * bytesPerPixel;
    for (int y = 0; y < place.height; ++y) {
        const size_t start = (size_t(place.y + y) * size_t(page.size) + size_t(place.x)) * bytesPerPixel;
        std::copy_n(bitmap.pixels.data() + size_t(y) * rowBytes, rowBytes, page.pixels.data() + start);
    }
    // Merges changes in pairs to limit their number. ChangedSince may then return slightly
    // more than has changed.
    if (page.changes.size() == MaxChanges) {
        for (size_t i = 0; i < MaxChanges / 2; ++i) {
            const Change& later = page.changes[2 * i + 1];
            page.changes[i] = {.version = later.version, .area = Unite(page.changes[2 * i].area, later.area)};
        }
        page.changes.resize(MaxChanges / 2);
    }
    ++version;
    page.changes.push_back({.version = version, .area = place});
}

GlyphAtlas::Area GlyphAtlas::ChangedSince(int page, uint64_t since) const {
    Area area;
    for (const Change& change : pages[size_t(page)].changes) {
        if (change.version > since) area = Unite(area, change.area);
    }
    return area;
}

std::vector<uint8_t> GlyphAtlas::Copy(int page, const Area& area) const {
    const Page& from = pages[size_t(page)];
    const size_t bytesPerPixel = from.colored ? 4 : 1;
    const size_t rowBytes = size_t(area.width) * bytesPerPixel;
    std::vector<uint8_t> pixels;
    pixels.reserve(rowBytes * size_t(area.height));
    for (int y = area.y; y < area.y + area.height; ++y) {
        const size_t start = (size_t(y) * size_t(from.size) + size_t(area.x)) * bytesPerPixel;
        const uint8_t* row = from.pixels.data() + start;
        pixels.insert(pixels.end(), row, row + rowBytes);
    }
    return pixels;
}
