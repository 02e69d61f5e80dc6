#pragma once

/// Whether the player has an ordinary account (web2) or one with blockchain tokens (web3). Many screens leave
/// out features that don't fit the account.
struct AccountMode {
    int suggestFreeTeamNumber = 3;

    /// False until the server has sent the player's account type.
    static bool IsWeb2Mode();
    static bool IsWeb3Mode() { return !IsWeb2Mode(); }
};
