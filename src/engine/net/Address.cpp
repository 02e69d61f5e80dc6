/*
 * Splits web addresses into parts, puts them together again, compares them, and escapes text to be
 * inserted into them. Parse leaves the splitting to curl and stores scheme and host in lower case,
 * which lets the other methods compare them directly. A port of 0 means that the address names
 * none; EffectivePort then takes the scheme's usual one.
 */
#include "engine/net/Address.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <iterator>
#include <memory>
#include <stdexcept>

namespace {

struct Scheme {
    std::string_view name;
    int port;
    bool isTls;
};

constexpr Scheme schemes[] = {
    {"http", 80, false}, {"https", 443, true}, {"ws", 80, false}, {"wss", 443, true}};

// The name must be in lower case already. Returns null for an unknown scheme.
const Scheme* FindScheme(std::string_view name) {
    const auto found = std::ranges::find(schemes, name, &Scheme::name);
    return found == std::end(schemes) ? nullptr : found;
}

// Changes ASCII letters only, whatever the locale.
std::string Lower(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + ('a' - 'A'));
    }
    return text;
}

// Returns an empty text if the address lacks this part. curl allocates the text, so it must be
// freed with curl_free once it is copied.
std::string Part(CURLU* url, CURLUPart part) {
    char* text = nullptr;
    if (curl_url_get(url, part, &text, 0) != CURLUE_OK) return {};
    const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
    return text;
}

// The characters that may stand unescaped anywhere in an address. "/", "&" and "=" aren't among
// them, so a value can't end its part early.
bool IsPlain(char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
           c == '.' || c == '_' || c == '~';
}

/// Web sockets begin as HTTP requests to the same server.
std::string_view HttpSchemeOf(std::string_view scheme) {
    if (scheme == "ws") return "http";
    if (scheme == "wss") return "https";
    return scheme;
}

/// Returns the character that is escaped at this position by "%" and two digits; nothing if there is none.
std::optional<char> ReadEscape(std::string_view text, std::size_t at) {
    if (text[at] != '%' || at + 2 >= text.size()) return {};
    const char* const begin = text.data() + at + 1;
    const char* const end = begin + 2;
    unsigned char code = 0;
    // Both digits must be read: "%4G" stops after the 4 and isn't an escape.
    if (std::from_chars(begin, end, code, 16).ptr != end) return {};
    return static_cast<char>(code);
}

std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (IsPlain(c)) {
            escaped += c;
        } else {
            // Each byte is escaped by itself, so "é" in UTF-8 becomes "%C3%A9". Without the cast,
            // bytes above 127 could count as negative.
            fmt::format_to(std::back_inserter(escaped), "%{:02X}", static_cast<unsigned char>(c));
        }
    }
    return escaped;
}

} // namespace

std::optional<Address> Address::Parse(std::string_view text) {
    // Addresses never contain blanks or control characters. Such characters could be an attempt
    // to inject headers.
    if (std::ranges::any_of(text, [](unsigned char c) { return c <= 0x20 || c == 0x7f; })) return {};

    // Use the parser of the library that sends the requests, so that both agree on the host.
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    // Accepts schemes that curl can't request itself, refuses addresses with a user name, and
    // keeps "." and ".." in paths as written. A text without a scheme is an error.
    constexpr unsigned flags = CURLU_NON_SUPPORT_SCHEME | CURLU_DISALLOW_USER | CURLU_PATH_AS_IS;
    if (curl_url_set(url.get(), CURLUPART_URL, std::string(text).c_str(), flags) != CURLUE_OK) return {};

    Address address;
    address.scheme = Lower(Part(url.get(), CURLUPART_SCHEME));
    address.host = Lower(Part(url.get(), CURLUPART_HOST));
    // The brackets of an IPv6 address don't belong to the host.
    if (address.host.starts_with('[')) address.host = address.host.substr(1, address.host.size() - 2);
    const std::string port = Part(url.get(), CURLUPART_PORT);
    // Without a port there are no digits to read, and `port` keeps its initial value.
    std::from_chars(port.data(), port.data() + port.size(), address.port);
    address.path = Part(url.get(), CURLUPART_PATH);
    address.query = Part(url.get(), CURLUPART_QUERY);
    address.fragment = Part(url.get(), CURLUPART_FRAGMENT);
    return address;
}

std::string Address::Text() const {
    std::string text = scheme + "://" + HostAndPort() + path;
    if (!query.empty()) text += "?" + query;
    if (!fragment.empty()) text += "#" + fragment;
    return text;
}

std::string Address::HostAndPort() const {
    // Only IPv6 addresses contain a colon. They get back the brackets that Parse removed: "::1"
    // with port 8080 becomes "[::1]:8080".
    std::string text = host.find(':') == std::string::npos ? host : "[" + host + "]";
    if (port != 0) text += ":" + std::to_string(port);
    return text;
}

int Address::EffectivePort() const {
    if (port != 0) return port;
    const Scheme* known = FindScheme(scheme);
    return known ? known->port : 0;
}

bool Address::IsTls() const {
    const Scheme* known = FindScheme(scheme);
    return known && known->isTls;
}

bool Address::IsLoopback() const {
    if (host == "localhost" || host == "::1") return true;
    // Digits and dots only, since "127.example.com" is an ordinary name.
    return host.starts_with("127.") && host.find_first_not_of("0123456789.") == std::string::npos;
}

bool Address::IsSameOrigin(const Address& other) const {
    return HttpSchemeOf(scheme) == HttpSchemeOf(other.scheme) && host == other.host &&
           EffectivePort() == other.EffectivePort();
}

std::string Address::EscapePathPart(std::string_view text) {
    // Escape leaves dots alone, but these two parts would then be read as steps within the path.
    if (text == ".") return "%2E";
    if (text == "..") return "%2E%2E";
    return Escape(text);
}

// Fills each "{}" in turn: "/rooms/{}/users/{}" with "a b" and "7" gives "/rooms/a%20b/users/7".
// Surplus texts throw; surplus marks stay in the result.
std::string Address::Fill(std::string_view pattern, std::initializer_list<std::string_view> texts) {
    std::string filled;
    for (const std::string_view text : texts) {
        const std::size_t mark = pattern.find("{}");
        if (mark == pattern.npos) throw std::invalid_argument("more values than {} in an address");
        filled += pattern.substr(0, mark);
        filled += EscapePathPart(text);
        // Continues behind the mark, so inserted text is never searched for marks.
        pattern.remove_prefix(mark + 2);
    }
    return filled.append(pattern);
}

std::string Address::EscapeQueryPart(std::string_view text) {
    return Escape(text);
}

// Returns the pairs without a leading "?". A value "a&b" named "q" gives "q=a%26b".
std::string Address::Query(const Pairs& pairs) {
    std::string query;
    for (const auto& [name, value] : pairs) {
        if (!query.empty()) query += '&';
        query += Escape(name) + '=' + Escape(value);
    }
    return query;
}

// Decodes once: "%2541" becomes "%41". Incomplete escapes, as in "100%", stay as they are, and so
// does "+".
std::string Address::Unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const std::optional<char> escaped = ReadEscape(text, i);
        plain += escaped.value_or(text[i]);
        // Skips the two digits; the loop itself steps over the "%".
        if (escaped) i += 2;
    }
    return plain;
}
