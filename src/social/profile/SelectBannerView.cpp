/*
 * Fills two groups of banners, the player's own and the guild's, and keeps one banner selected
 * across both. The id held by mainBannerView is the selection itself: lists are marked by
 * comparing with it, and saving reads it. The view opens with what is already known, then asks for
 * the bought passes and rebuilds the player's group when they arrive. Changes to profiles or guild
 * data in the store refresh the parts that depend on them. Nothing is sent from here on saving, as
 * the chosen id goes to the caller's callback.
 */
#include "social/profile/SelectBannerView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonUtil.h"
#include "content/BannersData.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"
#include "ui/people/BannerView.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>

REFLECT(SelectBannerView, BaseUIView) {
    FIELDS(vexoAvatar, mainBannerView, buttonSave, textUserBanners, userBannerTemplate, guildPanel,
           textGuildBanners, guildBannerTemplate, waiting);
    METHODS(OnClickSave);
}

void SelectBannerView::OnFirstFrame() {
    Follow<GameProfilesData>(this, &SelectBannerView::UpdateVexo);
    Follow<AllUserGuildData, AllGuildData>(this, &SelectBannerView::ShowGuildBanners);
    SignalHub::Bind<PlayerChangedSignal>(this, &SelectBannerView::DropPlayerData);
}

// Select comes after the lists because it marks the tiles they create. Until then, mainBannerView
// can still hold the selection from the previous time the view was shown.
void SelectBannerView::OnBeforeShow(const ViewData& data) {
    viewData = data;
    UpdateVexo();
    ShowUserBanners();
    ShowGuildBanners();
    Select(viewData.current);
    RequestPasses();
}

// The bought seasons belong to one player, so they are forgotten on a change of player, and the
// view closes because its current banner is out of date too.
void SelectBannerView::DropPlayerData() {
    premiumSeasons.clear();
    Hide();
}

void SelectBannerView::RequestPasses() {
    waiting->GetObject()->SetActive(true);
    const auto onPasses = [this](const ActionPtr& action) {
        waiting->GetObject()->SetActive(false);
        // An error keeps the seasons known so far. An answer for an earlier player must be
        // dropped, or it would refill the list that DropPlayerData has cleared.
        if (action->error || action->isOfEarlierPlayer) return; // requested again next time
        premiumSeasons.clear();
        for (const Json& pass : action->answer["items"].Items()) {
            if (pass["type"].Text() == "premium") premiumSeasons.push_back(pass["season"].Integer());
        }
        // The rebuild keeps what the player has selected meanwhile, because ShowBanners takes the
        // mark from mainBannerView.
        ShowUserBanners();
    };
    GameServerAPI::Dispatch(StoreActions::BattlePass_List(), {this, onPasses});
}

void SelectBannerView::UpdateVexo() {
    const auto mine = GameServerAPI::Store()->GetMyProfile();
    const bool hasVexo = mine && mine->favouriteVexo;
    vexoAvatar->GetObject()->SetActive(hasVexo);
    const std::string id = hasVexo ? std::to_string(*mine->favouriteVexo) : "";
    // This runs after changes to the stored profiles, whichever player they concern. Comparing the
    // ids avoids setting up the same creature again.
    if (vexoAvatar->GetVexoId() != id) vexoAvatar->SetData(id, true);
}

void SelectBannerView::ShowUserBanners() {
    std::vector<std::string> ids;
    for (const BannerData& banner : BannersData::GetAll()) {
        if (banner.kind == "default") ids.push_back(banner.id);
    }
    // A second pass, so that premium banners end up before all the default ones. Inserting at the
    // front reverses the table's order: with default D, premium seasons 1, 2 and 3 in the table,
    // and 1 and 3 bought, the ids become 3, 1, D.
    for (const BannerData& banner : BannersData::GetAll()) {
        const int season = banner.subKind;
        const bool isBought = std::ranges::count(premiumSeasons, season) > 0;
        if (banner.kind == "premium" && isBought) ids.insert(ids.begin(), banner.id); // latest season first
    }
    static constexpr LocText::Text title{"locid.profile.banners.mine",
                                         "Your banners <color=accent-dark>({N})</color>"};
    textUserBanners->SetText(title({static_cast<int>(ids.size())}));
    ShowBanners(ids, userBannerTemplate, userBannerViews);
}

void SelectBannerView::ShowGuildBanners() {
    std::vector<std::string> ids;
    const UserGuild mine = GuildService::MyGuild();
    if (mine.HasGuild()) {
        // No callback is given: only what is returned right away is used. When guild data changes
        // in the store, the Follow in OnFirstFrame runs this method again.
        const auto guild = GuildService::GetGuild(mine.guildID, {}, FetchMode::Auto);
        if (guild && !guild->banner.empty()) ids.push_back(guild->banner);
    }
    static constexpr LocText::Text title{"locid.profile.banners.guild",
                                         "Guild banners <color=accent-dark>({N})</color>"};
    textGuildBanners->SetText(title({static_cast<int>(ids.size())}));
    guildPanel->SetActive(!ids.empty());
    ShowBanners(ids, guildBannerTemplate, guildBannerViews);
}

void SelectBannerView::ShowBanners(const std::vector<std::string>& ids, BannerView* bannerTemplate,
                                   Banners& views) {
    const auto show = [this](BannerView& view, const std::string& id) {
        view.Setup(id);
        view.SetSelected(id == mainBannerView->GetId());
        // Views are reused for other banners, so the id is read from the clicked view at the time
        // of the click.
        view.onClick.Set(this, [this](BannerView* clicked) { Select(clicked->GetId()); });
    };
    CommonUtil::ShowCachedViews(bannerTemplate, ids, views, show);
}

void SelectBannerView::Select(const std::string& banner) {
    // An empty id stands for no choice and shows "beast". The comparisons below use the id of the
    // large view, so the tile of that banner is marked as well.
    mainBannerView->Setup(banner.empty() ? "beast" : banner);
    for (const Banners* views : {&userBannerViews, &guildBannerViews}) {
        for (const Ref<BannerView>& view : *views)
            view->SetSelected(view->GetId() == mainBannerView->GetId());
    }
    buttonSave->SetInteractable(mainBannerView->GetId() != viewData.current);
}

void SelectBannerView::OnClickSave() {
    // Copies are taken before Hide, so the callback gets the choice made here even if hiding or
    // reopening the view changes its fields.
    const ViewData asked = viewData;
    const std::string chosen = mainBannerView->GetId();
    Hide();
    asked.onSelect(chosen);
}
