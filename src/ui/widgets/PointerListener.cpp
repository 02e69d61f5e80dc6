/*
 * Registers PointerListener as a Component with reflection, listing no fields or methods.
 */
#include "ui/widgets/PointerListener.h"

#include "engine/core/Reflect.h"

REFLECT(PointerListener, Component) {}
