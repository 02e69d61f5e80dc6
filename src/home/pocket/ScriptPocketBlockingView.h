#pragma once

#include "ui/framework/BaseUIView.h"

/// Contains ScriptPocket's page while the player is at home. A tap outside or Escape closes both.
class ScriptPocketBlockingView : public BaseUIView {
protected:
    void OnHided() override;
};
