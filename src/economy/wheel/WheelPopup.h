#pragma once

#include "engine/core/Task.h"
#include "models/economy/UserWheelData.h"
#include "ui/framework/BaseUIView.h"

#include <optional>
#include <vector>

class CanvasGroup;
class Label;
class MyCurrencyView;
class PriceView;
class TimeLeft;
class WheelView;

/// Today's lucky wheel: how often it can still be spun, what that costs, and what is won. It turns while the
/// server draws the prize.
class WheelPopup : public BaseUIView {
public:
    void OnClickFree() { OnClickSpin({}); }
    void OnClickSpin(const CurrencyAmount& price);
    void OnClickColiseumChest();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnHided() override;
    bool OnBack() override;
    void OnRefresh() override;
    /// A spin that still goes on ends with it.
    void OnPlayerChanged() override { HideAndDestroy(); }

private:
    friend Reflection;

    Task<> Load(bool reportsErrors);
    void Setup();
    void SetupOrLoad(bool reportsErrors);
    void SetupCosts(const std::vector<CurrencyAmount>& costs);
    void CheckBalances();

    /// Goes on while the popup is put aside.
    Task<> Spin(CurrencyAmount price);
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    Task<bool> IsStillThePrice(CurrencyAmount agreed);
    /// For want of an answer that says it: what the server calls won and the shown wheel doesn't.
    std::optional<WheelSlotData> FindNewlyWonSlot() const;
    /// Of a spin after which the server was silent for a while. Before the shown wheel changes.
    void ReportLastSpin();
    /// Ends when the prize is where it belongs.
    Task<> AnimateResult(WheelSlotData won);
    /// Ends when the player has closed it.
    Task<> ShowPrize(WheelSlotData won);
    Task<> FlyToBalance(const WheelSlotData& won);
    void SetBusy(bool value);

    Ref<CanvasGroup> group;
    Ref<WheelView> wheelView;
    Ref<Label> textSpinLeft;
    Ref<TimeLeft> textTimer;
    Ref<SceneObject> goUnavailable;
    Ref<Label> textUnavailable;
    Ref<SceneObject> buttonFree;
    std::vector<Ref<PriceView>> buttonCosts;
    std::vector<Ref<MyCurrencyView>> currencyViews; ///< where prizes fly to

    bool isBusy = false;
    bool isUnsure = false; ///< Nobody has said yet what the last spin has brought.
};
