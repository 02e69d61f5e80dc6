#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Json;

/// Errors that the client itself detects. ApiError::errorCode contains them as small numbers, below all HTTP
/// statuses.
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
    /// 401 if the server refused the token. Otherwise the server's own error code if it sent one, or else the
    /// HTTP status, an ApiErrorKind, or 0 if there was no response.
    std::int64_t errorCode = 0;
    /// Short and without the server's own markup, so that it fits into a popup.
    std::string errorMessage;
    /// The body of the failed response
    std::optional<std::string> json;
    /// The HTTP status; 0 if there was no answer
    int status = 0;
    /// Whether the message comes from the server and is meant for players
    bool isExplained = false;

    static ApiError Create(std::int64_t code, std::string message, std::optional<std::string> json = {});
    static ApiError Create(ApiErrorKind kind, std::string message, std::optional<std::string> json = {});
    /// Removes markup and shortens the text, which may be a whole web page, so that it fits into a popup.
    static std::string Plain(std::string_view text);

    /// Whether the server refused the request and says why.
    bool IsRefusal() const { return status >= 400 && status < 500 && isExplained; }
    /// Whether no server answered.
    bool IsUnanswered() const {
        return status == 0 && (Is(ApiErrorKind::RequestFailed) || Is(ApiErrorKind::RequestTimeout));
    }
    /// What the error is about, according to the server: a creature's id, or a message for each field
    /// that was sent.
    Json GetDetails() const;
    bool Is(ApiErrorKind kind) const { return errorCode == static_cast<std::int64_t>(kind); }
    /// "[404] Not found"
    std::string ToString() const;
};
