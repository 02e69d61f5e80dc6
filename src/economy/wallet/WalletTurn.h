#pragma once

#include <string>

/// What is read before the player's wallet is asked. Meanwhile the screen waits, and nobody begins anything
/// else. Nor does anybody while the wallet is still asked about the last thing:
///
///     const WalletTurn turn;
///     if (!turn.IsMine()) co_return;
///     … co_await …
///     if (!turn.IsMine()) co_return; // another player has signed in
class WalletTurn {
public:
    /// Tells the player why he can't have it.
    WalletTurn();
    ~WalletTurn();
    WalletTurn(const WalletTurn&) = delete;

    /// Whether the wallet still belongs to who is signed in. Never during somebody else's turn.
    bool IsMine() const { return IsPlayers(wallet); }
    static bool IsPlayers(const std::string& wallet);
    /// Who pays.
    const std::string& GetWallet() const { return wallet; }

private:
    std::string wallet; ///< Nothing when the turn was somebody else's.
};
