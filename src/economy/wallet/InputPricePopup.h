#pragma once

#include "economy/wallet/InputPriceData.h"
#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/ViewOf.h"

class Button;
class InputField;
class Label;

/// Asks the player for the price of a Vexo, and shows what remains after the market's fee.
class InputPricePopup : public ViewOf<InputPriceData>, public IMoneyQuestion {
public:
    void OnInputWethPriceChanged();
    void OnConfirm();

protected:
    void OnBeforeShow(const InputPriceData& data) override;

private:
    friend Reflection;

    /// Returns 0 if the text isn't a valid price.
    double ReadPrice() const;

    Ref<InputField> inputAmount;
    Ref<Label> noteText;
    Ref<Button> confirm;

    InputPriceData viewData;
};
