/*
 * Fills a panel with stickers from the store and reports the one that is picked. OnEnabled and
 * Reload only send requests; the views change through Refresh, which follows the sticker data. A
 * configuration flag decides whether it lists all stickers of the shop or just the owned ones.
 */
#include "social/chat/StickerSelector.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/goods/StickerView.h"

#include <ranges>

REFLECT(StickerSelector, Component) {
    FIELDS(prefab, emptyNotice, onClickString);
}

static void ShowError(const ActionPtr& action) {
    if (action->error) ToastHelper::Show(ErrorText(*action->error));
}

void StickerSelector::OnCreated() {
    Follow<ShopStickerListData>(this, &StickerSelector::Refresh);
}

void StickerSelector::OnEnabled() {
    const auto stickers = GameServerAPI::Store()->GetShopStickers();
    // The shop's stickers are requested only while there are none, the owned ones whenever the
    // data is outdated.
    if (stickers->shopEntries.IsEmpty()) GameServerAPI::Dispatch(StoreActions::GetShopStickers());
    if (stickers->IsOutdated()) GameServerAPI::Dispatch(StoreActions::GetOwnedStickers(), &ShowError);
}

void StickerSelector::Reload() {
    GameServerAPI::Dispatch(StoreActions::GetShopStickers(), &ShowError);
    GameServerAPI::Dispatch(StoreActions::GetOwnedStickers(), &ShowError);
}

void StickerSelector::Refresh() {
    const auto stickers = GameServerAPI::Store()->GetShopStickers();
    const bool showsAll = RemoteConfigRoot::Current().chat.showAllStickers;
    const auto& shown = showsAll ? stickers->shopEntries : stickers->ownedEntries;
    const auto show = [this](StickerView& view, const ShopStickerData& sticker) {
        view.Setup(sticker);
        view.onClick.Set(this, &StickerSelector::OnItemClicked);
    };
    CommonUtil::ShowCachedViews(prefab, std::views::values(shown), views, show);
    emptyNotice->SetActive(shown.IsEmpty());
}

void StickerSelector::OnItemClicked(StickerView* picked) {
    onClickString(picked->GetData().GetUuid());
    // Since the panel hides itself, its next opening runs OnEnabled, which looks for outdated data
    // again.
    GetObject()->SetActive(false);
}
