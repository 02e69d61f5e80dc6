#include "matchmaking/views/RequestText.h"

#include "engine/data/Letters.h"

/// Removes everything up to the first `sign` from `text`, and returns the trimmed part before the sign.
static std::string TakeUntil(char sign, std::string_view& text) {
    const std::string_view part = text.substr(0, text.find(sign));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return std::string(Letters::Trim(part));
}

RequestText::RequestText(std::string_view text) {
    while (!text.empty()) {
        const std::string line = TakeUntil('\n', text);
        std::string_view rest = line;
        const std::string key = TakeUntil('=', rest);
        const std::string value = TakeUntil('=', rest);
        if (!key.empty() && !value.empty()) values[key] = value;
    }
}

std::string RequestText::Get(const std::string& key, const std::string& otherwise) const {
    const std::string* found = values.Find(key);
    return found ? *found : otherwise;
}
