/*
 * Gives Padding a text form for reflection. Writing produces all four numbers, in the order in
 * which reading expects them.
 */
#include "engine/ui/Padding.h"

#include "engine/core/Reflect.h"

#include <fmt/format.h>

#include <charconv>

namespace {

bool ReadPadding(void* value, std::string_view text) {
    float numbers[4] = {};
    int count = 0;
    const char* at = text.data();
    const char* end = at + text.size();
    while (at != end) {
        if (*at == ' ') {
            ++at;
            continue;
        }
        if (count == 4) return false;
        const auto [stop, error] = std::from_chars(at, end, numbers[count]);
        // A number has to end at a space or at the end of the text, so "24px" and "24,16" fail.
        if (error != std::errc() || (stop != end && *stop != ' ')) return false;
        at = stop;
        ++count;
    }
    const auto [a, b, c, d] = numbers;
    // The target is assigned only after the whole text has been read, so a failed read leaves it
    // unchanged. An empty text and three numbers fail too.
    auto& padding = *static_cast<Padding*>(value);
    if (count == 1) {
        padding = {.left = a, .right = a, .top = a, .bottom = a};
    } else if (count == 2) {
        padding = {.left = a, .right = a, .top = b, .bottom = b};
    } else if (count == 4) {
        padding = {.left = a, .right = b, .top = c, .bottom = d};
    } else {
        return false;
    }
    return true;
}

std::string WritePadding(const void* value) {
    const auto& padding = *static_cast<const Padding*>(value);
    return fmt::format("{} {} {} {}", padding.left, padding.right, padding.top, padding.bottom);
}

} // namespace

REFLECT(Padding) {
    FIELDS(left, right, top, bottom);
    type.TextForm(&ReadPadding, &WritePadding);
}
