#pragma once

#include "engine/core/Component.h"

/// On what has popped out of a screen: Escape closes this, and not the screen.
class ClosesOnBack : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Close();
};
