/*
 * Gives the nine alignments the hyphenated names under which reflection knows them, so that
 * TopLeft is written as "top-left".
 */
#include "engine/ui/Alignment.h"

#include "engine/core/Reflect.h"

REFLECT(Alignment) {
    using enum Alignment;
    type.AddValue("top-left", TopLeft);
    type.AddValue("top", Top);
    type.AddValue("top-right", TopRight);
    type.AddValue("left", Left);
    type.AddValue("center", Center);
    type.AddValue("right", Right);
    type.AddValue("bottom-left", BottomLeft);
    type.AddValue("bottom", Bottom);
    type.AddValue("bottom-right", BottomRight);
}
