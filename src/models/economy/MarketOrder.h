#pragma once

#include "engine/data/Json.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// What a player sells a creature by, signed for the chain.
struct MarketOrder {
    struct Asset {
        std::string id;
        std::string quantity;
        std::string address;
    };

    std::vector<Asset> assets;
    std::string maker;
    std::string signature;
    std::int64_t expiredAt = 0;
    std::int64_t startedAt = 0;
    std::int64_t endedAt = 0;
    std::int64_t nonce = 0;
    // Whole numbers in the smallest unit, but for the price in dollars.
    std::string basePrice;
    std::string currentPrice;
    std::string currentPriceUsd;
    std::string endedPrice;

    // These throw std::invalid_argument for an order without assets.
    /// What the seller signs, each number as a text.
    Json GetTerms() const;
    /// The same for the call that buys it.
    std::string EncodeOrderData() const;
};

/// What the market knows of a creature.
struct VexoBrief {
    std::string vexoId;
    std::string name;
    std::string type;  ///< Its class.
    std::string owner; ///< The wallet that it is in.
    int breadCount = 0;
    int lvl = 0;
    int xp = 0;
    int maxXp = 0;
    std::optional<MarketOrder> order;

    static VexoBrief FromJson(const Json& creature);
    // -1 when it isn't for sale.
    double GetEthPrice() const;
    double GetUsdPrice() const;
};
