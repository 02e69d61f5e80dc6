/*
 * Registers the chest table for reflection, both its entries and the list.
 */
#include "store/config/ChestConfig.h"

#include "engine/core/Reflect.h"

REFLECT(ChestConfig::Entry) {
    FIELDS(chestType, chestId, rewards);
}
REFLECT(ChestConfig) {
    FIELDS(rewards);
}
