#pragma once

/// Whether the player has an ordinary account (web2) or one with blockchain tokens (web3). Many screens show
/// less for one of them.
struct AccountMode {
    int suggestFreeTeamNumber = 3;

    /// False until the server has sent the player's account type.
    static bool IsWeb2Mode();
    static bool IsWeb3Mode() { return !IsWeb2Mode(); }
};
