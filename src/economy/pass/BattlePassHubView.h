#pragma once

#include "engine/core/Task.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

class CurrencyView;
class DynamicScroller;
class EntryList;
class Image;
class PassLadder;
class TimeLeft;
class UserBattlePassesData;

/// The season's battle pass: free steps above, premium steps below, and between them the way of the ranks.
class BattlePassHubView : public BaseUIView {
public:
    // For the layout.
    void OnClickClaimAll();
    void OnClickBuyPremium();
    void OnClickShowLottery();
    void ActiveBattlePass();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    Task<> Fetch();
    void FillData();
    void FillButtons(const UserBattlePassesData& passes);
    void FillSeason();
    void ShowLadder(const UserBattlePassesData& passes);
    /// Says in place of the ladder why there is none.
    void ShowEmptyNotice(const UserBattlePassesData& passes);
    void MoveToTheLastClaimedMilestone(const PassLadder& ladder, const UserBattlePassesData& passes);

    Ref<EntryList> list;
    Ref<DynamicScroller> scroller;
    Ref<SceneObject> panelBuy; ///< The premium pass, before the first step.
    Ref<CurrencyView> costView;
    Ref<Image> bgImage;
    Ref<TimeLeft> seasonEnd;
    Ref<SceneObject> buttonClaimAll;
    Ref<SceneObject> buttonActivate;

    bool isReading = false;
    bool hasFailed = false;
    int lastScrolledRow = -1; ///< The row that the ladder has last gone to.
    ServerChange change;
};
