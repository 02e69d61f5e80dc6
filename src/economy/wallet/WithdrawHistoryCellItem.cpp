/*
 * Fills a row from its own copy of a withdrawal and leaves amounts, claims and their state to the
 * WithdrawalClaims component above it. Show sets what stays fixed for the withdrawal, while
 * Refresh also runs whenever that component reports a change.
 */
#include "economy/wallet/WithdrawHistoryCellItem.h"

#include "app/text/RichText.h"
#include "content/sprites/SpriteTagMap.h"
#include "economy/wallet/WithdrawalClaims.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/FormatMoment.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(WithdrawHistoryCellItem, DynamicScrollerCellView) {
    FIELDS(icon, timeText, amountText, statusText, bgReady, claim, waiting);
    METHODS(OnClick);
}

static std::string GetText(WithdrawStatus status) {
    // In the order of WithdrawStatus.
    static constexpr LocText::Text texts[] = {{"locid.withdraw.status.pending", "Pending"},
                                              {"locid.withdraw.status.in_auditing", "In Auditing"},
                                              {"locid.withdraw.status.ready", "Ready"},
                                              {"locid.withdraw.status.rejected", "Rejected"},
                                              {"locid.withdraw.status.claimed", "Claimed"}};
    // The status is used as an index, so a new status needs a text at the same position.
    const std::string text = texts[static_cast<std::size_t>(status)]();
    return status == WithdrawStatus::claimed ? RichText::Color(text, "positive-dark") : text;
}

void WithdrawHistoryCellItem::OnCreated() {
    claims = GetComponentInParents<WithdrawalClaims>();
    claims->onChanged.Add(this, &WithdrawHistoryCellItem::Refresh);
}

void WithdrawHistoryCellItem::Show(const WithdrawData& withdrawal) {
    // Refresh and OnClick run later and need the withdrawal again, so the row keeps a copy.
    data = withdrawal;
    icon->SetSprite(UIHelper::Assets().currencyIcons->Find(data.itemId));
    timeText->SetText(data.signatureValidFrom.IsSet() ? FormatMoment(data.signatureValidFrom) : "");
    statusText->SetText(GetText(data.status));
    Refresh();
}

void WithdrawHistoryCellItem::Refresh() {
    const bool isReady = data.status == WithdrawStatus::ready;
    std::optional<CurrencyAmount> amount = CurrencyAmount{data.itemId, double(data.quantity)};
    // For a ready withdrawal, this replaces the requested quantity. The call may start loading the
    // claimed total, so it comes before IsBusy, which then reports that. Until the total is known,
    // the row shows "-".
    if (isReady) amount = claims->GetOrFetchUnclaimed(data);
    amountText->SetText(amount ? amount->ToText() : "-");
    bgReady->SetActive(isReady);
    waiting->SetActive(isReady && claims->IsBusy(data));
    claim->SetActive(claims->CanClaim(data));
}

void WithdrawHistoryCellItem::OnClick() {
    // Needs no check of its own, since Claim decides whether to act, explain or do nothing.
    claims->Claim(data);
}
