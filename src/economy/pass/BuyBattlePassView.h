#pragma once

#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

class Button;
class InputField;
class PriceView;
struct CurrencyAmount;

/// Sells the premium pass of the season, or gives it to whoever has a code.
class BuyBattlePassView : public BaseUIView {
public:
    void OnSubmit();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    /// The price may change while the player thinks, and so may his balance.
    void FillData();
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    void OnPriceRead(const CurrencyAmount& agreed);
    void Buy();
    void OnBought(const ActionPtr& answer);
    std::string GetCode() const;

    Ref<PriceView> costView;
    Ref<InputField> inputRedeem;
    Ref<Button> buttonSubmit;
    ServerChange change;
};
