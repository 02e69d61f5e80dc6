/*
 * Keeps the latest 200 requests as JSON text, except those under /practice/; Add() replaces secret
 * values before it stores an entry, and ToJson() joins the stored texts into an array.
 */
#include "RequestLog.h"

#include "JsonBody.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace {

bool IsSecret(std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    // Parts of names count, so "accessToken" is hidden, and so is "monkey".
    return std::ranges::any_of(
        std::initializer_list<const char*>{"token", "password", "passcode", "session", "key"},
        [&](const char* part) { return name.find(part) != std::string::npos; });
}

void Hide(json::value& value) {
    if (value.is_array()) {
        for (json::value& element : value.get_array()) Hide(element);
    } else if (value.is_object()) {
        for (auto& [name, member] : value.get_object()) {
            if (IsSecret(name)) {
                // Replaces the whole value, even an object or array.
                member = "hidden";
            } else {
                Hide(member);
            }
        }
    }
}

} // namespace

void RequestLog::Add(const Request& request, int status) {
    if (request.path.starts_with("/practice/")) return;
    json::object query;
    for (const auto& [name, value] : request.query) query[name] = value;
    json::value entry{{"method", request.method},
                      {"path", request.path},
                      {"query", query},
                      {"body", request.ParseBody()},
                      {"signedIn", !request.Header("authorization").empty()},
                      {"status", status}};
    // Must come before serialize(), since entries are stored as finished text.
    Hide(entry);
    entries.push_back(json::serialize(entry));
    if (entries.size() > 200) entries.pop_front();
}

std::string RequestLog::ToJson() const {
    // Without entries, this gives "[]".
    return fmt::format("[{}]", fmt::join(entries, ",\n"));
}
