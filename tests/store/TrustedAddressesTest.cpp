/*
 * Asks whether an address may receive tokens, first for addresses derived from the configured
 * servers and then for battle servers added while the program runs. The rows of the last test
 * share the added servers, so their order matters.
 */
#include "config/TrustedAddresses.h"

#include "StoreTest.h"

namespace {

using TrustedAddresses::AddBattleServer;
using TrustedAddresses::MayReceiveTokens;

class TrustedAddressesTest : public StoreTest {
protected:
    TrustedAddressesTest() { EnvironmentConfig::MatchMakerPrefix = api; }

    const std::string api = "https://api.example.com/v1";
};

// The scheme, host and port count, but not the path: "/battle" passes although the configured
// prefix ends in "/v1".
TEST_F(TrustedAddressesTest, WebSocketsToTrustedServersAreTrusted) {
    EXPECT_TRUE(MayReceiveTokens("wss://api.example.com/battle"));
    EXPECT_FALSE(MayReceiveTokens("ws://api.example.com/battle"));
    EXPECT_FALSE(MayReceiveTokens("wss://api.example.com:8443/battle"));
}

TEST_F(TrustedAddressesTest, TheSandboxIsTrusted) {
    EnvironmentConfig::SandboxUrl = "https://sandbox.example.com/queue";
    EXPECT_TRUE(MayReceiveTokens("https://sandbox.example.com/queue"));
}

TEST_F(TrustedAddressesTest, OnlyTrustedServersCanAddBattleServers) {
    EnvironmentConfig::StatePrefix = "http://states.example.com/v1";
    // An unencrypted address passes on the local machine but not elsewhere. The row for "five"
    // must follow the one for "one": it shows that an added battle server can't add others.
    const struct {
        const char* address;
        std::string namedBy;
        bool mayReceive;
    } cases[] = {
        {"wss://one.example.com/battle", api + "/tickets", true},
        {"ws://127.0.0.1:4/battle", api + "/tickets", true},
        {"ws://two.example.com/battle", api + "/tickets", false},
        {"wss://three.example.com/battle", "https://example.com/tickets", false},
        {"wss://four.example.com/battle", EnvironmentConfig::StatePrefix,
         false}, // not encrypted, so the answer may have been changed
        {"wss://five.example.com/battle", "wss://one.example.com/battle", false},
        {"", api, false},
    };
    for (const auto& one : cases) {
        // Refused beforehand, so a later yes is due to AddBattleServer.
        EXPECT_FALSE(MayReceiveTokens(one.address)) << one.address;
        AddBattleServer(one.address, one.namedBy);
        EXPECT_EQ(MayReceiveTokens(one.address), one.mayReceive) << one.address;
    }
    // This path was never added; the permission covers the whole server.
    EXPECT_TRUE(MayReceiveTokens("wss://one.example.com/another"));
}

} // namespace
