#pragma once

#include "modes/tournaments/form/TournamentPickerData.h"
#include "ui/framework/ViewOf.h"

class QuantitySelector;

/// Lets the host choose the range of ratings with which players may join a tournament.
class SelectRangeView : public ViewOf<SelectRangeViewData> {
public:
    void OnSubmit();

protected:
    void OnBeforeShow(const SelectRangeViewData& data) override;

private:
    friend Reflection;

    Ref<QuantitySelector> selectFrom;
    Ref<QuantitySelector> selectTo;

    SelectRangeViewData viewData;
};
