/*
 * Builds the row of coliseum rewards and describes the selected one. Setup fills a view for each
 * number of wins plus the extra one, then selects through OnClickMilestone, the same path that a
 * tap takes. Indices start at 0, and the extra reward has the index after the last normal one.
 */
#include "modes/coliseum/CCMilestoneListView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/texts/ColiseumTexts.h"
#include "models/modes/ColiseumData.h"
#include "modes/coliseum/CCMilestoneView.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/goods/CurrencyView.h"

REFLECT(CCMilestoneListView, Component) {
    FIELDS(textDetail, detailView, milestoneTemplate, extraView);
}

/// Returns 0 if the configuration has no reward for this number of wins.
static int RewardOf(int index) {
    return CommonExtensions::GetOrDefault(RemoteConfigRoot::Current().coliseum.rewards, index);
}

void CCMilestoneListView::OnCreated() {
    milestoneTemplate->GetObject()->SetActive(false);
}

void CCMilestoneListView::Setup(const std::string& shownCurrency) {
    const auto session = GameServerAPI::Store()->GetColiseum();
    const int winCount = std::clamp(session->maxWin, 0, 100); // real sessions have fewer
    const bool isRunning = ColiseumStatus::HasSession(session->sessionStatus);
    // Compare before the next line overwrites the old currency.
    const bool hasOtherCurrency = currency != shownCurrency;
    currency = shownCurrency;
    const auto show = [&](CCMilestoneView& view, int index) {
        view.Show(index, currency, RewardOf(index));
        view.onClick.Set(this, &CCMilestoneListView::OnClickMilestone);
    };
    const auto showNormal = [&](CCMilestoneView& view, int index) {
        show(view, index);
        // Index 0 stands for one win, so with 3 wins the indices 0, 1 and 2 are reached.
        view.SetReached(isRunning && index < session->win);
    };
    CommonUtil::ShowCachedViews(milestoneTemplate.Get(), winCount, normalViews, showNormal);
    // With a `maxWin` of 12, the normal milestones have the indices 0 to 11 and the extra one has
    // 12.
    show(*extraView, winCount); // follows the last normal milestone
    // Keeps the milestone that the player has selected.
    const bool canKeepSelection = !hasOtherCurrency && selected <= winCount;
    // Called even if the selection stays, since the highlights and the detail have to match the
    // refilled views.
    OnClickMilestone(canKeepSelection ? selected : 0);
}

void CCMilestoneListView::OnClickMilestone(int index) {
    selected = index;
    for (const Ref<CCMilestoneView>& view : normalViews) view->SetSelected(view->index == index);
    extraView->SetSelected(extraView->index == index);
    detailView->Setup(currency, RewardOf(index));
    textDetail->SetText(index == extraView->index ? LocText::Coliseum::ExtraRewardDescription(index)
                                                  : LocText::Coliseum::RewardsAtWins(index + 1));
}
