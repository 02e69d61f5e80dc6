#pragma once

#include <string>

/// Reserves the player's wallet while a task loads what it needs before it sends a request. Meanwhile, a
/// loading indicator blocks the screen, and no other task can reserve the wallet. It also can't be reserved
/// while it waits for the player's answer to an earlier request:
///
///     const WalletTurn turn;
///     if (!turn.IsMine()) co_return;
///     … co_await …
///     if (!turn.IsMine()) co_return; // another player has signed in
class WalletTurn {
public:
    /// If the wallet can't be reserved, a toast tells the player why, unless another task has reserved it.
    WalletTurn();
    ~WalletTurn();
    WalletTurn(const WalletTurn&) = delete;

    /// Whether the wallet is reserved, and still belongs to the player who is signed in.
    bool IsMine() const { return IsPlayersWallet(wallet); }
    static bool IsPlayersWallet(const std::string& wallet);
    /// The address of the reserved wallet.
    const std::string& GetWallet() const { return wallet; }

private:
    std::string wallet; ///< empty if the wallet couldn't be reserved
};
