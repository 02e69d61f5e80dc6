/*
 * Opens with the current range in two selectors that share the same limits, and hands both numbers
 * to the caller's callback when the host confirms.
 */
#include "modes/tournaments/form/SelectRangeView.h"

#include "engine/core/Reflect.h"
#include "ui/widgets/choices/QuantitySelector.h"

REFLECT(SelectRangeView, BaseUIView) {
    FIELDS(selectFrom, selectTo);
    METHODS(OnSubmit);
}

void SelectRangeView::OnBeforeShow(const SelectRangeViewData& data) {
    viewData = data;
    selectFrom->Setup(data.from, data.min, data.max, data.from, false);
    selectTo->Setup(data.to, data.min, data.max, data.to, false);
}

void SelectRangeView::OnSubmit() {
    // Both values are read before the view is hidden.
    const int from = selectFrom->GetQuantity(), to = selectTo->GetQuantity();
    Hide();
    viewData.callback(from, to);
}
