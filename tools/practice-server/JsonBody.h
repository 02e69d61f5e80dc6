#pragma once

#include <boost/json.hpp>

namespace json = boost::json;

/// A request's JSON body. If a member is missing, `at` throws an error that names it.
class JsonBody : public json::object {
public:
    using json::object::object;
    JsonBody() = default;
    JsonBody(json::object members)
        : json::object(std::move(members)) {}

    const json::value& at(std::string_view name) const;
};
