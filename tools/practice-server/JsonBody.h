#pragma once

#include <boost/json.hpp>

namespace json = boost::json;

/// The body of a request. Who lacks a member is told its name.
class JsonBody : public json::object {
public:
    using json::object::object;
    JsonBody() = default;
    JsonBody(json::object members)
        : json::object(std::move(members)) {}

    const json::value& at(std::string_view name) const;
};
