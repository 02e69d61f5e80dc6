#pragma once

#include <boost/json/fwd.hpp>

struct Request;

namespace json = boost::json;

/// Returns the requested part of a list, and what clients need to request the next one.
json::object Page(const json::array& list, long offset, long limit);

/// Reads offset and limit from the request's query. Without a limit, returns all entries from the offset on.
json::object Page(const json::array& list, const Request& request);

/// Returns the entries whose `member` is among the query's values for `name`: "?clientIDs=a&clientIDs=b".
json::array FilterByQuery(const json::array& list, const char* member, const Request& request,
                          const char* name);
