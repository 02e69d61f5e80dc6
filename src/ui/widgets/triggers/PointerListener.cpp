/*
 * Registers the component for reflection, without any fields or methods.
 */
#include "ui/widgets/triggers/PointerListener.h"

#include "engine/core/Reflect.h"

REFLECT(PointerListener, Component) {}
