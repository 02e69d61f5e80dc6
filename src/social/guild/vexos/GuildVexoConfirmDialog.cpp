/*
 * Fills a confirmation view from its data, and keeps a copy in `viewData` for what happens later.
 * Answer takes the callback of the tapped button from that copy, closes the view if `autoHide` is
 * set, and then runs it. Meanwhile CloseIfOutdated compares the shown Vexos with the store
 * whenever one of the followed data changes, and closes the view if the question no longer fits.
 */
#include "social/guild/vexos/GuildVexoConfirmDialog.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/GuildVexoView.h"
#include "ui/framework/Follow.h"
#include "ui/goods/PriceView.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(GuildVexoConfirmDialog, BaseUIView) {
    FIELDS(tmpTitle, tmpMessage, tmpWarning, tmpYes, tmpNo, tmpSubmit, panelTimer, tmpTimer, priceView,
           vexoViews);
    METHODS(OnClickYes, OnClickNo, OnClickSubmit);
}

void GuildVexoConfirmDialog::OnFirstFrame() {
    // Both sources are followed, since a shown Vexo can come from either.
    Follow<GuildVexosData, GuildDelegatedVexosData>(this, &GuildVexoConfirmDialog::CloseIfOutdated);
}

/// Sets the label's text. If it is empty, hides `object`: the label itself, or the panel that it is on.
static void ShowText(Label& label, SceneObject* object, const std::string& text) {
    object->SetActive(!text.empty());
    label.SetText(text);
}

void GuildVexoConfirmDialog::OnBeforeShow(const GuildVexoConfirmData& data) {
    viewData = data;
    ShowText(*tmpTitle, tmpTitle->GetObject(), data.title);
    ShowText(*tmpMessage, tmpMessage->GetObject(), data.message);
    ShowText(*tmpWarning, tmpWarning->GetObject()->GetParent(), data.warning);
    ShowText(*tmpYes, tmpYes->GetObject()->GetParent(), data.yes);
    ShowText(*tmpNo, tmpNo->GetObject()->GetParent(), data.no);
    ShowText(*tmpSubmit, tmpSubmit->GetObject()->GetParent(), data.submit);
    // Depends on the button's caption and not on the amount, so a question without `submit` shows
    // no price.
    priceView->GetObject()->SetActive(!data.submit.empty());
    priceView->Show({.id = data.currency, .amount = static_cast<double>(data.amount)}, data.amountStr);
    panelTimer->SetActive(data.validUntil.IsSet());
    if (data.validUntil.IsSet()) tmpTimer->Show(data.validUntil);
    constexpr bool showsUser = true, isClickable = false, isCheckable = false;
    // The layout has a fixed set of cards. With four cards and one Vexo, the first is filled and
    // the other three are hidden.
    for (std::size_t i = 0; i < vexoViews.size(); ++i) {
        const bool isUsed = i < data.vexos.size();
        vexoViews[i]->GetObject()->SetActive(isUsed);
        if (isUsed) vexoViews[i]->Setup(data.vexos[i], showsUser, isClickable, isCheckable);
    }
}

/// Empty if the Vexo is no longer in the vault.
static std::optional<GuildVexo> FindNow(int id) {
    // Looks among the lent Vexos first, then among the assigned ones, which are converted so that
    // both can be compared alike.
    const auto store = GameServerAPI::Store();
    if (const GuildVexo* lent = store->GetGuildVexos()->Get(id)) return *lent;
    const GuildDelegatedVexo* given = store->GetGuildDelegatedVexos()->Get(id);
    return given ? std::optional(given->ToGuildVexo()) : std::nullopt;
}

void GuildVexoConfirmDialog::CloseIfOutdated() {
    const auto store = GameServerAPI::Store();
    // Between two pages a Vexo can be absent just because its page hasn't arrived, so nothing is
    // judged until both are complete.
    const bool isReading = store->GetGuildVexos()->HasNext() || store->GetGuildDelegatedVexos()->HasNext();
    if (isReading || !IsActive()) return;
    const auto isUnchanged = [](const GuildVexo& shown) {
        const auto now = FindNow(shown.fighterID);
        // If somebody else borrows a free Vexo while the question is open, its status and borrower
        // differ and the view closes. A new `validUntil` alone doesn't close it.
        return now && now->status == shown.status && now->borrowerID == shown.borrowerID;
    };
    if (!std::ranges::all_of(viewData.vexos, isUnchanged)) Hide();
}

void GuildVexoConfirmDialog::Answer(Callback<> action) {
    // Without `autoHide` the callbacks stay, and the buttons can be used again.
    if (viewData.autoHide) {
        // The view may still get taps while it closes. `action` is a copy, so it can still be called.
        viewData.onYes = {};
        viewData.onNo = {};
        viewData.onSubmit = {};
        Hide();
    }
    action();
}
