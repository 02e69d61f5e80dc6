/*
 * Shows a prize in its sector of the wheel and keeps its data, by which WheelView::FindSlot finds
 * it again.
 */
#include "economy/wheel/WheelSlotView.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <iterator>

REFLECT(WheelSlotView, RewardItemView) {
    FIELDS(fan);
}

/// The colour depends on the slot's index, so prizes keep theirs when others leave the wheel.
static Color GetColor(int index) {
    static constexpr const char* colors[] = {"#FFD67A", "#F59A8B", "#A9DDEE", "#FFF3D6",
                                             "#FFBE63", "#B4DFA3", "#D9BCEB", "#8FD0C4"};
    Color color;
    // The modulo repeats the eight colours: index 9 gets the second one, like index 1.
    Colors::Read(colors[static_cast<std::size_t>(index) % std::size(colors)], color);
    return color;
}

void WheelSlotView::Setup(const WheelSlotData& slot) {
    data = slot;
    RewardItemView::Setup(slot);
    const bool isCounted =
        slot.itemType == RewardItemType::currency || slot.itemType == RewardItemType::artifact;
    // Only currencies and artifacts show an amount, and a single item shows none.
    amountText->GetObject()->SetActive(isCounted && slot.itemInfo.amount > 1);
    fan->SetColor(GetColor(slot.index));
}
