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

/// Today's lucky wheel, with the remaining spins and their price. It turns while the server draws the prize,
/// and then shows it.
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
    /// Destroying the popup also ends a running spin.
    void OnPlayerChanged() override { HideAndDestroy(); }

private:
    friend Reflection;

    enum class OnError { Report, Ignore };

    Task<> Load(OnError onError);
    void Setup();
    void SetupOrLoad(OnError onError);
    void SetupCosts(const std::vector<CurrencyAmount>& costs);
    void CheckBalances();

    /// Continues while the popup is frozen.
    Task<> Spin(CurrencyAmount price);
    /// Reloads the price, since the server charges its current one. Returns whether that's still what the
    /// player agreed to.
    Task<bool> IsStillThePrice(CurrencyAmount agreed);
    /// Returns the slot that the server has marked as claimed, but that is still on the wheel on screen.
    /// That's the prize if the response to a spin was lost.
    std::optional<WheelSlotData> FindNewlyWonSlot() const;
    /// Tells the player the outcome of a spin whose response was lost. Must be called before the wheel on
    /// screen is updated.
    void ReportLastSpin();
    /// Ends when the prize has been added to the player's balance.
    Task<> AnimateResult(WheelSlotData won);
    /// Ends when the player has closed the reward popup.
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
    std::vector<Ref<MyCurrencyView>> currencyViews; ///< the player's balances, to which prizes fly

    bool isBusy = false;
    bool isUnsure = false; ///< whether the outcome of the last spin is still unknown
};
