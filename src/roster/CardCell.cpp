/*
 * Forwards a list entry to its card; `info` mustn't be null.
 */
#include "roster/CardCell.h"

#include "engine/core/Reflect.h"
#include "ui/cards/NormalCard.h"

REFLECT(CardCell, Component) {
    FIELDS(card);
}

void CardCell::Show(const AbilityCardInfo* info) {
    card->ForceAbilityInfo(*info);
}
