#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <optional>
#include <string>
#include <vector>

enum class WithdrawStatus { pending, in_auditing, ready, rejected, claimed };

/// A withdrawal of tokens from the game to the player's wallet.
struct WithdrawData {
    std::string itemId; ///< the currency
    int quantity = 0;   ///< in the units of CurrencyAmount::amount
    WithdrawStatus status = WithdrawStatus::pending;
    std::string recipientAddress;
    std::string tokenAddress;
    // The blockchain contract needs these before it pays out.
    Date signatureValidFrom;
    std::string signedTotal;
    std::optional<int> nonce;
    std::string signature;
};

class WithdrawHistoryData : public ResponseData {
public:
    std::string_view GetName() const override { return "WithdrawHistoryData"; }

    std::vector<WithdrawData> items;
};
