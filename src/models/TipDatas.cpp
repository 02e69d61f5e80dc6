/*
 * Lists the fields of the tip records that reflection covers.
 */
#include "models/TipDatas.h"

#include "engine/core/Reflect.h"

REFLECT(TipData) {
    FIELDS(id, asset2d, tip);
}
REFLECT(TipDatas) {
    FIELDS(tips);
}
