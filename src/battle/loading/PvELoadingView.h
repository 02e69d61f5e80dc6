#pragma once

#include "ui/loading/BaseLoadingView.h"

#include <vector>

class DynamicVexoFigure;
class PvETipView;

/// The loading screen before an adventure battle: the player's creatures, and a tip to read.
class PvELoadingView : public BaseLoadingView {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// Picks a tip that the player hasn't seen lately.
    void ShowRandomTip();

    std::vector<Ref<DynamicVexoFigure>> dynamicFigures;
    Ref<PvETipView> tipView;
};
