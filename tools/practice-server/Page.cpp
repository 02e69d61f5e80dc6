/*
 * Cuts JSON lists down to what a request asks for, by position or by a member's value. Both ways
 * copy the entries and keep their order.
 */
#include "Page.h"

#include "Http.h"

#include <boost/json.hpp>

#include <algorithm>

json::object Page(const json::array& list, long offset, long limit) {
    const long count = static_cast<long>(list.size());
    // Clamping the offset first keeps the upper limit for the length from being negative. With 10
    // entries, offset 8 and limit 5 give 2 entries and no next page; offset 20 gives an empty page
    // at 10.
    const long from = std::clamp(offset, 0L, count), length = std::clamp(limit, 0L, count - from);
    return {{"items", json::array(list.begin() + from, list.begin() + from + length)},
            {"pagination", {{"offset", from}, {"limit", limit}, {"hasNext", from + length < count}}}};
}

json::object Page(const json::array& list, const Request& request) {
    return Page(list, request.QueryNumber("offset", 0),
                request.QueryNumber("limit", static_cast<long>(list.size())));
}

json::array FilterByQuery(const json::array& list, const char* member, const Request& request,
                          const char* name) {
    // Without the parameter the range is empty, so nothing is picked.
    const auto [first, last] = request.query.equal_range(name); // a query can repeat a parameter
    json::array picked;
    for (const json::value& entry : list) {
        const auto isNamed = [&](const auto& parameter) {
            return entry.at(member) == json::value(parameter.second);
        };
        if (std::any_of(first, last, isNamed)) picked.push_back(entry);
    }
    return picked;
}
