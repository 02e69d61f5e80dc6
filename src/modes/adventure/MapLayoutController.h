#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Button;
class MorvaleBestScoreData;
class ScrollView;
class WorldLevelPoint;
struct CampaignWorldData;

/// The map of a world: its stages along a road that winds to the right. When it's scrolled, distant hills
/// move more slowly than near ones.
class MapLayoutController : public Component {
public:
    /// Both may be null: without a world, the map is empty; without stars, only the first stage is open.
    void SetInfo(const CampaignWorldData* world, const MorvaleBestScoreData* stars);
    void SetChosenStage(int index);
    /// Returns the stage's position on the map, or the origin if there's no such stage.
    Vec2 GetLevelPointPosition(int index) const;
    /// Scrolls the stage to the centre of the part of the map that isn't covered.
    void ScrollToStage(int index, bool isAnimated);

    // Called by the layout's arrows
    void OnLeftButtonClicked();
    void OnRightButtonClicked();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// Scrolls smoothly to `value`: 0 is the map's left end, 1 the right one.
    void OnSetHorizontalNormalized(float value);
    void MoveHills();

    Ref<WorldLevelPoint> sampleWorldLevelPoint;
    Ref<ScrollView> levelScrollRect;
    Ref<Button> btnLeft;
    Ref<Button> btnRight;
    std::vector<Ref<RectTransform>> hills; ///< from back to front
    /// Width of the map's right part that a panel covers.
    float coveredWidth = 540;

    std::vector<Ref<WorldLevelPoint>> levelPoints;
};
