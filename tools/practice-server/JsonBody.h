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

    /// Keeps it an object when it becomes a member of other JSON. Boost.JSON 1.92 and newer would make a list
    /// of pairs.
    friend void tag_invoke(json::value_from_tag, json::value& to, const JsonBody& body) {
        to = static_cast<const json::object&>(body);
    }
};
