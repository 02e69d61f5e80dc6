/*
 * Adds `lineBreak` to the reflected fields of a LayoutElement.
 */
#include "ui/widgets/lists/FlowLayoutElement.h"

#include "engine/core/Reflect.h"

REFLECT(FlowLayoutElement, LayoutElement) {
    FIELDS(lineBreak);
}
