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
    /// "zlt" and "mvkx" are what the player has paid in and what he can withdraw together.
    double GetAmount(std::string_view id) const;
    int GetAmountInt(std::string_view id) const;
    /// What one request can send of it: whole units, and never more than there are.
    int GetSendable(std::string_view id) const;
};
