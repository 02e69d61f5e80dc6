/*
 * Reads market data about creatures and turns a sell order into the forms that the blockchain
 * needs. GetTerms builds the terms as JSON, and EncodeOrderData encodes those same terms, so what
 * is signed and what the contract call carries come from one place. Prices stay strings of digits
 * until the getters of VexoBrief turn them into numbers for display.
 */
#include "models/economy/MarketOrder.h"

#include "app/chain/ABI.h"
#include "app/chain/ChainContracts.h"
#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"

#include <stdexcept>

REFLECT(MarketOrder::Asset) {
    FIELDS(id, quantity, address);
}
REFLECT(MarketOrder) {
    FIELDS(assets, maker, signature, expiredAt, startedAt, endedAt, nonce, basePrice, currentPrice,
           currentPriceUsd, endedPrice);
}

Json MarketOrder::GetTerms() const {
    constexpr const char* creatureToken = "1";
    constexpr const char* sale = "1";
    // 425 therefore stands for 4.25%.
    constexpr const char* marketFee = "425"; // in hundredths of a percent
    if (assets.empty()) throw std::invalid_argument("the order has no assets");
    // An order covers a single creature here, so any further assets are left out of the terms.
    const Asset& first = assets.front();
    const Json asset{
        {"id", first.id}, {"addr", first.address}, {"erc", creatureToken}, {"quantity", first.quantity}};
    return {{"maker", maker},
            {"kind", sale},
            {"assets", Json::List({asset})},
            {"expiredAt", std::to_string(expiredAt)},
            {"paymentToken", ChainContracts::GetTokenAddress(ChainToken::WETH)},
            {"startedAt", std::to_string(startedAt)},
            {"basePrice", basePrice},
            {"endedAt", std::to_string(endedAt)},
            {"endedPrice", endedPrice},
            {"expectedState", "0"},
            {"nonce", std::to_string(nonce)},
            {"marketFeePercentage", marketFee}};
}

std::string MarketOrder::EncodeOrderData() const {
    // The tuple's field names match the keys from GetTerms, and their order and types determine
    // the encoded bytes. Change the two together, or the call no longer carries the terms that the
    // seller signed.
    return ABI::EncodeAbiParameters(
        "function order((address maker, uint8 kind, "
        "(uint8 erc, address addr, uint256 id, uint256 quantity)[] assets, uint256 expiredAt, "
        "address paymentToken, uint256 startedAt, uint256 basePrice, uint256 endedAt, uint256 endedPrice, "
        "uint256 expectedState, uint256 nonce, uint256 marketFeePercentage)) payable",
        Json::List({GetTerms()}));
}

VexoBrief VexoBrief::FromJson(const Json& creature) {
    VexoBrief brief;
    brief.vexoId = JsonUtil::GetString(creature, "id");
    brief.name = JsonUtil::GetString(creature, "name");
    brief.type = JsonUtil::GetString(creature, "class");
    brief.owner = JsonUtil::GetString(creature, "owner");
    // Some responses spell it "breadCount".
    brief.breadCount = JsonUtil::GetInt(creature, "breedCount", JsonUtil::GetInt(creature, "breadCount"));
    brief.lvl = JsonUtil::GetInt(creature["gxpInfo"], "level");
    brief.xp = JsonUtil::GetInt(creature["gxpInfo"], "xp");
    brief.maxXp = JsonUtil::GetInt(creature["gxpInfo"], "xpToLevelUp");
    if (const Json& order = creature["order"]; order.IsObject()) {
        brief.order.emplace(); // shows that the Vexo is for sale, even if it stays empty
        // Without a list of assets the order keeps its default values, so `order` is set but
        // GetTerms throws for it.
        if (order["assets"].IsList()) JsonRecord::Fill(*brief.order, order, JsonUtil::GameJsonConverters);
    }
    return brief;
}

double VexoBrief::GetEthPrice() const {
    // WETH has 18 decimals, so a currentPrice of "1500000000000000000" is 1.5. The price in
    // dollars below has no such scale.
    return order ? ChainContracts::ParseAmount(order->currentPrice, 18) : -1;
}
double VexoBrief::GetUsdPrice() const {
    return order ? ChainContracts::ParseAmount(order->currentPriceUsd, 0) : -1;
}
