#include "models/economy/CurrencyAmount.h"

#include "engine/core/Reflect.h"

REFLECT(CurrencyAmount) {
    FIELDS(id, amount);
}
