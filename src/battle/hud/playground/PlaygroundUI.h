#pragma once

#include "engine/core/Component.h"

#include <vector>

class Dropdown;
class Label;
class Toggle;

/// The controls of the playground. PlaygroundPhase creates them and handles their events.
class PlaygroundUI : public Component {
public:
    Ref<Label> abilityNameText;
    Ref<Dropdown> sequenceDropdown;
    std::vector<Ref<Toggle>> filterToggles; ///< by PlaygroundFilter
};
