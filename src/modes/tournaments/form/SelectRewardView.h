#pragma once

#include "modes/tournaments/form/TournamentPickerData.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class CurrencyAmountSelector;
class EnumSelector;
class Label;

/// Lets the host choose a tournament's prize and its currency, and shows the share that winners get.
class SelectRewardView : public ViewOf<SelectRewardViewData> {
public:
    // Called by the layout
    void OnCurrencyChanged();
    void OnSubmit();

protected:
    void OnBeforeShow(const SelectRewardViewData& data) override;

private:
    friend Reflection;

    Ref<EnumSelector> selectCurrency;
    Ref<Label> tmpPercentage;
    Ref<CurrencyAmountSelector> amountSelector;
    Ref<Button> buttonSubmit;

    SelectRewardViewData viewData;
};
