#pragma once

#include "economy/pass/PassLadder.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Image;
class Label;
class MilestoneView;
class Slider;
class TooltipSource;

/// A row of the battle pass: the steps of both passes at one score, and between them its piece of the way
/// with the rank that has this score.
class MilestonePair : public DynamicScrollerCellView {
public:
    void Setup(const PassRow& row, bool isPremiumLocked);
    /// How far behind this row the player is, in rows, or how far ahead.
    void ShowProgress(float rowsAhead, const std::string& text);

private:
    friend Reflection;

    void ShowRank(int score);

    Ref<SceneObject> start; ///< In place of the steps that the first row lacks.
    Ref<SceneObject> premiumTitle;
    Ref<MilestoneView> normalView;
    Ref<MilestoneView> premiumView;
    Ref<Slider> way;
    Ref<Label> textScore;
    Ref<Image> iconRank;
    Ref<TooltipSource> tooltipSource;
    Ref<SceneObject> progressPointer; ///< Where the player is.
    Ref<Label> textProgress;
};
