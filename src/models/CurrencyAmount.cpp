/*
 * Lists the fields of CurrencyAmount that reflection covers.
 */
#include "models/CurrencyAmount.h"

#include "engine/core/Reflect.h"

REFLECT(CurrencyAmount) {
    FIELDS(id, amount);
}
