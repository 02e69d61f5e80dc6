/*
 * Keeps the words of the command line in one shared list and searches it for switches and their
 * values. Read has to run first; before that, every search finds nothing. TakeValue changes the
 * list, so later calls no longer see what it took.
 */
#include "startup/CommandLine.h"

#include <algorithm>
#include <vector>

namespace CommandLine {

static std::vector<std::string> words;

void Read(int count, char** arguments) {
    words.assign(arguments, arguments + count);
}

bool Has(std::string_view name) {
    return std::ranges::find(words, name) != words.end();
}

/// Returns the argument that follows the switch `name`, or words.end() if there is none.
static std::vector<std::string>::iterator FindValue(std::string_view name) {
    const auto found = std::ranges::find(words, name);
    // A switch in last place has no value: found + 1 is then words.end().
    return found == words.end() ? found : found + 1;
}

std::optional<std::string> GetValue(std::string_view name) {
    const auto value = FindValue(name);
    if (value == words.end()) return std::nullopt;
    return *value;
}

std::optional<std::string> TakeValue(std::string_view name) {
    const auto found = FindValue(name);
    if (found == words.end()) return std::nullopt;
    const std::string value = *found;
    // Removes the switch and its value, as the end of the range is exclusive. The value is copied
    // first because erasing invalidates the iterator.
    words.erase(found - 1, found + 1);
    return value;
}

} // namespace CommandLine
