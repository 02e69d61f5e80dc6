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

/// The season's battle pass: free steps at the top, premium steps at the bottom, and the player's progress
/// through the ranks between them.
class BattlePassHubView : public BaseUIView {
public:
    // Called by the layout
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
    /// Explains why there are no steps to show.
    void ShowEmptyNotice(const UserBattlePassesData& passes);
    void MoveToTheLastClaimedMilestone(const PassLadder& ladder, const UserBattlePassesData& passes);

    Ref<EntryList> list;
    Ref<DynamicScroller> scroller;
    Ref<SceneObject> panelBuy; ///< offers the premium pass, to the left of the first step
    Ref<CurrencyView> costView;
    Ref<Image> bgImage;
    Ref<TimeLeft> seasonEnd;
    Ref<SceneObject> buttonClaimAll;
    Ref<SceneObject> buttonActivate;

    bool isReading = false;
    bool hasFailed = false;
    int lastScrolledRow = -1; ///< the row that the list last scrolled to
    ServerChange change;
};
