/*
 * Keeps headers in a list with at most one entry per name, which is searched from the start and
 * compared without regard to case. Headers enter it in two ways: Set checks what is to be sent and
 * replaces an older entry, while AddReceived is lenient and joins repeated values.
 */
#include "engine/net/WebHeaders.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::string_view white = " \t\r\n";

// Changes ASCII letters only, so the result doesn't depend on the locale.
char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

bool SameName(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, Lower, Lower);
}

bool StartsWith(std::string_view name, std::string_view start) {
    return name.size() >= start.size() && SameName(name.substr(0, start.size()), start);
}

bool IsNameCharacter(char c) {
    return (c >= '0' && c <= '9') || (Lower(c) >= 'a' && Lower(c) <= 'z') ||
           std::string_view("!#$%&'*+-.^_`|~").find(c) != std::string_view::npos;
}

bool IsValueCharacter(char c) {
    // Where char is signed, bytes from 0x80 on, as in UTF-8 text, would be negative and fail the
    // comparison without this cast.
    const auto code = static_cast<unsigned char>(c);
    return (code >= 0x20 && code != 0x7f) || c == '\t';
}

/// Whether the connection sets this header itself.
bool IsReserved(std::string_view name) {
    static constexpr std::array names = {
        "Accept-Encoding", "Connection", "Content-Length",    "Expect",  "Host",
        "Keep-Alive",      "TE",         "Transfer-Encoding", "Trailer", "Upgrade"};
    return StartsWith(name, "Proxy-") || StartsWith(name, "Sec-") ||
           std::ranges::any_of(names, [&](std::string_view reserved) { return SameName(name, reserved); });
}

std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(white);
    if (first == std::string_view::npos) return {};
    // For " a b ", first is 1 and the last match is 3, which gives the 3 characters "a b".
    return text.substr(first, text.find_last_not_of(white) - first + 1);
}

} // namespace

bool WebHeaders::Set(std::string_view name, std::string_view value) {
    if (name.empty() || !std::ranges::all_of(name, IsNameCharacter)) return false;
    // The value is checked before it is trimmed, so even a line break at its end is refused.
    // Otherwise, a value could add header lines of its own.
    if (!std::ranges::all_of(value, IsValueCharacter) || IsReserved(name)) return false;
    // Removing comes after all checks, so a refused call leaves the old value in place.
    Remove(name);
    list.emplace_back(name, Trim(value));
    return true;
}

void WebHeaders::Remove(std::string_view name) {
    std::erase_if(list, [&](const auto& header) { return SameName(header.first, name); });
}

std::string_view WebHeaders::Get(std::string_view name) const {
    const auto found =
        std::ranges::find_if(list, [&](const auto& header) { return SameName(header.first, name); });
    // The view points into the list and is valid only until the headers change. Has tells an empty
    // value from a missing header.
    return found == list.end() ? std::string_view() : found->second;
}

bool WebHeaders::Has(std::string_view name) const {
    return std::ranges::any_of(list, [&](const auto& header) { return SameName(header.first, name); });
}

void WebHeaders::AddReceived(std::string_view line) {
    const auto colon = line.find(':');
    // This skips a status line such as "HTTP/1.1 200 OK" and the empty line after the headers.
    if (colon == std::string_view::npos || colon == 0) return;
    const std::string_view name = line.substr(0, colon);
    const std::string_view value = Trim(line.substr(colon + 1));
    const auto found =
        std::ranges::find_if(list, [&](const auto& header) { return SameName(header.first, name); });
    if (found == list.end()) {
        list.emplace_back(name, value);
    } else {
        found->second.append(", ").append(value);
    }
}
