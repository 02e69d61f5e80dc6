#pragma once

#include "engine/data/Letters.h"
#include "models/ResponseData.h"

#include <string>

/// The player's ids and access tokens. They are saved in a protected file and must never be logged.
class LoginData : public ResponseData {
public:
    std::string_view GetName() const override { return "LoginData"; }

    /// The player's id in the game API.
    std::string userId;
    std::string accountToken;
    /// The player's id at the hub.
    std::string zemboId;
    std::string zemboToken;
    std::string identityAddress;
    std::string secondaryAddress;
    std::string gameToken;

    /// The wallet address that is shown to the player.
    const std::string& GetDisplayAddress() const {
        return secondaryAddress.empty() ? identityAddress : secondaryAddress;
    }
    // These ignore case, since servers write ids and addresses in any case.
    bool IsMe(std::string_view id) const { return Letters::EqualIgnoringCase(id, userId); }
    bool IsMyAddress(std::string_view address) const {
        return Letters::EqualIgnoringCase(address, secondaryAddress) ||
               Letters::EqualIgnoringCase(address, identityAddress);
    }
    /// For records that may identify players either by id or by wallet address.
    bool IsMyIdOrAddress(std::string_view idOrAddress) const {
        return !idOrAddress.empty() && (IsMe(idOrAddress) || IsMyAddress(idOrAddress));
    }
};
