/*
 * Registers the label, the dropdown and the toggles with reflection, without any logic.
 */
#include "battle/hud/playground/PlaygroundUI.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

REFLECT(PlaygroundUI, Component) {
    FIELDS(abilityNameText, sequenceDropdown, filterToggles);
}
