#include "store/ApiError.h"

#include "engine/data/Json.h"
#include "engine/data/Letters.h"

#include <fmt/core.h>

std::string ApiError::Plain(std::string_view text) {
    constexpr std::size_t longest = 200;
    std::string plain;
    bool isInTag = false;
    for (const char letter : text) {
        if (letter == '<') isInTag = true;
        if (!isInTag) plain += letter;
        if (letter == '>') isInTag = false;
        if (plain.size() > 4 * longest) break;
    }
    const std::string_view trimmed = Letters::Trim(plain);
    return Letters::Utf16Length(trimmed) <= longest ? std::string(trimmed)
                                                    : std::string(Letters::Cut16(trimmed, 0, longest)) + "…";
}

ApiError ApiError::Create(std::int64_t code, std::string message, std::optional<std::string> json) {
    return {code, Plain(message), std::move(json)};
}

ApiError ApiError::Create(ApiErrorKind kind, std::string message, std::optional<std::string> json) {
    return Create(static_cast<std::int64_t>(kind), std::move(message), std::move(json));
}

Json ApiError::GetDetails() const {
    const Json body = Json::Parse(json.value_or(""));
    return body[body["_errorDetails"].IsNone() ? "errorDetails" : "_errorDetails"];
}

std::string ApiError::ToString() const {
    return fmt::format("[{}] {}", errorCode, errorMessage);
}
