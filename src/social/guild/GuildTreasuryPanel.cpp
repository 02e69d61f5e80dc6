/*
 * Shows the balances of the player's guild, each with a button that opens the view for sharing it
 * out. Enabling the panel requests them again. The server's answer and that view's onUpdate both
 * end in SetTreasury, which stores the balances and redraws them. A change of role redraws the
 * stored ones without a request.
 */
#include "social/guild/GuildTreasuryPanel.h"

#include "app/util/CommonUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "social/guild/GuildService.h"
#include "social/guild/GuildTreasuryViewData.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/motion/LoadingCircle.h"

REFLECT(GuildTreasuryPanel, Component) {
    FIELDS(prefabTreasury, waiting, failure);
}

void GuildTreasuryPanel::OnCreated() {
    Follow<AllUserGuildData>(this, &GuildTreasuryPanel::UpdateViews); // the player's role may change
}

void GuildTreasuryPanel::OnEnabled() {
    const std::string mine = GuildService::MyGuild().guildID;
    // Balances of a previous guild mustn't stay visible during the request, while those of the
    // same guild may.
    if (guildId != mine) SetTreasury({});
    guildId = mine;
    Reload();
}

void GuildTreasuryPanel::Reload() {
    waiting->GetObject()->SetActive(treasury.items.empty());
    failure->GetObject()->SetActive(false);
    // Remembers which guild was asked for. If the panel is enabled for guild B before the answer
    // for guild A arrives, that answer is ignored and can't replace B's balances.
    const auto onAnswer = [this, asked = guildId](const ActionPtr& action) {
        if (asked == guildId) OnTreasuryLoaded(*action);
    };
    GameServerAPI::Dispatch(StoreActions::Guild_GetTreasury(), {this, onAnswer});
}

void GuildTreasuryPanel::OnTreasuryLoaded(const StoreAction& action) {
    waiting->GetObject()->SetActive(false);
    // Filled as a copy, so an answer that fails partway leaves the shown balances unchanged.
    GuildTreasury now = treasury;
    const bool isRead = !action.error && JsonRecord::Fill(now, action.answer);
    if (isRead) return SetTreasury(now);
    static constexpr LocText::Text failed{"locid.guild.treasury.failed", "The treasury couldn't be read."};
    // Balances that are already shown stay visible.
    if (treasury.items.empty()) failure->Show(failed(), {this, &GuildTreasuryPanel::Reload});
}

void GuildTreasuryPanel::SetTreasury(const GuildTreasury& now) {
    treasury = now;
    UpdateViews();
}

void GuildTreasuryPanel::UpdateViews() {
    const bool canShareOut = GuildService::MyGuild().CanManageTreasury();
    const auto show = [this, canShareOut](CurrencyView& view, const CurrencyAmount& one) {
        view.Setup(one);
        auto& button = Inside<Button>(view);
        button.SetInteractable(canShareOut);
        // Captures a copy of the amount, because SetTreasury replaces the items and a reference to
        // one wouldn't outlive that.
        button.onClick.Set(this, [this, one] { ShareOut(one); });
    };
    CommonUtil::ShowCachedViews(prefabTreasury, treasury.items, treasuryViews, show);
}

void GuildTreasuryPanel::ShareOut(const CurrencyAmount& currency) {
    const GuildTreasuryViewData data{.currency = currency,
                                     .onUpdate = {this, &GuildTreasuryPanel::SetTreasury}};
    UIManager::Instance()->Show(ViewNames::GuildTreasury, {.initData = data});
}
