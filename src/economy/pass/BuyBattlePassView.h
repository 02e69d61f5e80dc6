#pragma once

#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

class Button;
class InputField;
class PriceView;
struct CurrencyAmount;

/// Sells the season's premium pass, or unlocks it with a code.
class BuyBattlePassView : public BaseUIView {
public:
    void OnSubmit();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    /// Updates the price and whether the player can afford it, since both may change while the view is open.
    void FillData();
    /// The server charges its current price, so buy only if that's still the price that the player agreed to.
    void OnPriceRead(const CurrencyAmount& agreed);
    void Buy();
    void OnBought(const ActionPtr& answer);
    std::string GetCode() const;

    Ref<PriceView> costView;
    Ref<InputField> inputRedeem;
    Ref<Button> buttonSubmit;
    ServerChange change;
};
