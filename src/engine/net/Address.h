#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A web address in its parts, and the one place where texts are escaped to become part of one.
///
///     base + Address::Fill("/guilds/{}/users?", {id}) + Address::Query({{"name", name}, {"limit", "20"}})
struct Address {
    std::string scheme; ///< In lower case.
    std::string host;   ///< In lower case; an IPv6 address without its brackets.
    int port = 0;       ///< 0 when the address names none.
    std::string path = "/";
    std::string query; ///< Without its "?", still escaped. The same holds for the fragment.
    std::string fragment;

    /// None for what isn't an absolute address. One with a user name before the host is refused too: we never
    /// send such a thing, and it serves to disguise the host.
    static std::optional<Address> Parse(std::string_view text);
    std::string Text() const;
    /// "example.com" or "example.com:8080", as it stands in the text.
    std::string HostAndPort() const;

    /// The named port or else the usual one of the scheme.
    int EffectivePort() const;
    /// "https" or "wss".
    bool IsTls() const;
    /// Whether it leads to this very device.
    bool IsLoopback() const;
    /// Same scheme, host and port: what is meant for the one may be told to the other. "ws" counts as "http",
    /// and "wss" as "https".
    bool IsSameOrigin(const Address& other) const;

    using Pairs = std::vector<std::pair<std::string, std::string>>;

    /// Escapes a text that becomes one step of a path. It can't add or leave out steps, whatever it holds.
    static std::string EscapePathPart(std::string_view text);
    /// The pattern with each "{}" replaced by the next text, which is escaped as one step of the path.
    static std::string Fill(std::string_view pattern, std::initializer_list<std::string_view> texts);
    /// Escapes a text that becomes a name or a value in a query.
    static std::string EscapeQueryPart(std::string_view text);
    /// The whole query, "a=1&b=x%20y", from unescaped names and values.
    static std::string Query(const Pairs& pairs);
    /// Undoes either escape. A "+" stays one, and so does a "%" without its two digits.
    static std::string Unescape(std::string_view text);
};
