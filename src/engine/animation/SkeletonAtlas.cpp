/*
 * Reads an atlas text line by line in the constructor and converts points of pictures to points of
 * their pages. The constructor gathers properties in one pending region, which is stored or
 * skipped only when the next name, the next page or the end of the text shows that it's complete.
 * Lines are views into the text, and just the names are copied. The pages and their sizes are
 * parallel lists, so ToPage can look up a size by the region's page index.
 */
#include "engine/animation/SkeletonAtlas.h"

#include "engine/core/Log.h"

#include <charconv>
#include <optional>

namespace {

constexpr std::string_view PageEnding = ".png";

// The "\r" is trimmed too, so that lines ending in "\r\n" read the same.
std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// Without `end` in the text, the part is all of it. The minimum then keeps remove_prefix in range
// and leaves the text empty, which ends the constructor's loop.
std::string_view TakeUntil(std::string_view& text, char end) {
    const std::string_view part = text.substr(0, text.find(end));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

// Takes whole numbers only: "12.5", "12px" and an empty text are refused, because from_chars must
// succeed and use up the entire text.
std::optional<float> ReadPixels(std::string_view text) {
    int value = 0;
    text = Trim(text);
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    const bool isNumber = error == std::errc() && end == text.data() + text.size();
    if (!isNumber || value < 0 || value > 65536) return std::nullopt;
    return static_cast<float>(value);
}

// The second number is all that follows the first comma, so "1, 2, 3" is refused.
std::optional<Vec2> ReadPair(std::string_view text) {
    const auto x = ReadPixels(TakeUntil(text, ','));
    const auto y = ReadPixels(text);
    return x && y ? std::optional(Vec2{*x, *y}) : std::nullopt;
}

constexpr std::pair<std::string_view, Vec2 SkeletonAtlas::Region::*> Pairs[] = {
    {"at", &SkeletonAtlas::Region::at},
    {"size", &SkeletonAtlas::Region::size},
    {"original", &SkeletonAtlas::Region::original},
    {"offset", &SkeletonAtlas::Region::offset},
};

// An unknown key counts as an error, like an unreadable value, and makes the caller skip the
// region.
bool ReadValue(SkeletonAtlas::Region& region, std::string_view key, std::string_view text) {
    if (key == "rotated") {
        region.rotated = text == "true";
        return region.rotated || text == "false";
    }
    for (const auto& [name, member] : Pairs) {
        if (key != name) continue;
        const auto value = ReadPair(text);
        if (value) region.*member = *value;
        return value.has_value();
    }
    return false;
}

// A rotated picture of 128 x 96 pixels takes up 96 x 128 on the page. ReadPixels has refused
// negative positions, so the far edges are enough to check.
bool FitsPage(const SkeletonAtlas::Region& region, Vec2 page) {
    const Vec2 size = region.rotated ? Vec2{region.size.y, region.size.x} : region.size;
    const Vec2 end = region.at + size;
    return size.x > 0 && size.y > 0 && end.x <= page.x && end.y <= page.y;
}

} // namespace

SkeletonAtlas::SkeletonAtlas(std::string_view text) {
    std::string name;
    Region region;
    bool isValid = true;
    const auto addRegion = [&] {
        if (name.empty()) return;
        // Without the property "original", nothing was trimmed.
        if (region.original == Vec2()) region.original = region.size;
        if (isValid && !pages.empty() && FitsPage(region, pageSizes.back())) {
            regions[name] = region;
        } else {
            Log::Warning("Atlas: skipped {}: it has no valid rectangle on a page", name);
        }
    };
    while (!text.empty()) {
        // Each line is a property "key: value", the file of a page, or the name of a region.
        const std::string_view line = Trim(TakeUntil(text, '\n'));
        const auto colon = line.find(':');
        if (line.empty()) continue;
        const bool isProperty = colon != std::string_view::npos;
        if (isProperty) { // of the current region, or of the page if it has no region yet
            const std::string_view key = Trim(line.substr(0, colon));
            const std::string_view value = Trim(line.substr(colon + 1));
            if (!name.empty()) {
                if (!ReadValue(region, key, value)) isValid = false;
            } else if (!pages.empty() && key == "size") {
                pageSizes.back() = ReadPair(value).value_or(Vec2());
            }
        } else if (line.ends_with(PageEnding)) {
            addRegion();
            name.clear();
            pages.emplace_back(line.substr(0, line.size() - PageEnding.size()));
            pageSizes.emplace_back();
        } else { // the name of the next region
            // Stores the previous region before its name and values are overwritten.
            addRegion();
            name = line;
            region = {};
            region.page = static_cast<int>(pages.size()) - 1;
            isValid = true;
        }
    }
    addRegion();
}

Rect SkeletonAtlas::Region::GetPartOfOriginal() const {
    return {offset.x / original.x, offset.y / original.y, size.x / original.x, size.y / original.y};
}

// With the header's example, the upper left corner of the trimmed picture is pixel (0, 0).
// Rotation turns it into (96, 0), the upper right corner of the stored rectangle, which is (98, 2)
// on the page and is then divided by 1024.
Vec2 SkeletonAtlas::ToPage(const Region& region, Vec2 point) const {
    const Vec2 pixel = point * region.original - region.offset;
    const Vec2 turned = region.rotated ? Vec2{region.size.y - pixel.y, pixel.x} : pixel;
    return (region.at + turned) / pageSizes[region.page];
}
