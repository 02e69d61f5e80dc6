/*
 * Draws one reward row and passes taps on with its index. The index starts at 0, so index 4 is
 * labelled "5".
 */
#include "modes/coliseum/CCMilestoneView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/goods/CurrencyView.h"

REFLECT(CCMilestoneView, Component) {
    FIELDS(currencyView, highlight);
    // A layout may lack these, so they are set through CommonExtensions.
    OPTIONAL(textWinCount, reached);
    METHODS(OnTapped);
}

void CCMilestoneView::Show(int shownIndex, const std::string& currency, int amount) {
    index = shownIndex;
    currencyView->Setup(currency, amount);
    CommonExtensions::SetText(textWinCount, std::to_string(index + 1));
}

bool CCMilestoneView::IsSelected() const {
    // The highlight itself holds the selection; there is no second flag to keep in step.
    return highlight->IsActive();
}
void CCMilestoneView::SetSelected(bool value) {
    highlight->SetActive(value);
}
void CCMilestoneView::SetReached(bool value) {
    CommonExtensions::SetActive(reached, value);
}
