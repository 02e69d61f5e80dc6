/*
 * Checks how addresses are parsed, judged as secure or local, and escaped. The parsing tests
 * compare the parts of accepted texts and list those that must be refused, and the last test
 * covers escaping and its reversal.
 */
#include "engine/net/Address.h"

#include <gtest/gtest.h>

namespace {

TEST(Address, ParsesSchemeHostAndPort) {
    struct Case {
        const char* text;
        const char* host;
        int port;
        bool isTls;
        bool isLoopback;
    };
    // Without a port in the text, the scheme decides: 443 for https, 80 for http, 0 for an unknown
    // scheme. Hosts become lower case and lose their brackets. Loopback needs the whole host to
    // match, so "127.0.0.1.example.com" isn't local.
    const Case cases[] = {
        {"https://Example.com/a?b=c", "example.com", 443, true, false},
        {"wss://example.com:8443", "example.com", 8443, true, false},
        {"ws://127.0.0.1:81/x", "127.0.0.1", 81, false, true},
        {"http://[::1]/", "::1", 80, false, true},
        {"http://localhost", "localhost", 80, false, true},
        {"http://127.0.0.1.example.com/", "127.0.0.1.example.com", 80, false, false},
        {"http://localhost.example.com", "localhost.example.com", 80, false, false},
        {"vexo://open?a=b", "open", 0, false, false},
    };
    for (const Case& expected : cases) {
        const auto address = Address::Parse(expected.text);
        // Stops here on failure, because the lines below dereference the result.
        ASSERT_TRUE(address) << expected.text;
        EXPECT_EQ(address->host, expected.host);
        EXPECT_EQ(address->EffectivePort(), expected.port) << expected.text;
        EXPECT_EQ(address->IsTls(), expected.isTls) << expected.text;
        EXPECT_EQ(address->IsLoopback(), expected.isLoopback) << expected.text;
    }
    for (const char* text : {"", "example.com", "/path", "http://", "http://127.0.0.1@example.com/",
                             "http://a b/", "http://example.com/\r\nX: y", "http://example.com:99999/"}) {
        EXPECT_FALSE(Address::Parse(text)) << text;
    }
}

TEST(Address, SurvivesParsingUnchanged) {
    // Neither the escapes nor the "/../" may be resolved.
    for (const char* text : {"https://example.com/a%20b/../c?d=e%26f#g", "ws://[::1]:8080/"}) {
        EXPECT_EQ(Address::Parse(text)->Text(), text);
    }
}

TEST(Address, EscapesSpecialCharacters) {
    EXPECT_EQ(Address::EscapePathPart("a/b?c#d%e f"), "a%2Fb%3Fc%23d%25e%20f");
    // Dots normally need no escape, but a bare ".." would mean the parent directory.
    EXPECT_EQ(Address::EscapePathPart(".."), "%2E%2E");
    EXPECT_EQ(Address::Query({{"name", "Thu & Lan=ü"}, {"limit", "20"}}),
              "name=Thu%20%26%20Lan%3D%C3%BC&limit=20");

    // Covers all 256 byte values, including zero and those that aren't valid UTF-8.
    std::string all;
    for (int code = 0; code < 256; ++code) all += static_cast<char>(code);
    EXPECT_EQ(Address::Unescape(Address::EscapeQueryPart(all)), all);
    // Just "%20" is a complete escape here. The others stay as they are, even "%-1", which a
    // lenient number parser would accept, and a plus isn't read as a space.
    EXPECT_EQ(Address::Unescape("a+b%2%zz%-1%20%"), "a+b%2%zz%-1 %");
}

} // namespace
