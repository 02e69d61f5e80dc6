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
    Follow<AllUserGuildData>(this, &GuildTreasuryPanel::Fill); // the player's role may change
}

void GuildTreasuryPanel::OnEnabled() {
    const std::string mine = GuildService::MyGuild().guildID;
    if (guildId != mine) Show({});
    guildId = mine;
    Read();
}

void GuildTreasuryPanel::Read() {
    waiting->GetObject()->SetActive(treasury.items.empty());
    failure->GetObject()->SetActive(false);
    const auto show = [this, asked = guildId](const ActionPtr& action) {
        if (asked != guildId) return;
        waiting->GetObject()->SetActive(false);
        GuildTreasury now = treasury;
        if (!action->error && JsonRecord::Fill(now, action->answer)) return Show(now);
        static constexpr LocText::Text failed{"locid.guild.treasury.failed",
                                              "The treasury couldn't be read."};
        // What was known stays.
        if (treasury.items.empty()) failure->Show(failed(), {this, &GuildTreasuryPanel::Read});
    };
    GameServerAPI::Dispatch(StoreActions::Guild_GetTreasury(), {this, show});
}

void GuildTreasuryPanel::Show(const GuildTreasury& now) {
    treasury = now;
    Fill();
}

void GuildTreasuryPanel::Fill() {
    const bool isMine = GuildService::MyGuild().CanManageTreasury();
    CommonUtil::ShowCachedViews(prefabTreasury, treasury.items, treasuryViews,
                                [&](CurrencyView& view, const CurrencyAmount& one) {
                                    view.Setup(one);
                                    auto& button = Inside<Button>(view);
                                    button.SetInteractable(isMine);
                                    button.onClick.Set(this, [this, one] { ShareOut(one); });
                                });
}

void GuildTreasuryPanel::ShareOut(const CurrencyAmount& currency) {
    UIManager::Instance()->Show(ViewNames::GuildTreasury, {.initData = GuildTreasuryViewData{
                                                               currency, {this, &GuildTreasuryPanel::Show}}});
}
