/*
 * Fills a mail row or the detail panel from a copy of the mail; parts that only some layouts have
 * are optional fields. Claiming changes nothing here directly: OnClaim sends the request, and the
 * buttons and the stamp change when Setup receives the mail again with its new state.
 */
#include "economy/mail/MailView.h"

#include "app/Main.h"
#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "config/SoundNames.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/FormatTimeAgo.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/RewardItemView.h"
#include "ui/widgets/choices/AlertNumberController.h"

REFLECT(MailView, DynamicScrollerCellView) {
    FIELDS(titleText, timeText);
    OPTIONAL(contentText, panelReward, rewardViews, buttonClaim, badge, objectClaimed, objectSelected,
             objectUnread, objectRead);
    METHODS(OnClick, OnClaim);
}

using namespace CommonExtensions;

void MailView::Setup(const MailItem& mail) {
    // Must be read before `data` is overwritten. The IDs are compared because the same view is
    // reused for other mails: going from an unclaimed mail to a different, claimed one must not
    // play the stamp.
    const bool isJustClaimed = mail.id == data.id && mail.isClaimed && !data.isClaimed;
    data = mail;
    SetText(titleText, data.InsertArguments(data.title));
    SetText(contentText, data.GetContent());
    SetText(timeText, FormatTimeAgo(Main::ServerUnixTimeS() - data.createdAt.Seconds()));
    SetActive(objectUnread, !data.isRead);
    SetActive(objectRead, data.isRead);
    if (badge) badge->SetDot(data.HasBadge());
    ShowRewards();
    // Follows ShowRewards, which makes the stamp visible.
    if (isJustClaimed && objectClaimed) PlayStamp();
}

void MailView::ShowRewards() {
    SetActive(panelReward, data.HasRewards());
    SetActive(objectClaimed, data.isClaimed);
    SetActive(buttonClaim, !data.isClaimed);
    const bool canListRewards = UIHelper::HasEntries(rewardViews); // some layouts have no view to copy
    if (!canListRewards) return;
    const std::vector<RewardItem> rewards = data.GetRewards();
    // Makes one entry per reward, so that the loop can index `rewardViews` by reward.
    UIHelper::ResizeListEntries(rewardViews, static_cast<int>(rewards.size()));
    for (std::size_t i = 0; i < rewards.size(); ++i) rewardViews[i]->Setup(rewards[i]);
}

void MailView::PlayStamp() {
    // A tween still running from an earlier claim would overwrite the starting scale. The stamp
    // then shrinks from double to normal size in a quarter of a second.
    Tween::StopAll(objectClaimed);
    objectClaimed->GetTransform()->SetLocalScale({2, 2});
    Tween::ScaleTo(objectClaimed->GetTransform(), {1, 1}, 0.25f).Ease(Ease::InCubic);
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::Reward);
}

void MailView::SetSelected(bool value) {
    SetActive(objectSelected, value);
}

void MailView::OnClaim() {
    const auto reread = [] {
        // Claiming changes the mail's state and may add currencies or artifacts, so all three are
        // read again.
        return StoreActions::ListActions(
            {StoreActions::GetMails(), StoreActions::GetCurrencies(), StoreActions::Artifact_GetList()});
    };
    change.Send({StoreActions::ClaimMail(data.id)}, {}, {.reread = reread, .rereadsAfterRefusal = true});
}
