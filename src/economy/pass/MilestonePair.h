#pragma once

#include "economy/pass/PassLadder.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Image;
class Label;
class MilestoneView;
class Slider;
class TooltipSource;

/// A row of the battle pass: the steps of both passes at one score. Between them are a section of the
/// progress bar and the rank with this score.
class MilestonePair : public DynamicScrollerCellView {
public:
    void Setup(const PassRow& row, bool isPremiumLocked);
    /// Shows the player's progress. `rowsPastThis` says how many rows the player is past this one; it's
    /// negative if they haven't reached it.
    void ShowProgress(float rowsPastThis, const std::string& text);

private:
    friend Reflection;

    void ShowRank(int score);

    Ref<SceneObject> start; ///< shown instead of steps in the first row
    Ref<SceneObject> premiumTitle;
    Ref<MilestoneView> normalView;
    Ref<MilestoneView> premiumView;
    Ref<Slider> way;
    Ref<Label> textScore;
    Ref<Image> iconRank;
    Ref<TooltipSource> tooltipSource;
    Ref<SceneObject> progressPointer; ///< marks the player's position
    Ref<Label> textProgress;
};
