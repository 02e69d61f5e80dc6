#include "engine/text/GlyphAtlas.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// Free pixels around each glyph, so that smooth sampling doesn't see its neighbours.
constexpr int Gap = 1;

/// When a frame brings more than its pages hold, the atlas grows up to this many times maxPages; what comes
/// after that stays blank until Tidy.
constexpr int Growth = 4;

constexpr size_t MostChanges = 32;

GlyphAtlas::Area Unite(const GlyphAtlas::Area& a, const GlyphAtlas::Area& b) {
    if (a.width == 0) return b;
    const int x = std::min(a.x, b.x);
    const int y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

/// Quarters of a pixel.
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
    , room(mostPages) {
    Start();
}

void GlyphAtlas::Start() {
    pages.clear();
    glyphs.clear();
    Font::Bitmap spot;
    spot.width = spot.height = 3;
    spot.pixels.assign(9, 255);
    solid = Place(spot);
    solid.uvMin = solid.uvMax = (solid.uvMin + solid.uvMax) / 2;
}

void GlyphAtlas::Tidy() {
    if (std::exchange(tidied, version) == version) return;
    const bool isOfOneFrame = std::exchange(isFresh, false);
    if (!std::exchange(isFull, false)) return;
    if (!isOfOneFrame) return StartAnew();
    // All of it is seen at once, and would be drawn again in each frame.
    room = int(pages.size());
}

void GlyphAtlas::StartAnew() {
    ++generation;
    room = maxPages;
    Start();
    isFull = false;
    isFresh = true;
    tidied = version;
    onRebuilt();
}

const GlyphAtlas::Glyph& GlyphAtlas::Find(const Font& font, uint32_t glyph, const Font::Look& look) {
    const uint64_t size = Quarters(look.size);
    const uint64_t shift = Quarters(look.shift) & 3;
    const uint64_t outline = look.outline > 0 ? std::clamp<uint64_t>(Quarters(look.outline), 1, 255) : 0;
    const uint64_t key =
        uint64_t(font.Number()) << 46 | uint64_t(glyph & 0xFFFFFF) << 22 | size << 10 | shift << 8 | outline;
    const auto [entry, isNew] = glyphs.try_emplace(key);
    if (isNew) {
        font.Draw(glyph, {float(size) / 4, float(shift) / 4, float(outline) / 4}, drawn);
        entry->second = Place(drawn);
    }
    return entry->second;
}

GlyphAtlas::Glyph GlyphAtlas::Place(const Font::Bitmap& bitmap) {
    if (bitmap.width == 0) return {};
    const int width = bitmap.width + 2 * Gap;
    const int height = bitmap.height + 2 * Gap;
    const int size = bitmap.colored ? pageSize / 2 : pageSize; // colours take four times the memory
    if (std::max(width, height) > size) return {};

    Area place;
    size_t index = 0;
    while (index < pages.size() &&
           (pages[index].colored != bitmap.colored || !Reserve(pages[index], width, height, place))) {
        ++index;
    }
    if (index == pages.size()) {
        isFull |= int(index) >= room;
        if (int(index) >= maxPages * Growth) return {};
        Page& page = pages.emplace_back(Page{size, bitmap.colored, {}, {}, {}});
        page.pixels.resize(size_t(size) * size_t(size) * (page.colored ? 4 : 1));
        page.changes.push_back({++version, {0, 0, size, size}});
        Reserve(page, width, height, place);
    }
    const Area inner = {place.x + Gap, place.y + Gap, bitmap.width, bitmap.height};
    Write(pages[index], inner, bitmap);

    const auto share = [&](int pixels) { return float(pixels) / float(size); };
    return {int(index),
            {float(bitmap.width), float(bitmap.height)},
            {float(bitmap.left), float(bitmap.top - bitmap.height)},
            {share(inner.x), share(inner.y + inner.height)},
            {share(inner.x + inner.width), share(inner.y)}};
}

bool GlyphAtlas::Reserve(Page& page, int width, int height, Area& place) {
    // The lowest shelf that is high enough, unless it would waste more than a third of its height.
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves) {
        const bool fits = shelf.height >= height && shelf.used + width <= page.size;
        if (fits && shelf.height * 2 <= height * 3 && (!best || shelf.height < best->height)) best = &shelf;
    }
    if (!best) {
        const int top = page.shelves.empty() ? 0 : page.shelves.back().y + page.shelves.back().height;
        const int rounded = std::min((height + 3) / 4 * 4, page.size);
        if (top + rounded > page.size) return false;
        best = &page.shelves.emplace_back(Shelf{top, rounded, 0});
    }
    place = {best->used, best->y, width, height};
    best->used += width;
    return true;
}

void GlyphAtlas::Write(Page& page, const Area& place, const Font::Bitmap& bitmap) {
    const size_t bytes = page.colored ? 4 : 1;
    const size_t row = size_t(place.width) * bytes;
    for (int y = 0; y < place.height; ++y) {
        const size_t start = (size_t(place.y + y) * size_t(page.size) + size_t(place.x)) * bytes;
        std::copy_n(bitmap.pixels.data() + size_t(y) * row, row, page.pixels.data() + start);
    }
    // Old changes are merged in pairs: whoever asks for one of them is then told of a bit more.
    if (page.changes.size() == MostChanges) {
        for (size_t i = 0; i < MostChanges / 2; ++i) {
            const Change& later = page.changes[2 * i + 1];
            page.changes[i] = {later.version, Unite(page.changes[2 * i].area, later.area)};
        }
        page.changes.resize(MostChanges / 2);
    }
    page.changes.push_back({++version, place});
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
    const size_t bytes = from.colored ? 4 : 1;
    std::vector<uint8_t> pixels;
    pixels.reserve(size_t(area.width) * size_t(area.height) * bytes);
    for (int y = area.y; y < area.y + area.height; ++y) {
        const auto row = from.pixels.begin() + long((size_t(y) * size_t(from.size) + size_t(area.x)) * bytes);
        pixels.insert(pixels.end(), row, row + long(size_t(area.width) * bytes));
    }
    return pixels;
}
