#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A web address, divided into its parts. Use only these functions to escape text that becomes a part
/// of an address:
///
///     base + Address::Fill("/guilds/{}/users?", {id}) + Address::Query({{"name", name}, {"limit", "20"}})
struct Address {
    std::string scheme; ///< In lower case.
    std::string host;   ///< In lower case; an IPv6 address without its brackets.
    int port = 0;       ///< 0 if the address names none.
    std::string path = "/";
    std::string query;    ///< Without its "?", still escaped.
    std::string fragment; ///< Without its "#", still escaped.

    /// Returns nothing if the text isn't an absolute address. An address with a user name before the host is
    /// refused, too: we never send one, and it could disguise the host.
    static std::optional<Address> Parse(std::string_view text);
    std::string Text() const;
    /// "example.com" or "example.com:8080", as in the text.
    std::string HostAndPort() const;

    /// The port in the address, or else the default port of the scheme.
    int EffectivePort() const;
    /// Whether the scheme is "https" or "wss".
    bool IsTls() const;
    /// Whether the host is this device.
    bool IsLoopback() const;
    /// Whether scheme, host and port are the same, so that data for one address may be sent to the other.
    /// "ws" counts as "http", and "wss" as "https".
    bool IsSameOrigin(const Address& other) const;

    using Pairs = std::vector<std::pair<std::string, std::string>>;

    /// Escapes a text that becomes one segment of a path. Not even ".." can add or skip segments.
    static std::string EscapePathPart(std::string_view text);
    /// Replaces each "{}" in the pattern by the next text, escaped as a path segment.
    static std::string Fill(std::string_view pattern, std::initializer_list<std::string_view> texts);
    /// Escapes a text that becomes a name or a value in a query.
    static std::string EscapeQueryPart(std::string_view text);
    /// Returns a whole query such as "a=1&b=x%20y". The names and values mustn't be escaped yet.
    static std::string Query(const Pairs& pairs);
    /// Reverses both kinds of escaping. A "+" isn't changed, nor is a "%" without two digits.
    static std::string Unescape(std::string_view text);
};
