#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Reads described records (see Reflect.h) from JSON and writes them, straight from and to text. Lists,
/// ordered maps, optional and shared values of them too.
///
///     std::optional<Tournament> tour = JsonRecord::Read<Tournament>(text);
///     std::string body = JsonRecord::ToText(*tour);
///
/// A key finds its field in any letter case, an exact one first; keys without a field are passed over, and
/// fields without a key keep what they have. Null empties texts, lists, maps, optional and shared values and
/// leaves all else as it is. Given lists and maps replace the old ones, given records are filled over the
/// old. A value that doesn't fit is logged with its path (items[3].level) and the rest is read all the same.
/// A record without a description is logged too, since nothing of it is read or written.
/// Main thread only.
namespace JsonRecord {

/// How values of one type are read or written differently from the rule.
struct Converter {
    const Type& type;
    /// False when the value doesn't fit.
    bool (*read)(void* value, const Json& from) = nullptr;
    Json (*write)(const void* value) = nullptr;
};

struct ReadRules {
    /// For servers that send numbers and switches as texts: each is read from its text form alone (so 1 is no
    /// bool), and one that can't be read becomes zero.
    bool lenient = false;
    std::span<const Converter> converters;
};

struct WriteRules {
    /// Enumerations as their names rather than numbers.
    bool enumNames = false;
    /// Leaves out members that are none.
    bool skipNone = false;
    std::span<const Converter> converters;
};

/// Fills any described value. False when the text is not JSON, or holds another kind of value than wanted.
bool Fill(const Type& type, void* value, std::string_view text, const ReadRules& rules = {});
bool Fill(const Type& type, void* value, const Json& json, const ReadRules& rules = {});
std::string ToText(const Type& type, const void* value, const WriteRules& rules = {});
Json ToJson(const Type& type, const void* value, const WriteRules& rules = {});

/// A text, or a Json that is already there.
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

/// None when the source is not JSON, or holds another kind of value than wanted.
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
