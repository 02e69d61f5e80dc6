#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <string_view>
#include <vector>

/// What somebody took and gave of a currency.
struct CurrencyTx {
    std::string currencyID;
    int txIn = 0;
    int txOut = 0;
};

struct PlayerCurrencies {
    std::string clientID; ///< In lower case.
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
    /// Nothing taken or given by a player who isn't known.
    CurrencyTx Get(std::string_view clientID, const std::string& currencyID) const;
    /// With the time-out of the guilds' configuration.
    bool IsExpired(int timeout) const;
    /// Appends the players that only the older value has.
    void MergeOld(const PlayerCurrencyCache& old);
};
