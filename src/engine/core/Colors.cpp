/*
 * Converts colours, vectors and rectangles to and from text, and registers these conversions with
 * the reflection of each type. Color goes through Colors::Read and Colors::Write, while Vec2 and
 * Rect share ReadNumbers. The readers parse into local variables and assign the target only on
 * success, so a failed read leaves the old value. Named colours live in one table, which Name
 * extends and Read searches; Write always returns digits, not a name.
 */
#include "engine/core/Colors.h"

#include "engine/core/Reflect.h"

#include <charconv>
#include <map>

namespace Colors {

namespace {

// The transparent comparison lets Read search with a string_view without building a string.
std::map<std::string, Color, std::less<>>& Names() {
    static std::map<std::string, Color, std::less<>> names = {
        {"white", {1, 1, 1, 1}},
        {"black", {0, 0, 0, 1}},
        {"clear", {1, 1, 1, 0}},
    };
    return names;
}

} // namespace

bool Read(std::string_view text, Color& color) {
    if (!text.starts_with('#')) {
        const auto named = Names().find(text);
        if (named == Names().end()) return false;
        color = named->second;
        return true;
    }
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return false;
    const std::size_t digitsPerPart = isShort ? 1 : 2;
    // Alpha stays 1 if the text has only three parts.
    float parts[4] = {1, 1, 1, 1};
    for (std::size_t i = 0; i < text.size() / digitsPerPart; ++i) {
        unsigned value = 0;
        const char* begin = text.data() + i * digitsPerPart;
        // Parsing stops at the first character that isn't a hex digit, so "1G" ends early and is
        // rejected.
        if (std::from_chars(begin, begin + digitsPerPart, value, 16).ptr != begin + digitsPerPart)
            return false;
        // Dividing by the largest value makes both forms agree: "8" gives 8/15 and "88" gives
        // 136/255, both about 0.533.
        parts[i] = static_cast<float>(value) / (isShort ? 15.0f : 255.0f);
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

std::string Write(const Color& color) {
    const auto part = [](float value) {
        // Clamping keeps each part at two digits. For example, 0.5 becomes 127.5, is rounded to
        // 128 and written as "80".
        return static_cast<int>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
    };
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", part(color.r), part(color.g), part(color.b),
                       part(color.a));
}

void Name(std::string name, const Color& color) {
    // Replaces an existing colour of that name. A name that starts with '#' would never be found,
    // since Read takes it for digits.
    Names().insert_or_assign(std::move(name), color);
}

} // namespace Colors

REFLECT(Color) {
    FIELDS(r, g, b, a);
    type.TextForm(
        [](void* value, std::string_view text) { return Colors::Read(text, *static_cast<Color*>(value)); },
        [](const void* value) { return Colors::Write(*static_cast<const Color*>(value)); });
}

namespace {

/// Reads numbers separated by commas or blanks. Returns false if there aren't exactly `numbers.size()`.
bool ReadNumbers(std::string_view text, std::span<float> numbers) {
    const char* at = text.data();
    const char* const end = at + text.size();
    for (float& number : numbers) {
        while (at != end && (*at == ' ' || *at == ',')) ++at;
        const auto [stop, error] = std::from_chars(at, end, number);
        if (error != std::errc()) return false;
        at = stop;
    }
    // Anything after the last number fails, even a blank: "1, 2" is read as two numbers, but
    // "1,2," isn't.
    return at == end;
}

} // namespace

REFLECT(Vec2) {
    FIELDS(x, y);
    type.TextForm(
        [](void* value, std::string_view text) {
            float read[2];
            if (!ReadNumbers(text, read)) return false;
            *static_cast<Vec2*>(value) = {read[0], read[1]};
            return true;
        },
        [](const void* value) {
            const auto& vector = *static_cast<const Vec2*>(value);
            return fmt::format("{},{}", vector.x, vector.y);
        });
}

REFLECT(Rect) {
    FIELDS(x, y, width, height);
    type.TextForm(
        [](void* value, std::string_view text) {
            float read[4];
            if (!ReadNumbers(text, read)) return false;
            *static_cast<Rect*>(value) = {read[0], read[1], read[2], read[3]};
            return true;
        },
        [](const void* value) {
            const auto& rect = *static_cast<const Rect*>(value);
            return fmt::format("{},{},{},{}", rect.x, rect.y, rect.width, rect.height);
        });
}
