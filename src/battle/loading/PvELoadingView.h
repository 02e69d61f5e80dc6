#pragma once

#include "ui/loading/BaseLoadingView.h"

#include <vector>

class DynamicVexoFigure;
class PvETipView;

/// The player's creatures on their way into an adventure, with a tip to read meanwhile.
class PvELoadingView : public BaseLoadingView {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// One that the player hasn't seen lately.
    void ShowRandomTip();

    std::vector<Ref<DynamicVexoFigure>> dynamicFigures;
    Ref<PvETipView> tipView;
};
