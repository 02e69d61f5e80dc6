/*
 * Guards the wallet with one static flag, which the constructor sets and the destructor clears, so
 * a turn lasts as long as its scope, including the waits of a coroutine.
 */
#include "economy/wallet/WalletTurn.h"

#include "config/AppFlags.h"
#include "economy/wallet/TransactionHelper.h"
#include "localization/texts/WalletTexts.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

static constexpr const char* loadingTag = "wallet";
static bool isTaken = false;

static std::string GetCurrentWallet() {
    // Without this feature the address is empty, so no turn can be taken and IsPlayersWallet is
    // false.
    return AppFlags::IsZemboIdEnabled ? GameServerAPI::Store()->GetLoginData()->identityAddress : "";
}

WalletTurn::WalletTurn() {
    if (isTaken) return; // by another task
    // A player who finds two requests in the wallet might pay twice.
    if (TransactionHelper::IsAwaitingAnswer()) {
        ToastHelper::Show(LocText::Wallet::StillAsked());
        return;
    }
    wallet = GetCurrentWallet();
    if (wallet.empty()) {
        ToastHelper::Show(LocText::Wallet::LoginRequired());
        return;
    }
    isTaken = true;
    UIManager::Instance()->ShowLoading(loadingTag);
}

WalletTurn::~WalletTurn() {
    // An empty wallet means that this turn never set the flag. Clearing it here would end the turn
    // of another task.
    if (wallet.empty()) return;
    isTaken = false;
    if (UIManager::InstanceExists()) UIManager::Instance()->HideLoading(loadingTag);
}

bool WalletTurn::IsPlayersWallet(const std::string& wallet) {
    return !wallet.empty() && wallet == GetCurrentWallet();
}
