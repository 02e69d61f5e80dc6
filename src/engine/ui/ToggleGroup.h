#pragma once

#include "engine/core/Component.h"

class Toggle;

/// Of the toggles below it at most one is on. Turning one on turns the other off: when that one tells so, the
/// new one is on already.
class ToggleGroup : public Component {
public:
    /// Whether the player can turn off the one that is on. Without that, the first is on from the beginning.
    bool allowsNone = false;

    std::vector<Toggle*> GetToggles() const;
    /// None when all are off.
    Toggle* GetActive() const;
    void TurnAllOff();

protected:
    void OnFirstFrame() override;
};
