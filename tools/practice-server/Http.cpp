#include "Http.h"

#include "JsonBody.h"

#include <algorithm>
#include <charconv>

namespace {

/// Decodes "%20" and so on. Invalid codes stay as they are.
std::string Decode(std::string_view text) {
    std::string decoded;
    for (size_t at = 0; at < text.size(); at++) {
        const std::string_view code = text.substr(at, 3); // perhaps "%20" or the like
        const char* end = code.data() + code.size();
        unsigned value = 0;
        bool isEscape = code.size() == 3 && code[0] == '%';
        // Both digits must be hexadecimal.
        if (isEscape) isEscape = std::from_chars(code.data() + 1, end, value, 16).ptr == end;
        if (isEscape) {
            decoded += static_cast<char>(value);
            at += 2;
        } else {
            decoded += text[at];
        }
    }
    return decoded;
}

/// In a query, "+" also stands for a space.
std::string DecodeQuery(std::string text) {
    std::ranges::replace(text, '+', ' ');
    return Decode(text);
}

/// Removes the text up to and including the sign. Returns it without the sign.
std::string_view TakeUntil(char sign, std::string_view& text) {
    const std::string_view taken = text.substr(0, text.find(sign));
    text.remove_prefix(std::min(taken.size() + 1, text.size()));
    return taken;
}

} // namespace

void Request::SetTarget(std::string_view target) {
    path = Decode(TakeUntil('?', target));
    while (!target.empty()) {
        std::string_view value = TakeUntil('&', target);     // "name=value"
        const std::string_view name = TakeUntil('=', value); // also removes the name from `value`
        if (!name.empty()) query.emplace(DecodeQuery(std::string(name)), DecodeQuery(std::string(value)));
    }
}

std::string Request::Header(const std::string& name) const {
    const auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

std::string Request::Query(const std::string& name) const {
    const auto found = query.find(name);
    return found == query.end() ? "" : found->second;
}

long Request::QueryNumber(const std::string& name, long otherwise) const {
    const std::string text = Query(name);
    long number = otherwise;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

JsonBody Request::ParseBody() const {
    boost::system::error_code error;
    json::value value = json::parse(body, error);
    return !error && value.is_object() ? std::move(value.get_object()) : json::object();
}

const json::value& JsonBody::at(std::string_view name) const {
    if (const json::value* value = if_contains(name)) return *value;
    throw GameError(400, 400001, "The request lacks \"" + std::string(name) + "\"");
}

Response Json(const json::value& value, int status) {
    Response response;
    response.status = status;
    response.body = json::serialize(value);
    return response;
}

RequestError GameError(int status, int code, std::string_view message) {
    // The servers have never agreed on the name of the code.
    return {Json({{code % 2 == 0 ? "_error" : "_errorCode", code}, {"_errorMessage", message}}, status)};
}
