#pragma once

#include "engine/core/Component.h"

/// Makes Escape close its own object, such as a panel that popped up, instead of the screen.
class ClosesOnBack : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Close();
};
