#pragma once

#include "ui/framework/BaseUIView.h"

/// Where the page of ScriptPocket lies at home. It goes with the page, by a tap beside it or by Escape.
class ScriptPocketBlockingView : public BaseUIView {
protected:
    void OnHided() override;
};
