#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

class NormalCard;
struct AbilityCardInfo;

/// A card in a long list.
class CardCell : public DynamicScrollerCellView {
public:
    void Show(const AbilityCardInfo* info);

private:
    friend Reflection;

    Ref<NormalCard> card;
};
