#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

class Json;

/// The player's balances.
class CurrencyData : public ResponseData {
public:
    std::string_view GetName() const override { return "CurrencyData"; }

    /// By currency.
    OrderedMap<std::string, double> entries;
    Date updatedAt;

    /// None for a list that names a currency twice; empty without a list.
    static std::shared_ptr<CurrencyData> FromJson(const Json& answer);

    bool IsOutdated() const;
    /// "zlt" and "mvkx" are what the player has in the game and in the wallet together.
    double GetAmount(std::string_view id) const;
    int GetAmountInt(std::string_view id) const;
};
