#pragma once

#include "engine/core/Math.h"
#include "engine/data/JsonRecord.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Reads members from servers that mix up types: numbers as strings, strings as numbers. Returns `otherwise`
/// if a member is missing or can't be read.
namespace JsonUtil {

/// Converts null to an empty string, true and false to "True" and "False", and other values to JSON text.
std::string GetString(const Json& object, std::string_view key, std::string_view otherwise = "");

/// In a string, the number has to start at the first digit or minus sign and extend to the end: "Lv 12" is
/// read as 12, but "12abc" can't be read.
int GetInt(const Json& object, std::string_view key, int otherwise = 0);
std::int64_t GetLong(const Json& object, std::string_view key, std::int64_t otherwise = 0);
float GetFloat(const Json& object, std::string_view key, float otherwise = 0);

/// Numbers are true unless they are 0; strings have to say "true" or "false".
bool GetBool(const Json& object, std::string_view key, bool otherwise = false);

/// The member must consist of six hex digits, without "#".
Color GetColor(const Json& object, std::string_view key, const Color& otherwise);

/// JsonRecord's rules for reading records from servers that send numbers and bools as strings.
inline constexpr JsonRecord::ReadRules GameJsonConverters{.lenient = true};

/// Lets JsonRecord write empty strings as null. Use it for fields with a player's choice: servers expect null
/// if the player hasn't chosen anything.
std::span<const JsonRecord::Converter> EmptyTextsAsNull();

/// Whether the text is a JSON object.
bool IsValidJson(std::string_view text);
bool IsValidJsonArray(std::string_view text);

/// Decodes the payload of a signed token, which has the form "head.payload.signature". Absent if the text
/// isn't a token. Doesn't check the signature.
Json DecodeTokenPayload(std::string_view token);

} // namespace JsonUtil

/// Another name for the same functions.
namespace JsonTokenHelpers = JsonUtil;
