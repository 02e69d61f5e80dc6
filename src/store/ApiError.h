#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Json;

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
    /// The HTTP status, 0 without an answer, or an ApiErrorKind; the server's own number when it tells one.
    std::int64_t errorCode = 0;
    /// Short and without marks of the server's own, whatever came.
    std::string errorMessage;
    /// The body of the failed answer.
    std::optional<std::string> json;
    /// The HTTP status; 0 without an answer.
    int status = 0;
    /// The message is the server's own, for players to read.
    bool isExplained = false;

    static ApiError Create(std::int64_t code, std::string message, std::optional<std::string> json = {});
    static ApiError Create(ApiErrorKind kind, std::string message, std::optional<std::string> json = {});
    /// What fits into a popup of a text that may be a whole web page.
    static std::string Plain(std::string_view text);

    /// What was asked for can't be, and the server says why.
    bool IsRefusal() const { return status >= 400 && status < 500 && isExplained; }
    /// Nobody has answered.
    bool IsSilence() const {
        return status == 0 && (Is(ApiErrorKind::RequestFailed) || Is(ApiErrorKind::RequestTimeout));
    }
    /// What the server says that it is about: a creature's number, or a text for each thing that was sent.
    Json GetDetails() const;
    bool Is(ApiErrorKind kind) const { return errorCode == static_cast<std::int64_t>(kind); }
    /// "[404] Not found"
    std::string ToString() const;
};
