#pragma once

#include "engine/data/Letters.h"
#include "models/ResponseData.h"

#include <string>

/// Who the player is, and the tokens that prove it. Lies in the protected place and must never be logged.
class LoginData : public ResponseData {
public:
    std::string_view GetName() const override { return "LoginData"; }

    /// In the game API.
    std::string userId;
    std::string accountToken;
    /// At the hub.
    std::string zemboId;
    std::string zemboToken;
    std::string identityAddress;
    std::string secondaryAddress;
    std::string gameToken;

    /// The address of the wallet that the player sees.
    const std::string& GetDisplayAddress() const {
        return secondaryAddress.empty() ? identityAddress : secondaryAddress;
    }
    // Servers write ids and addresses in any letter case.
    bool IsMe(std::string_view id) const { return Letters::EqualIgnoringCase(id, userId); }
    bool IsMyAddress(std::string_view address) const {
        return Letters::EqualIgnoringCase(address, secondaryAddress) ||
               Letters::EqualIgnoringCase(address, identityAddress);
    }
    /// Some records name players by their ids, others by their wallets.
    bool IsAnyOfMine(std::string_view idOrAddress) const {
        return !idOrAddress.empty() && (IsMe(idOrAddress) || IsMyAddress(idOrAddress));
    }
};
