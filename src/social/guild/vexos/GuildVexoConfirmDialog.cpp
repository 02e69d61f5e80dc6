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
    Follow<GuildVexosData, GuildDelegatedVexosData>(this, &GuildVexoConfirmDialog::CheckVexos);
}

void GuildVexoConfirmDialog::OnBeforeShow(const GuildVexoConfirmData& data) {
    viewData = data;
    for (const auto& [label, text] : {std::pair(tmpTitle, data.title), {tmpMessage, data.message}}) {
        label->GetObject()->SetActive(!text.empty());
        label->SetText(text);
    }
    for (const auto& [label, text] : {std::pair(tmpWarning, data.warning),
                                      {tmpYes, data.yes},
                                      {tmpNo, data.no},
                                      {tmpSubmit, data.submit}}) {
        label->GetObject()->GetParent()->SetActive(!text.empty());
        label->SetText(text);
    }
    priceView->GetObject()->SetActive(!data.submit.empty());
    priceView->Show({data.currency, static_cast<double>(data.amount)}, data.amountStr);
    panelTimer->SetActive(data.validUntil.IsSet());
    if (data.validUntil.IsSet()) tmpTimer->Show(data.validUntil);
    for (std::size_t i = 0; i < vexoViews.size(); ++i) {
        vexoViews[i]->GetObject()->SetActive(i < data.vexos.size());
        if (i < data.vexos.size()) vexoViews[i]->Setup(data.vexos[i], true, false, false);
    }
}

/// None when neither a member nor the guild gives it away any more.
static std::optional<GuildVexo> FindNow(int id) {
    const auto store = GameServerAPI::Store();
    if (const GuildVexo* lent = store->GetGuildVexos()->Get(id)) return *lent;
    const GuildDelegatedVexo* given = store->GetGuildDelegatedVexos()->Get(id);
    return given ? std::optional(given->ToGuildVexo()) : std::nullopt;
}

void GuildVexoConfirmDialog::CheckVexos() {
    const auto store = GameServerAPI::Store();
    const bool isReading = store->GetGuildVexos()->HasNext() || store->GetGuildDelegatedVexos()->HasNext();
    if (isReading || !IsActive()) return;
    const bool isStill = std::ranges::all_of(viewData.vexos, [](const GuildVexo& asked) {
        const auto now = FindNow(asked.fighterID);
        return now && now->status == asked.status && now->borrowerID == asked.borrowerID;
    });
    if (!isStill) Hide();
}

void GuildVexoConfirmDialog::Answer(Callback<> action) {
    if (viewData.autoHide) {
        // Once, however fast the player taps.
        viewData.onYes = viewData.onNo = viewData.onSubmit = {};
        Hide();
    }
    action();
}
