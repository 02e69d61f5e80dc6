#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Reads records from JSON and writes them, directly from and to text. Works with all types that are
/// described by REFLECT, and with lists, ordered maps, optional and shared values of them.
///
///     std::optional<Tournament> tour = JsonRecord::Read<Tournament>(text);
///     std::string body = JsonRecord::ToText(*tour);
///
/// Keys match fields in any letter case, but an exact match comes first. Unknown keys are skipped, and
/// missing fields keep their values. Null clears texts, lists, maps, optional and shared values, and leaves
/// all others unchanged. Lists, maps and shared records are replaced; other records keep the fields that the
/// JSON doesn't mention. If a value doesn't fit, it is logged with its path, such as items[3].level, and the
/// rest is still read. A record without a REFLECT is logged, too, since nothing of it can be read or written.
///
/// Main thread only.
namespace JsonRecord {

/// Reads or writes the values of one type differently from the rules above.
struct Converter {
    const Type& type;
    /// Returns false if the value doesn't fit.
    bool (*read)(void* value, const Json& from) = nullptr;
    Json (*write)(const void* value) = nullptr;
};

struct ReadRules {
    /// For servers that send numbers and bools as text. JSON's own numbers and bools are converted to text
    /// first, so 1 isn't a bool. A value that can't be read, such as null, becomes zero.
    bool lenient = false;
    std::span<const Converter> converters;
};

struct WriteRules {
    /// Writes enumerations as names instead of numbers.
    bool enumNames = false;
    /// Leaves out members that are null.
    bool skipNull = false;
    std::span<const Converter> converters;
};

/// Fills a value of any described type. Returns false if the text isn't JSON, or if the value as a whole is
/// of another kind, such as a list instead of a record.
bool Fill(const Type& type, void* value, std::string_view text, const ReadRules& rules = {});
bool Fill(const Type& type, void* value, const Json& json, const ReadRules& rules = {});
std::string ToText(const Type& type, const void* value, const WriteRules& rules = {});
Json ToJson(const Type& type, const void* value, const WriteRules& rules = {});

/// A text, or a Json that has been parsed already.
template <class S>
concept Source = std::same_as<S, Json> || std::convertible_to<S, std::string_view>;

template <class T, Source S>
bool Fill(T& record, const S& source, const ReadRules& rules = {}) {
    if constexpr (std::same_as<S, Json>) {
        return Fill(TypeOf<T>(), &record, source, rules);
    } else {
        return Fill(TypeOf<T>(), &record, std::string_view(source), rules);
    }
}

/// Returns nothing if Fill returns false.
template <class T, Source S>
std::optional<T> Read(const S& source, const ReadRules& rules = {}) {
    std::optional<T> record(std::in_place);
    if (!Fill(*record, source, rules)) record.reset();
    return record;
}

template <class T>
std::string ToText(const T& record, const WriteRules& rules = {}) {
    return ToText(TypeOf<T>(), &record, rules);
}
template <class T>
Json ToJson(const T& record, const WriteRules& rules = {}) {
    return ToJson(TypeOf<T>(), &record, rules);
}

} // namespace JsonRecord
