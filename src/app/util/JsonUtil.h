#pragma once

#include "engine/core/Math.h"
#include "engine/data/JsonRecord.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Reads members of answers whose servers are careless about types: numbers as texts, texts as numbers. What
/// is missing or can't be read gives the value named last.
namespace JsonUtil {

/// Null is an empty text; anything else that is no text reads as it is written, true and false as "True" and
/// "False".
std::string GetString(const Json& object, std::string_view key, std::string_view otherwise = "");

/// Of a text the number that begins at its first digit or minus and reaches to its end: 12 for "Lv 12", none
/// for "12abc".
int GetInt(const Json& object, std::string_view key, int otherwise = 0);
std::int64_t GetLong(const Json& object, std::string_view key, std::int64_t otherwise = 0);
float GetFloat(const Json& object, std::string_view key, float otherwise = 0);

/// Numbers other than 0 are true, and the words true and false what they say.
bool GetBool(const Json& object, std::string_view key, bool otherwise = false);

/// Six hexadecimal digits without a number sign.
Color GetColor(const Json& object, std::string_view key, const Color& otherwise);

/// For JsonRecord, to read whole records of such answers in the same spirit.
inline constexpr JsonRecord::ReadRules GameJsonConverters{.lenient = true};

/// For JsonRecord, to write what a player has chosen: servers take an empty text for a choice, and null for
/// none.
std::span<const JsonRecord::Converter> NoneForEmpty();

/// Whether the text is a JSON object.
bool IsValidJson(std::string_view text);
bool IsValidJsonArray(std::string_view text);

/// What a signed token such as "head.payload.signature" says; absent when the text is none. The signature is
/// not tested.
Json DecodeTokenPayload(std::string_view token);

} // namespace JsonUtil

/// The same readers, as reducers and models call them.
namespace JsonTokenHelpers = JsonUtil;
