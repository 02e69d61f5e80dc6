#pragma once

#include "engine/data/Json.h"

/// What a JSON value consists of, one after the other. Texts, trees and records tell it (the functions below
/// and JsonRecord), and texts, trees and records are made of it (JsonWriter, JsonBuilder, RecordReader), so
/// that each becomes each other without a step between.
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

    /// Tells a text. False when it is not JSON: what was told until then holds, and `error`, where given,
    /// says what is wrong and where.
    static bool Parse(std::string_view text, JsonEvents& to, std::string* error);
    /// Tells a tree.
    static void Emit(const Json& json, JsonEvents& to);
};
