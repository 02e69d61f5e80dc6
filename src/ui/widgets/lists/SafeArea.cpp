/*
 * Registers two marker components that add no data or behaviour.
 */
#include "ui/widgets/lists/SafeArea.h"

#include "engine/core/Reflect.h"

REFLECT(SafeArea, Component) {}
REFLECT(FullArea, Component) {}
