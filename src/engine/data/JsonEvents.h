#pragma once

#include "engine/data/Json.h"

/// Receives the parts of a JSON value, one after the other. They come from a text or a tree (see the
/// functions below) or from a record (JsonRecord). Receivers turn them into a text (JsonWriter), a tree
/// (JsonBuilder) or a record (RecordReader). So each form can be converted directly into any other.
class JsonEvents {
public:
    using Scalar = std::variant<std::nullptr_t, bool, std::int64_t, std::uint64_t, double, std::string_view>;

    virtual ~JsonEvents() = default;

    virtual void OnScalar(const Scalar& scalar) = 0;
    virtual void OnListBegin() = 0;
    virtual void OnListEnd() = 0;
    virtual void OnObjectBegin() = 0;
    virtual void OnKey(std::string_view key) = 0;
    virtual void OnObjectEnd() = 0;

    /// Parses a text and passes its parts to `to`. If the text isn't JSON, passes the valid parts at its
    /// start and returns false. `error`, if given, then says what is wrong and where.
    static bool Parse(std::string_view text, JsonEvents& to, std::string* error);
    /// Passes the parts of a tree to `to`.
    static void Emit(const Json& json, JsonEvents& to);
};
