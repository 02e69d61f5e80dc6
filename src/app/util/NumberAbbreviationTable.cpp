/*
 * Registers the fields of the table and its rows for reflection.
 */
#include "app/util/NumberAbbreviationTable.h"

#include "engine/core/Reflect.h"

REFLECT(NumberAbbreviationTable::Row) {
    FIELDS(max, devide, alias);
}
REFLECT(NumberAbbreviationTable) {
    FIELDS(formats);
}
