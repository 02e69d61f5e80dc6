/*
 * Registers SafeArea and FullArea as Components with reflection, listing no fields.
 */
#include "ui/widgets/SafeArea.h"

#include "engine/core/Reflect.h"

REFLECT(SafeArea, Component) {}
REFLECT(FullArea, Component) {}
