#pragma once

#include "engine/core/Component.h"

class Toggle;

/// Allows at most one of the toggles below it to be on. Turning one on turns the other off. When the other
/// one reports that, the new one is already on.
class ToggleGroup : public Component {
public:
    /// Whether the player can turn off the toggle that is on. If not, and if all toggles are off at the
    /// start, the first one is turned on.
    bool allowsNone = false;

    std::vector<Toggle*> GetToggles() const;
    /// Null if all are off.
    Toggle* GetActive() const;
    void TurnAllOff();

protected:
    void OnFirstFrame() override;
};
