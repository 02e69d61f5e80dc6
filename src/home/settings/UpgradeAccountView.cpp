/*
 * Sends the upgrade request and, once the account is known to be upgraded, loads the new
 * currencies and artifacts, shows what the player gained and ends with a success message that
 * leads to the splash scene. A failed request joins the same path if AccountMode already reports a
 * wallet account; otherwise the view stays open.
 */
#include "home/settings/UpgradeAccountView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "home/HomeSession.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/AccountMode.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardChangeMonitor.h"

REFLECT(UpgradeAccountView, BaseUIView) {
    FIELDS(message);
    METHODS(Upgrade);
}

// An empty reason is valid and gives the general confirmation text.
void UpgradeAccountView::OnBeforeShow(const UpgradeReason& reason) {
    message->SetText(reason.text.empty() ? LocText::ConfirmUpgradeToWeb3() : reason.text);
}

void UpgradeAccountView::Upgrade() {
    const auto onAnswered = [this](const ActionPtr&) { OnUpgraded(); };
    // If the response was lost, the account may have been upgraded anyway.
    const auto onFailed = [this](const ActionPtr&) {
        const bool isUpgraded = AccountMode::IsWeb3Mode();
        if (isUpgraded) OnUpgraded();
    };
    RewardChangeMonitor::Send(
        change, StoreActions::Upgrade2Web3(), {this, onAnswered},
        {.reread = [] { return StoreActions::GetPlayerStats(); }, .onFailed = {this, onFailed}});
}

void UpgradeAccountView::OnUpgraded() {
    Hide();
    // Static storage lets showGains use this tag without capturing it. The same tag must be used
    // to show and to hide the loading sign.
    static constexpr const char* loading = "upgrade";
    UIManager::Instance()->ShowLoading(loading);
    const auto showGains = [] {
        UIManager::Instance()->HideLoading(loading);
        RewardPopupData gains = RewardChangeMonitor::EndMonitor();
        // Without gains there is no reward popup whose closing could lead on, so the success
        // message is shown directly.
        if (gains.currencies.empty() && gains.artifacts.empty()) return ShowUpgradeSuccess();
        // This must be set before the popup gets its copy of the data. With 50 coins gained, for
        // example, the player sees the reward popup first and the success message after closing
        // it.
        gains.onHidden = &UpgradeAccountView::ShowUpgradeSuccess;
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = gains});
    };
    // The account is upgraded already, so the view continues even if these requests fail.
    GameServerAPI::DispatchList({this, showGains},
                                {StoreActions::GetCurrencies(), StoreActions::Artifact_GetList()});
}

void UpgradeAccountView::ShowUpgradeSuccess() {
    UIManager::Instance()->ShowMessagePopup(LocText::Success(), LocText::UpgradedToWeb3(),
                                            &HomeSession::GoToSplash);
}
