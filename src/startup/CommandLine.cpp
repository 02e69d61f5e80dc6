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

std::optional<std::string> GetValue(std::string_view name) {
    for (std::size_t i = 0; i + 1 < words.size(); ++i) {
        if (words[i] == name) return words[i + 1];
    }
    return {};
}

} // namespace CommandLine
