/*
 * Turns market orders into contract calls and into documents for signing. To sell, MakeOrder
 * builds the order as JSON, and MakeTypedData reads that JSON as a MarketOrder and wraps its terms
 * for the signature. To buy or withdraw, Settle and Cancel encode a call for the exchange, and
 * CallExchange packs those bytes into a second call to the market contract. Nothing is kept
 * between the calls.
 */
#include "economy/wallet/OrderExchange.h"

#include "app/Main.h"
#include "app/chain/ABI.h"
#include "app/chain/ChainContracts.h"
#include "economy/wallet/TransactionHelper.h"
#include "engine/data/JsonRecord.h"
#include "models/economy/MarketOrder.h"

namespace {

const std::string zeroAddress = "0x" + std::string(40, '0');

// `data` is a complete encoded call that travels as a parameter of another call. The ID of the
// first asset becomes the subject ID, so that TransactionHelper::HasPendingTransaction finds the
// Vexo. `order.assets` must not be empty, since front() is undefined then.
std::string CallExchange(const std::string& data, const std::string& wallet, const MarketOrder& order) {
    return TransactionHelper::WriteContract(
        ChainContracts::Market(), "function interactWith(string _interface, bytes _data)",
        {{"_interface", "ORDER_EXCHANGE"}, {"_data", data}}, "0x0", wallet, order.assets.front().id);
}

/// Describes the fields of a struct in a contract by their names and types.
Json DescribeFields(std::initializer_list<std::pair<const char*, const char*>> fields) {
    Json list = Json::List();
    for (const auto& [name, type] : fields) list.Add({{"name", name}, {"type", type}});
    return list;
}

} // namespace

namespace OrderExchange {

std::string Settle(const MarketOrder& order, const std::string& wallet) {
    const Json info{{"orderData", order.EncodeOrderData()},
                    {"signature", order.signature},
                    {"referralAddr", zeroAddress},
                    {"expectedState", 0},
                    {"recipient", wallet},
                    {"refunder", wallet}};
    // The names in the JSON have to match the parameter names in this signature, or the call can't
    // be encoded.
    const std::string data = ABI::EncodeFunctionData(
        "function settleOrder((bytes orderData, bytes signature, address referralAddr, "
        "uint256 expectedState, address recipient, address refunder) settleInfo, "
        "uint256 settlePrice) payable",
        {{"settleInfo", info}, {"settlePrice", order.currentPrice}});
    return CallExchange(data, wallet, order);
}

std::string Cancel(const MarketOrder& order, const std::string& wallet) {
    return CallExchange(ABI::EncodeFunctionData("function cancelOrder(bytes orderData)",
                                                {{"orderData", order.EncodeOrderData()}}),
                        wallet, order);
}

Json MakeOrder(const std::string& vexoId, const std::string& price, std::int64_t nonce,
               const std::string& wallet) {
    constexpr std::int64_t lifetime = 180 * 86'400; // 180 days in seconds
    // Read once for both dates, so that they are exactly 15,552,000 seconds apart. An order
    // started at 1,700,000,000 expires at 1,715,552,000.
    const std::int64_t now = Main::TrustedServerUnixTimeS();
    const Json asset{
        {"id", vexoId}, {"address", ChainContracts::GetVexoAddress()}, {"erc", "Erc721"}, {"quantity", "0"}};
    return {{"nonce", nonce},
            {"assets", Json::List({asset})},
            {"kind", "Sell"},
            {"expectedState", ""},
            {"basePrice", price},
            {"endedPrice", "0"},
            {"startedAt", now},
            {"endedAt", 0},
            {"expiredAt", now + lifetime},
            {"maker", wallet}};
}

Json MakeTypedData(const Json& order) {
    const Json terms = JsonRecord::Read<MarketOrder>(order).value_or(MarketOrder()).GetTerms();
    // Names, types and order of the fields are part of the signature. EIP-712 hashes each struct's
    // type as text, such as "Asset(uint8 erc,address addr,uint256 id,uint256 quantity)", so even
    // swapping two fields gives a different hash.
    const Json types{
        {"Asset",
         DescribeFields({{"erc", "uint8"}, {"addr", "address"}, {"id", "uint256"}, {"quantity", "uint256"}})},
        {"Order", DescribeFields({{"maker", "address"},
                                  {"kind", "uint8"},
                                  {"assets", "Asset[]"},
                                  {"expiredAt", "uint256"},
                                  {"paymentToken", "address"},
                                  {"startedAt", "uint256"},
                                  {"basePrice", "uint256"},
                                  {"endedAt", "uint256"},
                                  {"endedPrice", "uint256"},
                                  {"expectedState", "uint256"},
                                  {"nonce", "uint256"},
                                  {"marketFeePercentage", "uint256"}})},
        {"EIP712Domain", DescribeFields({{"name", "string"},
                                         {"version", "string"},
                                         {"chainId", "uint256"},
                                         {"verifyingContract", "address"}})}};
    // Binds the signature to one chain and one contract. The fields must be the ones that
    // EIP712Domain lists above.
    const Json domain{{"name", "MarketGateway"},
                      {"version", "1"},
                      {"chainId", ChainContracts::GetChainId()},
                      {"verifyingContract", ChainContracts::OrderExchange()}};
    return {{"types", types}, {"domain", domain}, {"primaryType", "Order"}, {"message", terms}};
}

} // namespace OrderExchange
