/*
 * Builds errors whose message fits into a popup, while `json` keeps the body whole. Both Create
 * overloads end in the one that takes a number, which passes the message through Plain.
 */
#include "store/ApiError.h"

#include "engine/data/Json.h"
#include "engine/data/Letters.h"

#include <fmt/core.h>

std::string ApiError::Plain(std::string_view text) {
    constexpr std::size_t maxLength = 200;
    constexpr std::size_t maxBytesPerLetter = 4;
    std::string plain;
    bool isInTag = false;
    for (const char letter : text) {
        // The flag is set before the letter is added and reset after it, so both brackets
        // disappear along with what is between them. A "<" that is never closed drops the rest of
        // the text: "a < b" becomes "a".
        if (letter == '<') isInTag = true;
        if (!isInTag) plain += letter;
        if (letter == '>') isInTag = false;
        if (plain.size() > maxBytesPerLetter * maxLength) break; // long enough in any script
    }
    const std::string_view trimmed = Letters::Trim(plain);
    if (Letters::Utf16Length(trimmed) <= maxLength) return std::string(trimmed);
    return std::string(Letters::Utf16Substring(trimmed, 0, maxLength)) + "…";
}

ApiError ApiError::Create(std::int64_t code, std::string message, std::optional<std::string> json) {
    return {.errorCode = code, .errorMessage = Plain(message), .json = std::move(json)};
}

ApiError ApiError::Create(ApiErrorKind kind, std::string message, std::optional<std::string> json) {
    return Create(static_cast<std::int64_t>(kind), std::move(message), std::move(json));
}

Json ApiError::GetDetails() const {
    const Json body = Json::Parse(json.value_or(""));
    const Json& details = body["_errorDetails"];
    // "errorDetails" counts only if the body has no "_errorDetails".
    return details.IsNone() ? body["errorDetails"] : details;
}

std::string ApiError::ToString() const {
    return fmt::format("[{}] {}", errorCode, errorMessage);
}
