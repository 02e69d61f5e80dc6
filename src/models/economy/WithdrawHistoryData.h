#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <optional>
#include <string>
#include <vector>

enum class WithdrawStatus { pending, in_auditing, ready, rejected, claimed };

/// Tokens on their way from the game to the player's wallet.
struct WithdrawData {
    std::string itemId; ///< The currency.
    int quantity = 0;   ///< In the currency's own count.
    WithdrawStatus status = WithdrawStatus::pending;
    std::string recipientAddress;
    std::string tokenAddress;
    /// What the chain wants to see before it pays out.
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
