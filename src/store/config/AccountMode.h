#pragma once

/// Whether the player plays with an ordinary account or with the chain's tokens. Many screens show less to
/// one of them.
struct AccountMode {
    int suggestFreeTeamNumber = 3;

    /// With an ordinary account. False until the server has told.
    static bool IsWeb2Mode();
    static bool IsWeb3Mode() { return !IsWeb2Mode(); }
};
