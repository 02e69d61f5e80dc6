/*
 * Reads towers for tests from the "items" of a JSON text, using the same reflection as data from
 * servers.
 */
#include "models/modes/MockTower.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"

REFLECT(MockTower::Fighter) {
    FIELDS(vexoId, position, genes, skills);
}
REFLECT(MockTower) {
    FIELDS(index, fighters);
}

std::vector<MockTower> MockTower::ReadList(std::string_view table) {
    return JsonRecord::Read<std::vector<MockTower>>(Json::Parse(table)["items"])
        .value_or(std::vector<MockTower>());
}
