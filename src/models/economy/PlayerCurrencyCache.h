#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <string_view>
#include <vector>

/// How much of a currency a player has received and given.
struct CurrencyTx {
    std::string currencyID;
    int txIn = 0;
    int txOut = 0;
};

struct PlayerCurrencies {
    std::string clientID; ///< in lower case
    std::vector<CurrencyTx> currencies;

    CurrencyTx& GetOrCreate(const std::string& currencyID);
};

/// The donations of a guild's members.
class PlayerCurrencyCache : public ResponseData {
public:
    std::string_view GetName() const override { return "GuildDonationsData"; }

    std::vector<PlayerCurrencies> items;
    Date updatedAt;

    PlayerCurrencies& GetOrCreate(const std::string& clientID);
    /// Both amounts are 0 if the player or the currency isn't known.
    CurrencyTx Get(std::string_view clientID, const std::string& currencyID) const;
    /// `timeout` comes from the guild config.
    bool IsExpired(int timeout) const;
    /// Appends the players that only `old` has.
    void MergeOld(const PlayerCurrencyCache& old);
};
