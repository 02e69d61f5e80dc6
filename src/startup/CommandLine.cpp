#include "startup/CommandLine.h"

#include <algorithm>
#include <vector>

namespace CommandLine {

static std::vector<std::string> words;

void Read(int count, char** given) {
    words.assign(given, given + count);
}

bool Has(std::string_view name) {
    return std::ranges::find(words, name) != words.end();
}

static std::size_t Find(std::string_view name) {
    std::size_t place = 0;
    while (place + 1 < words.size() && words[place] != name) ++place;
    return place;
}

std::optional<std::string> GetValue(std::string_view name) {
    const std::size_t place = Find(name);
    return place + 1 < words.size() ? std::optional(words[place + 1]) : std::nullopt;
}

std::optional<std::string> TakeValue(std::string_view name) {
    const auto value = GetValue(name);
    const auto place = words.begin() + static_cast<std::ptrdiff_t>(Find(name));
    if (value) words.erase(place, place + 2);
    return value;
}

} // namespace CommandLine
