/*
 * Shows one chest, claims it and hands its contents to the reward popup. A claim runs from
 * OnClickClaim through OnAnswered to PlayOpening, which stores the rewards and hides the view;
 * OnHided then opens the popup. Meanwhile `isOpening` and then `unseenRewards` keep Fill from
 * hiding the view, since the store drops a chest as soon as it is opened.
 */
#include "economy/chests/HomeChestInfoView.h"

#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "economy/chests/BoosterView.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardChangeMonitor.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(HomeChestInfoView, BaseUIView) {
    FIELDS(icon, nameText, goldText, cooldownText, cooldown, buttonClaim, glow, booster);
    METHODS(OnClickClaim);
}

void HomeChestInfoView::OnFirstFrame() {
    // When the countdown reaches zero, Fill runs again and replaces the cooldown with the claim
    // button.
    cooldownText->onEnded.Set(this, &HomeChestInfoView::Fill);
    Follow<ChestListData>(this, &HomeChestInfoView::Fill);
}

void HomeChestInfoView::OnBeforeShow(const ViewData& data) {
    viewData = data;
    isOpening = false;
    Fill();
}

void HomeChestInfoView::Fill() {
    // While the chest opens, it stays visible, although the store no longer has it.
    if (unseenRewards || isOpening) return;
    const auto chests = GameServerAPI::Store()->GetChests();
    const ChestData* chest = chests->Get(viewData.chestIndex, viewData.chestType);
    if (!chest) return Hide();
    const std::string kind(NameOf(chest->chestId));
    nameText->SetText(LocText::Get("locid.chest.name." + kind));
    goldText->SetText(LocText::Get("locid.chest.gold." + kind));
    CommonExtensions::SetSprite(icon, UIHelper::Assets().chestIcons->Find(kind));
    // The end time counts as well as the store's flag, because `canOpen` may have been read before
    // the countdown ended.
    const bool isReady = chest->canOpen || TimeLeft::SecondsUntil(chest->lockedUntil) == 0;
    buttonClaim->SetActive(isReady);
    glow->SetActive(isReady);
    cooldown->SetActive(!isReady);
    if (!isReady) cooldownText->Show(chest->lockedUntil);
}

void HomeChestInfoView::OnRefresh() {
    GameServerAPI::Dispatch(StoreActions::GetChests());
    booster->OnRefresh();
}

// Chests show whether the claim worked, while currencies and artifacts are what it may have added
// to.
static ActionPtr Reread() {
    return StoreActions::ListActions(
        {StoreActions::GetChests(), StoreActions::GetCurrencies(), StoreActions::Artifact_GetList()});
}

void HomeChestInfoView::OnClickClaim() {
    if (unseenRewards) return;
    isOpening = true;
    // Also called after a failure, since the chest may be open even if the response was lost.
    const Callback<const ActionPtr&> finish(this, &HomeChestInfoView::OnAnswered);
    RewardChangeMonitor::Send(change, StoreActions::ClaimChest(viewData.chestIndex, viewData.chestType),
                              finish, {.reread = &Reread, .rereadsAfterRefusal = true, .onFailed = finish});
}

// Returns the amount of the first bonus spin entry, or 0 if there is none. Entries of 3 and 2
// would give 3, not 5.
static int CountBonusSpins(const Json& answer) {
    for (const Json& item : answer["items"].Items()) {
        if (item["itemType"].Text() == RewardItemType::bonus_spin)
            return static_cast<int>(item["itemInfo"]["amount"].Number());
    }
    return 0;
}

// Decides by the store, not by the error, whether the chest was opened. Opened with rewards plays
// the opening, even after an error. Still in the store means that Fill shows it again. Opened
// without rewards hides the view through Fill, unless the response was lost: then `isOpening`
// stays true and Fill returns at once.
void HomeChestInfoView::OnAnswered(const ActionPtr& action) {
    RewardPopupData rewards = RewardChangeMonitor::EndMonitor();
    rewards.bonusSpin = CountBonusSpins(action->answer);
    const bool hasRewards =
        !rewards.currencies.empty() || !rewards.artifacts.empty() || rewards.bonusSpin != 0;
    // Opened chests disappear from the store.
    const bool isOpened = !GameServerAPI::Store()->GetChests()->Get(viewData.chestIndex, viewData.chestType);
    // If the response was lost, the new balances may not have been loaded either. Then the chest stays
    // visible, and the next tap doesn't claim it again: `change` first loads what the last claim has brought.
    const bool isAnswerLost = action->error && !action->error->IsRefusal();
    isOpening = isOpened && !hasRewards && isAnswerLost;
    if (isOpened && hasRewards) {
        PlayOpening(std::move(rewards));
    } else {
        Fill();
    }
}

void HomeChestInfoView::PlayOpening(RewardPopupData rewards) {
    rewards.title = nameText->GetText();
    // Must be set before Hide, since OnHided shows the popup only if it finds rewards here. It
    // also blocks further taps on the claim button during the animation.
    unseenRewards = std::move(rewards);
    // The chest shakes and glows before the view closes.
    constexpr float seconds = 0.7f;
    constexpr int vibrations = 6;
    Tween::FinishAll(icon);
    Tween::PunchScale(icon, {0.22f, -0.16f}, seconds, vibrations);
    Tween::ScaleTo(glow, {1.4f, 1.4f}, seconds).Ease(Ease::InQuad).Loop(2, LoopType::Yoyo);
    Hide(ViewTransitionType::Active, seconds);
}

void HomeChestInfoView::OnPlayerChanged() {
    // Cleared before Hide, so that OnHided doesn't show the earlier player's rewards to the new
    // one.
    unseenRewards.reset();
    Hide();
}

void HomeChestInfoView::OnHided() {
    if (!unseenRewards) return;
    const RewardPopupData rewards = std::move(*unseenRewards);
    // Moving the contents out leaves the optional set, so it needs the reset. Otherwise Fill and
    // OnClickClaim would keep returning early the next time the view is shown.
    unseenRewards.reset();
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = rewards});
}
