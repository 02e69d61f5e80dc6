/*
 * Shows an artifact next to a copy that is one level higher, and upgrades it in two requests. A
 * tap first reads the artifacts again, and OnPriceRead sends the upgrade only if the price is
 * still the one that the player saw. Changes of the artifacts go through CheckArtifact, which
 * refreshes or closes the view, while changes of the balances only update the button.
 */
#include "economy/bag/UpgradeArtifactView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/goods/ArtifactView.h"
#include "ui/goods/PriceView.h"

REFLECT(UpgradeArtifactView, BaseUIView) {
    FIELDS(artifactViewBefore, artifactViewAfter, costView, buttonUpgrade);
    METHODS(OnClickUpgrade);
}

void UpgradeArtifactView::OnFirstFrame() {
    Follow<CurrencyData>(this, &UpgradeArtifactView::CheckBalance);
    Follow<ArtifactsData>(this, &UpgradeArtifactView::CheckArtifact);
}

void UpgradeArtifactView::OnBeforeShow(const ArtifactItem& item) {
    // CheckArtifact also calls this while the view is open, to show a new price for the same
    // level.
    data = item;
    if (!data.upgradeFee) return Hide(); // it has the highest level
    // Only the level differs in this copy. Its other fields, such as the fee, are still those of
    // the current level.
    ArtifactItem next = data;
    ++next.level;
    artifactViewBefore->Setup(data);
    artifactViewAfter->Setup(next);
    costView->Show(*data.upgradeFee);
    CheckBalance();
    if (GameServerAPI::Store()->GetCurrencies()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

void UpgradeArtifactView::CheckBalance() {
    buttonUpgrade->SetInteractable(costView->IsAffordable());
}

void UpgradeArtifactView::CheckArtifact() {
    const auto owned = GameServerAPI::Store()->GetArtifacts();
    const ArtifactItem* current = owned->Get(data.id);
    // While a request of this view is running, its callbacks decide what happens next. Otherwise,
    // the new level that an upgrade brings could close the view before OnUpgraded has run.
    if (change.IsBusy() || !IsOpen()) return;
    const bool isSameLevel = current && current->level == data.level;
    if (isSameLevel) {
        OnBeforeShow(*current);
    } else {
        Hide();
    }
}

void UpgradeArtifactView::OnClickUpgrade() {
    change.Send({StoreActions::Artifact_GetList()}, {this, &UpgradeArtifactView::OnPriceRead});
}

void UpgradeArtifactView::OnPriceRead() {
    const std::optional<CurrencyAmount> agreed = data.upgradeFee; // CheckArtifact updates `data`
    // Closes the view if the artifact is already upgraded, perhaps by a tap whose response was lost.
    CheckArtifact();
    if (!IsOpen()) return;
    // For example, if the player agreed to 100 and the fee is now 120, CheckArtifact has already
    // put 120 on screen, and the player has to tap again to accept it.
    if (data.upgradeFee != agreed) return ToastHelper::Show(LocText::Wallet::PriceChanged());
    // An upgrade changes both the artifact and the balance, so both are read again if its outcome
    // is unclear.
    const auto reread = [] {
        return StoreActions::ListActions({StoreActions::Artifact_GetList(), StoreActions::GetCurrencies()});
    };
    change.Send({StoreActions::Artifact_Upgrade(data.id)}, {this, &UpgradeArtifactView::OnUpgraded},
                {.reread = reread, .rereadsAfterRefusal = true});
}

void UpgradeArtifactView::OnUpgraded() {
    ToastHelper::Show(LocText::Artifact::UpgradeSuccess());
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    Hide();
}
