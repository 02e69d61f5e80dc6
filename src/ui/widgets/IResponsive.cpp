/*
 * Registers IResponsive as a Component with reflection and exposes Refresh to it.
 */
#include "ui/widgets/IResponsive.h"

#include "engine/core/Reflect.h"

REFLECT(IResponsive, Component) {
    METHODS(Refresh);
}
