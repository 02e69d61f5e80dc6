#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What the client itself finds wrong with an answer. Shares one row of numbers with the HTTP status.
enum class ApiErrorKind {
    RequestFailed,
    RequestTimeout,
    RequestNotJson,
    RequestNotValidFormat,
    ValidationFailed,
    FileNotFound,
    FileInvalid
};

/// Why an action failed.
struct ApiError {
    /// The HTTP status, 0 without an answer, or an ApiErrorKind.
    std::int64_t errorCode = 0;
    std::string errorMessage;
    /// The body of the failed answer.
    std::optional<std::string> json;

    static ApiError Create(std::int64_t code, std::string message, std::optional<std::string> json = {});
    static ApiError Create(ApiErrorKind kind, std::string message, std::optional<std::string> json = {});

    bool Is(ApiErrorKind kind) const { return errorCode == static_cast<std::int64_t>(kind); }
    /// "[404] Not found"
    std::string ToString() const;
};
