/*
 * Lists the fields of BannerData that reflection covers.
 */
#include "models/BannerData.h"

#include "engine/core/Reflect.h"

REFLECT(BannerData) {
    FIELDS(id, spriteName, kind, subKind);
}
