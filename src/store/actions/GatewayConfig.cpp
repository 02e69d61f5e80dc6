/*
 * Builds requests to three outside services: the blockchain gateway, the marketplace and the
 * exchange rates. Contract reads go through CallContract, which encodes the call, then RpcAction,
 * which wraps it as JSON-RPC, and then GatewayAction, which adds the host and the key. Marketplace
 * requests are GraphQL texts that MarketAction posts. All of them are sent without the player's
 * token, and all but the search have the type Nothing, so their answers are left to the caller.
 */
#include "store/actions/GatewayConfig.h"

#include "app/chain/ABI.h"
#include "app/chain/ChainContracts.h"
#include "config/Services.h"
#include "engine/net/Address.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"

#include <fmt/format.h>

#include <stdexcept>

namespace GatewayConfig {

using Type = StoreActionType;

// `path` is joined directly to the configured root, so it has to start with a slash.
static ActionPtr GatewayAction(const std::string& path, const Json& body) {
    return ServerAction(Type::Nothing, Services::Get("gatewayRootURL") + path)
        .WithoutToken()
        .Post(body)
        .With("api-key", Services::Get("gatewayApiKey"));
}

// Each request holds a single call, so the fixed id 1 is enough to match the answer. "latest" is
// the block to read from and has to be the second parameter for both methods used here. It means
// that the transaction count leaves out transactions that are still pending.
static ActionPtr RpcAction(const char* method, const Json& parameter) {
    return GatewayAction(
        "/rpc",
        {{"id", 1}, {"jsonrpc", "2.0"}, {"params", Json::List({parameter, "latest"})}, {"method", method}});
}

// eth_call runs the function on a node without sending a transaction, so it costs no gas and
// changes nothing on the chain. The keys in `arguments` repeat the parameter names in the
// signature, so change both together.
static ActionPtr CallContract(const std::string& contract, const char* function, const Json& arguments) {
    return RpcAction("eth_call", {{"to", contract}, {"data", ABI::EncodeFunctionData(function, arguments)}});
}

ActionPtr GetTransactionCount(const std::string& address) {
    return RpcAction("eth_getTransactionCount", address);
}

// The signature declares uint256, although the token standards return a bool here. The ABI encodes
// a bool as a full word with 0 or 1, so it can be read as a number, and return types don't affect
// the function's selector.
ActionPtr IsApprovedForAll(const std::string& owner, const std::string& spender,
                           const std::string& contract) {
    return CallContract(contract,
                        "function isApprovedForAll(address _owner, address _spender) view returns (uint256)",
                        {{"_owner", owner}, {"_spender", spender}});
}

ActionPtr GetAllowance(const std::string& owner, const std::string& spender,
                       const std::string& tokenContract) {
    return CallContract(tokenContract,
                        "function allowance(address _owner, address _spender) view returns (uint256)",
                        {{"_owner", owner}, {"_spender", spender}});
}

ActionPtr GetTotalClaimed(const std::string& user, const std::string& token, const std::string& contract) {
    return CallContract(contract,
                        "function getTotalClaimed(address user, address token) view returns (uint256)",
                        {{"user", user}, {"token", token}});
}

// Two calls are nested: the encoded makerNonce call becomes the `_data` bytes of interactWith, and
// that outer call goes to the market contract. interactWith isn't declared as view, but eth_call
// still runs it without a transaction.
ActionPtr GetMakerNonce(const std::string& address) {
    const std::string nonceCall = ABI::EncodeFunctionData(
        "function makerNonce(address addr) view returns (uint256)", Json{{"addr", address}});
    return CallContract(ChainContracts::Market(), "function interactWith(string _interface, bytes _data)",
                        {{"_interface", "ORDER_EXCHANGE"}, {"_data", nonceCall}});
}

ActionPtr GetAccountContracts(const std::string& address) {
    Json contracts = Json::List();
    // These four contracts fit into the single page of 10 that is requested below. A list of more
    // than 10 tokens would also need a higher limit or further pages.
    for (const ChainToken token : {ChainToken::WETH, ChainToken::VKX, ChainToken::ZLT, ChainToken::USDC})
        contracts.Add(ChainContracts::GetTokenAddress(token));
    // The paging is by offset, so the cursor is only a placeholder.
    const Json paging{{"cursor", "string"}, {"limit", 10}, {"offset", 0}, {"pagingStyle", "offset"}};
    // The address is needed twice, in the path and as `ownerAddress` in the body. `tokenIds` stays
    // empty because ERC20 tokens have no ids.
    return GatewayAction(Address::Fill("/nimbex/vantu/web3/v2/accounts/{}/contracts", {address}),
                         {{"contractAddresses", contracts},
                          {"includes", Json::List({"VNT"})},
                          {"ownerAddress", address},
                          {"paging", paging},
                          {"tokenIds", Json::List()},
                          {"tokenStandards", Json::List({"ERC20"})}});
}

/// Whether the text is a single GraphQL value. Otherwise it could close the argument that it is inserted
/// into, and change the rest of the query.
static bool IsOneValue(std::string_view text) {
    if (text.find(R"(""")") != text.npos) return false; // a block string, which can contain quotes
    // For {classes: [Beast]} this grows to "}" and then "}]", and shrinks back to empty at the
    // end.
    std::string closers; // the closing brackets that are still missing, innermost last
    bool isInText = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (isInText) {
            // An escaped quote thus doesn't end the text. If the backslash is the last character,
            // the loop ends with `isInText` still set, and the value is rejected.
            if (c == '\\') ++i; // skips the escaped character
            if (c == '"') isInText = false;
        } else if (c == '"') {
            isInText = true;
        } else if (c == '{') {
            closers += '}';
        } else if (c == '[') {
            closers += ']';
        } else if (c == '(') {
            closers += ')';
        } else if (c == '}' || c == ']' || c == ')') {
            // A closing bracket has to match the innermost open one. This rejects "[}" and also a
            // leading ")", which would end the argument list of the query.
            if (closers.empty() || closers.back() != c) return false;
            closers.pop_back();
        } else if (c == '#' || (c == ':' && closers.empty())) {
            // Colons within brackets belong to the fields of an object, so {a: 1} passes, but
            // "Beast, size: 5" fails at its colon.
            return false; // starts a comment or another argument
        }
    }
    // An open text or bracket would swallow the part of the query that follows the criteria.
    return !isInText && closers.empty();
}

static ActionPtr MarketAction(const Json& body, Type type = Type::Nothing) {
    return ServerAction(type, Services::Get("marketGraphQLHost")).WithoutToken().Post(body);
}

// With {classes: [Beast]}, 0 and 20, the query starts with { vexos(auctionType: Sale, sort:
// PriceAsc, from: 0, size: 20, criteria: {classes: [Beast]}) { results. Only the criteria are free
// text, so they are checked before anything is built.
ActionPtr QueryMarketplace(const std::string& criteria, int from, int size) {
    if (!IsOneValue(criteria))
        throw std::invalid_argument("the search criteria aren't a single GraphQL value");
    const std::string range = fmt::format("from: {}, size: {}", from, size);
    const std::string search = "auctionType: Sale, sort: PriceAsc, " + range + ", criteria: " + criteria;
    const std::string fields = "owner id newGenes breedCount class "
                               "gxpInfo { level xp xpToLevelUp shouldAscend } "
                               "order { assets { id quantity address } maker signature expiredAt startedAt "
                               "endedAt nonce basePrice currentPrice currentPriceUsd endedPrice }";
    const std::string query = "{ vexos(" + search + ") { results { " + fields + " } } }";
    return MarketAction({{"query", query}}, Type::Market_Search);
}

// The order and signature travel as GraphQL variables, apart from the query text. They can't
// change the query, so they don't need the check that QueryMarketplace makes.
ActionPtr CreateOrder(const std::string& signature, const Json& order) {
    return MarketAction({{"query", "mutation CreateOrder($order: InputOrder!, $signature: String!) { "
                                   "createOrder(order: $order, signature: $signature) { id maker } }"},
                         {"variables", Json{{"signature", signature}, {"order", order}}}});
}

// The query is appended with "?", so the configured address must not contain one already.
ActionPtr GetExchangeRates() {
    return ServerAction(Type::Nothing, Services::Get("exchangeRateUrl") +
                                           "?include_24hr_change=true&include_last_updated_at=true")
        .WithoutToken();
}

} // namespace GatewayConfig
