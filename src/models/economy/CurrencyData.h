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

    /// By currency id.
    OrderedMap<std::string, double> entries;
    Date updatedAt;

    /// Null if the response can't be read or lists a currency twice. Without a list, there are no balances.
    static std::shared_ptr<CurrencyData> FromJson(const Json& answer);

    bool IsOutdated() const;
    /// For "zlt" and "mvkx", returns the sum of what was paid in and what can be withdrawn.
    double GetAmount(std::string_view id) const;
    int GetAmountInt(std::string_view id) const;
    /// The largest amount that a request can send, which is the balance rounded down to an integer.
    int GetSendableAmount(std::string_view id) const;
};
