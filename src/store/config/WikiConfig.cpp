/*
 * Lists the fields of the nested tabs and pictures for reflection, from the innermost type
 * outwards.
 */
#include "store/config/WikiConfig.h"

#include "engine/core/Reflect.h"

REFLECT(WikiConfig::FullImage) {
    FIELDS(imagePath, deeplink);
}
REFLECT(WikiConfig::SubTab) {
    FIELDS(id, name, fullImages);
}
REFLECT(WikiConfig::MainTab) {
    FIELDS(id, name, subTabs);
}
REFLECT(WikiConfig) {
    FIELDS(mainTabs);
}
