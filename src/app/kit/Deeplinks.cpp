#include "app/kit/Deeplinks.h"

#include "engine/net/Address.h"

#include <ranges>

namespace Deeplinks {

std::string launchAddress;
Event<const std::string&> onActivated;

Json ParseQuery(std::string_view link) {
    const std::size_t mark = link.find('?');
    if (mark == std::string_view::npos) return {};
    std::string_view query = link.substr(mark + 1);
    query = query.substr(0, query.find('?')); // a second "?" ends the query

    Json pairs = Json::Object();
    for (const auto part : std::views::split(query, '&')) {
        const std::string_view pair(part.begin(), part.end());
        const std::size_t equals = pair.find('=');
        const std::string_view key = pair.substr(0, equals);
        // A key without a value, or one that is repeated, makes the whole query invalid.
        if (equals == std::string_view::npos || !pairs[key].IsAbsent()) return {};
        std::string_view value = pair.substr(equals + 1);
        value = value.substr(0, value.find('=')); // a second "=" ends the value
        pairs.Set(key, Address::Unescape(value));
    }
    return pairs;
}

} // namespace Deeplinks
