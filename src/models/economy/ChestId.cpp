/*
 * Lists the chest kinds by name for reflection, in the enum's order.
 */
#include "models/economy/ChestId.h"

#include "engine/core/Reflect.h"

REFLECT(ChestId) {
    VALUES(wood_chest, copper_chest, silver_chest, gold_chest, mystic_chest, coloseum_chest);
}
