#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Button;
class MorvaleBestScoreData;
class ScrollView;
class WorldLevelPoint;
struct CampaignWorldData;

/// The map of a world: its stages along a road that winds to the right, over hills that move the more slowly
/// the further away they are.
class MapLayoutController : public Component {
public:
    /// Without a world the map is empty, without stars only the first stage is open.
    void SetInfo(const CampaignWorldData* world, const MorvaleBestScoreData* stars);
    void SetChosenStage(int index);
    /// Where the stage is on the map, for who stands there; the middle of nowhere for one that isn't.
    Vec2 GetLevelPointPosition(int index) const;
    /// Brings the stage into view, beside what covers the map's right side.
    void ScrollToStage(int index, bool isAnimated);

    // For the layout's arrows
    void OnLeftButtonClicked();
    void OnRightButtonClicked();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// Glides to a place between 0, the left end, and 1.
    void OnSetHorizontalNormalized(float value);
    void MoveHills();

    Ref<WorldLevelPoint> sampleWorldLevelPoint;
    Ref<ScrollView> levelScrollRect;
    Ref<Button> btnLeft;
    Ref<Button> btnRight;
    std::vector<Ref<RectTransform>> hills; ///< from back to front
    /// So many units at the right are covered.
    float coveredWidth = 540;

    std::vector<Ref<WorldLevelPoint>> levelPoints;
};
