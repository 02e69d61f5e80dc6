#include "models/economy/SeasonInfo.h"

#include "engine/core/Reflect.h"

REFLECT(SeasonInfo) {
    FIELDS(id, startAt, endAt);
}
