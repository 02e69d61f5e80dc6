/*
 * Registers the base class and its Refresh method for reflection.
 */
#include "ui/widgets/triggers/IResponsive.h"

#include "engine/core/Reflect.h"

REFLECT(IResponsive, Component) {
    METHODS(Refresh);
}
