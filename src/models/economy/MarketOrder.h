#pragma once

#include "engine/data/Json.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// A player's order to sell a creature. The seller signs it for the blockchain.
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
    // Integers in the smallest unit of the token, except for the price in dollars
    std::string basePrice;
    std::string currentPrice;
    std::string currentPriceUsd;
    std::string endedPrice;

    // These throw std::invalid_argument if the order has no assets.
    /// The terms that the seller signs, with numbers as strings.
    Json GetTerms() const;
    /// The terms, encoded for the contract call that buys the creature.
    std::string EncodeOrderData() const;
};

/// The market's data about a creature.
struct VexoBrief {
    std::string vexoId;
    std::string name;
    std::string type;  ///< its class
    std::string owner; ///< the address of the wallet that it is in
    int breadCount = 0;
    int lvl = 0;
    int xp = 0;
    int maxXp = 0;
    std::optional<MarketOrder> order;

    static VexoBrief FromJson(const Json& creature);
    // -1 if it isn't for sale.
    double GetEthPrice() const;
    double GetUsdPrice() const;
};
