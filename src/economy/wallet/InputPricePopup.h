#pragma once

#include "economy/wallet/InputPriceData.h"
#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/ViewOf.h"

class Button;
class InputField;
class Label;

/// Asks for what the player wants for a Vexo, and tells what the market's fee leaves of it.
class InputPricePopup : public ViewOf<InputPriceData>, public IMoneyQuestion {
public:
    void OnInputWethPriceChanged();
    void OnConfirm();

protected:
    void OnBeforeShow(const InputPriceData& data) override;

private:
    friend Reflection;

    /// 0 while there is none.
    double ReadPrice() const;

    Ref<InputField> inputAmount;
    Ref<Label> noteText;
    Ref<Button> confirm;

    InputPriceData viewData;
};
