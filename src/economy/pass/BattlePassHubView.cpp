/*
 * Runs the battle pass screen: it loads the season, the passes and the tiers, then shows either
 * the ladder of steps or a notice that explains its absence. FillData is the one place that
 * redraws the screen, and it runs both around a fetch and when the followed store data changes. It
 * therefore has to work with partial data and be harmless to repeat. The flags isReading and
 * hasFailed carry the state of the fetch into the notice, and lastScrolledRow stops redraws from
 * moving the list. Claims and refreshes share one ServerChange.
 */
#include "economy/pass/BattlePassHubView.h"

#include "config/ViewNames.h"
#include "content/DataHub.h"
#include "economy/pass/BattlePass.h"
#include "economy/pass/MilestonePair.h"
#include "economy/pass/PassClaim.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "localization/LocText.h"
#include "models/economy/SeasonInfo.h"
#include "models/modes/TiersConfigData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/PassStateReducer.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/loading/EntryList.h"
#include "ui/loading/RemoteSprite.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(BattlePassHubView, BaseUIView) {
    FIELDS(list, scroller, panelBuy, costView, bgImage, seasonEnd, buttonClaimAll, buttonActivate);
    METHODS(OnClickClaimAll, OnClickBuyPremium, OnClickShowLottery, ActiveBattlePass, Fetch);
}

void BattlePassHubView::OnFirstFrame() {
    const std::string& background = RemoteConfigRoot::Current().battlePass.urlBg;
    const auto showBackground = [this](const std::shared_ptr<Texture>& picture) {
        if (picture) RemoteSprite::Show(bgImage, Sprite::Whole(picture));
    };
    constexpr bool isCache = true;
    // The picture is optional: without a URL nothing is requested, and if loading yields no
    // texture, the image from the layout stays.
    if (!background.empty()) DataHub::LoadData<Texture>(background, isCache, {this, showBackground});
    // Wait a little before reloading, since the server's clock may be slightly behind.
    seasonEnd->onEnded.Add(this, [this] { Later::Call(2, {this, &BattlePassHubView::Fetch}); });
    Follow<UserBattlePassesData, TiersConfigData, SeasonInfo>(this, &BattlePassHubView::FillData);
}

void BattlePassHubView::OnBeforeShow(const Any&) {
    // Forgetting the last row makes the list jump to the player's place again each time the view
    // is opened, even if that row hasn't changed.
    lastScrolledRow = -1;
    Fetch();
}

void BattlePassHubView::OnRefresh() {
    change.Send({StoreActions::BattlePass_Get(), StoreActions::GetUserHighestTier()});
}

Task<> BattlePassHubView::Fetch() {
    // The timer at the season's end, the layout and opening the view can all start a fetch, so a
    // call during a running one does nothing.
    if (isReading) co_return;
    isReading = true;
    // Drawing before the request shows data that is already in the store at once, or the loading
    // notice if there is none.
    FillData();
    const auto reading = GameServerAPI::DispatchListAsync(BattlePass::GetLoadActions());
    const bool isRead = co_await reading;
    // Both flags must be up to date before FillData runs, because ShowEmptyNotice chooses its
    // message from them.
    hasFailed = !isRead;
    isReading = false;
    FillData();
    if (hasFailed) list->SetMode(LoadingScrollerMode::Failed); // even if there is older data
}

void BattlePassHubView::FillData() {
    PassStateReducer::AutoBuyNormal(); // the normal pass is free
    const auto state = GameServerAPI::Store();
    const auto passes = state->GetBattlePass();
    FillSeason();
    FillButtons(*passes);
    // The ladder needs all three: the steps, the ranks to label them with, and the player's own
    // rank. If one is missing, the notice takes its place.
    const bool isKnown =
        passes->HasItems() && state->GetTiersConfig()->HasItems() && !passes->highestTier.empty();
    bgImage->GetObject()->SetActive(isKnown); // the notice would be unreadable on it
    if (isKnown) {
        ShowLadder(*passes);
    } else {
        ShowEmptyNotice(*passes);
    }
}

void BattlePassHubView::FillSeason() {
    static constexpr LocText::Text ends{"locid.pass.ends", "Season ends in {d}"};
    static constexpr LocText::Text isOver{"locid.pass.over", "This season is over."};
    const auto season = GameServerAPI::Store()->GetSeason();
    if (season->IsRunning()) {
        seasonEnd->Show(season->endAt, ends());
    } else {
        // A season that isn't valid gets an empty text, since claiming that it is over would be
        // wrong when no season is known.
        seasonEnd->Stop(season->IsValid() ? isOver() : "");
    }
}

void BattlePassHubView::FillButtons(const UserBattlePassesData& passes) {
    constexpr std::size_t maxClaimsByHand = 3;
    const UserBattlePass* normal = passes.GetPass(BattlePassType::normal);
    const bool isRunning = GameServerAPI::Store()->GetSeason()->IsRunning();
    buttonActivate->SetActive(isRunning && normal && !normal->owned);
    // With three claimable steps the player claims them one by one; the button appears from the
    // fourth.
    buttonClaimAll->SetActive(passes.GetClaimable().size() > maxClaimsByHand);
}

void BattlePassHubView::ShowLadder(const UserBattlePassesData& passes) {
    const UserBattlePass* premium = passes.GetPass(BattlePassType::premium);
    const bool isPremiumLocked = premium && !premium->owned;
    // A locked premium pass is offered only while the configuration allows it. Without the offer,
    // the padding below must go back to 0, or a gap would remain after a purchase.
    const bool isOffered = isPremiumLocked && BattlePass::IsPremiumEnabled();
    panelBuy->SetActive(isOffered);
    if (isOffered) costView->Setup(premium->cost);
    // The offer covers the left end of the list.
    scroller->padding.left = isOffered ? panelBuy->GetRectTransform()->GetSize().x : 0;

    const PassLadder ladder(passes);
    const float progress = ladder.GetProgress();
    const std::string progressText = ladder.GetProgressText();
    // The lambda captures copies of the progress, its text and the lock, so it doesn't depend on
    // the ladder or the passes after this method has returned.
    const auto showRow = [=](MilestonePair& pair, const PassRow& row) {
        pair.Setup(row, isPremiumLocked);
        // Progress counts in rows from the start of the list. At 2.25, the row with index 2 gets
        // 0.25 and the row with index 3 gets -0.75, so each row can work out its own part of the
        // bar.
        pair.ShowProgress(progress - static_cast<float>(pair.dataIndex), progressText);
    };
    list->Show<MilestonePair>(ladder.GetRows(), showRow);
    MoveToTheLastClaimedMilestone(ladder, passes);
}

void BattlePassHubView::ShowEmptyNotice(const UserBattlePassesData& passes) {
    static constexpr LocText::Text noPass{"locid.pass.none", "There's no battle pass right now."};
    static constexpr LocText::Text noTier{
        "locid.pass.unranked", "You have no rank this season yet. Play in the arena to get started."};
    panelBuy->SetActive(false);
    // Showing an empty list removes the rows of an earlier ladder, which would otherwise stay
    // visible with the notice.
    list->Show<MilestonePair>(std::vector<PassRow>(), [](MilestonePair&, const PassRow&) {});
    using enum LoadingScrollerMode;
    // The order matters: hasFailed keeps the result of the previous fetch until the current one
    // ends, so loading has to be checked first. Only after a successful fetch does an empty screen
    // mean that there is no pass or no rank.
    if (isReading) return list->SetMode(Loading);
    if (hasFailed) return list->SetMode(Failed);
    list->SetMode(Empty, passes.HasItems() ? noTier() : noPass());
}

void BattlePassHubView::MoveToTheLastClaimedMilestone(const PassLadder& ladder,
                                                      const UserBattlePassesData& passes) {
    // Keep the scroll position, unless the player has just claimed something.
    const int row = ladder.FindRowToScrollTo(passes);
    // FillData comes through here on each redraw. Jumping every time would pull the list away from
    // wherever the player has scrolled.
    if (row == lastScrolledRow) return;
    lastScrolledRow = row;
    list->JumpTo(row);
}

void BattlePassHubView::OnClickClaimAll() {
    PassClaim::All(change);
}

void BattlePassHubView::OnClickBuyPremium() {
    UIManager::Instance()->Show(ViewNames::BuyBattlePass);
}

void BattlePassHubView::OnClickShowLottery() {
    UIManager::Instance()->Show(ViewNames::LotteryPopup);
}

void BattlePassHubView::ActiveBattlePass() {
    // FillData activates the free pass by itself, but the request may have failed. Reload the passes. If the
    // free one is still inactive, FillData tries again.
    change.Send({StoreActions::BattlePass_Get()});
}
