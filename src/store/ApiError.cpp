#include "store/ApiError.h"

#include <fmt/core.h>

ApiError ApiError::Create(std::int64_t code, std::string message, std::optional<std::string> json) {
    return {code, std::move(message), std::move(json)};
}

ApiError ApiError::Create(ApiErrorKind kind, std::string message, std::optional<std::string> json) {
    return Create(static_cast<std::int64_t>(kind), std::move(message), std::move(json));
}

std::string ApiError::ToString() const {
    return fmt::format("[{}] {}", errorCode, errorMessage);
}
