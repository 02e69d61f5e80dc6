#pragma once

#include <boost/json/fwd.hpp>

struct Request;

namespace json = boost::json;

/// The part of a list that was asked for, and what clients need to go on from there.
json::object Page(const json::array& list, long offset, long limit);

/// The same with the offset and limit of the request's query; without a limit it is the whole rest.
json::object Page(const json::array& list, const Request& request);

/// The entries whose member is among the query's values of that name: "?clientIDs=a&clientIDs=b".
json::array FilterByQuery(const json::array& list, const char* member, const Request& request,
                          const char* name);
