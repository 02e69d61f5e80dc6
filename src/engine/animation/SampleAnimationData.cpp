/*
 * Lists the fields of draw order, event and animation records for reflection, with the nested
 * `Offset` registered separately.
 */
#include "engine/animation/SampleAnimationData.h"

#include "engine/core/Reflect.h"

REFLECT(SampleAnimationDrawOrderData::Offset) {
    FIELDS(slot, offset);
}
REFLECT(SampleAnimationDrawOrderData) {
    FIELDS(time, offsets);
}
REFLECT(SampleAnimationEventData) {
    FIELDS(time, name);
}
REFLECT(SampleAnimationData) {
    FIELDS(slots, bones, ik, drawOrder, events);
}
