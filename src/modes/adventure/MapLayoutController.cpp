/*
 * Lays out the stages along a road of digits and turns stage positions into scroll values from 0
 * to 1. SetInfo creates and places the points, so it has to run before a stage can be marked,
 * located or scrolled to. The arrows and animated jumps share one tween in
 * OnSetHorizontalNormalized, and scrolling moves the hills through MoveHills.
 */
#include "modes/adventure/MapLayoutController.h"

#include "engine/animation/Tween.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "models/battle/MorvaleCampaignData.h"
#include "modes/adventure/WorldLevelPoint.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>
#include <array>

REFLECT(MapLayoutController, Component) {
    FIELDS(sampleWorldLevelPoint, levelScrollRect, btnLeft, btnRight, hills, coveredWidth);
    METHODS(OnLeftButtonClicked, OnRightButtonClicked);
}

namespace {

/// The PathDirection from each stage to the next. After a first bend, the road repeats every ten stages.
constexpr std::string_view road = "030112123212101212321210121232121012";

constexpr Vec2 start{952, -170};
/// Space to the right of the last stage. Wider than the panel that covers the map there.
constexpr float margin = 640;
constexpr float minWidth = 2176;

} // namespace

void MapLayoutController::OnCreated() {
    sampleWorldLevelPoint->GetObject()->SetActive(false);
    levelScrollRect->onValueChanged.Add(this, &MapLayoutController::MoveHills);
}

void MapLayoutController::SetInfo(const CampaignWorldData* world, const MorvaleBestScoreData* stars) {
    // Stages beyond the end of the road get no point, since there would be no digit to read for
    // them.
    const int count = world ? static_cast<int>(std::min(world->stages.size(), road.size())) : 0;
    UIHelper::ResizeListEntries(levelPoints, count, sampleWorldLevelPoint);
    Vec2 position = start;
    float right = start.x;
    // The first stage is open without any stars; each later one needs a star in the stage before
    // it. Stars of 2, 0 and 0 open the first two stages.
    bool isUnlocked = true;
    for (int i = 0; i < count; ++i) {
        const bool isLast = i == count - 1;
        const auto stage = static_cast<std::size_t>(i);
        // Each digit of the road is a PathDirection.
        const auto direction = isLast ? PathDirection::None : static_cast<PathDirection>(road[stage] - '0');
        const int wonStars = stars ? stars->GetScore(world->id, world->stages[stage].id) : 0;
        constexpr int lastItem = WorldLevelPoint::TotalItemDecorates - 1; // marks the end of the world
        WorldLevelPoint& point = *levelPoints[stage];
        point.SetInfo(i, wonStars, isUnlocked);
        point.SetGlass(i);
        // The remainder stays below `lastItem`, so the end marker can't appear at an earlier
        // stage.
        point.SetItem(isLast ? lastItem : i % lastItem);
        point.SetPath(direction);
        point.GetRectTransform()->SetAnchoredPosition(position);
        position = position + GetPathOffset(direction);
        right = std::max(right, position.x);
        isUnlocked = wonStars > 0; // for the next stage
    }
    // A world with a single stage would need about 952 + 640 = 1592, so `minWidth` applies.
    levelScrollRect->content->SetSize(0, std::max(right + margin, minWidth));
}

void MapLayoutController::SetChosenStage(int index) {
    for (int i = 0; i < std::ssize(levelPoints); ++i)
        levelPoints[static_cast<std::size_t>(i)]->SetChosen(i == index);
}

Vec2 MapLayoutController::GetLevelPointPosition(int index) const {
    if (index < 0 || index >= std::ssize(levelPoints)) return {};
    return levelPoints[static_cast<std::size_t>(index)]->GetRectTransform()->GetAnchoredPosition();
}

void MapLayoutController::ScrollToStage(int index, bool isAnimated) {
    const float viewWidth = levelScrollRect->GetRectTransform()->GetSize().x;
    const float scrollRange = levelScrollRect->content->GetSize().x - viewWidth;
    // A panel covers the right side of the map. The stage is centred in the rest.
    const float left = GetLevelPointPosition(index).x - (viewWidth - coveredWidth) / 2;
    // With content 5000 wide, a view of 1920 and 540 covered, a stage at 3000 gives (3000 - 690) /
    // 3080 = 0.75. Stages near the ends are clamped and so stand off centre. Content no wider than
    // the view can't scroll, and the check avoids a division by zero.
    const float value = scrollRange > 0 ? std::clamp(left / scrollRange, 0.0f, 1.0f) : 0;
    if (isAnimated) return OnSetHorizontalNormalized(value);
    levelScrollRect->SetValue({value, 0});
    MoveHills();
}

void MapLayoutController::OnSetHorizontalNormalized(float value) {
    // An earlier tween or the momentum of a swipe would pull against the new movement.
    Tween::StopAll(this);
    levelScrollRect->SetVelocity({});
    const auto scroll = [this](float now) {
        // During a drag, the tween runs on but leaves the map to the finger.
        if (!levelScrollRect->IsDragged()) levelScrollRect->SetValue({now, 0});
    };
    // The clamp lets the arrows pass values beyond the ends: from 0.1, the left one asks for -0.1
    // and gets 0.
    Tween::Value(this, levelScrollRect->GetValue().x, std::clamp(value, 0.0f, 1.0f), 0.35f, scroll)
        .Unscaled();
}

void MapLayoutController::OnLeftButtonClicked() {
    OnSetHorizontalNormalized(levelScrollRect->GetValue().x - 0.2f);
}

void MapLayoutController::OnRightButtonClicked() {
    OnSetHorizontalNormalized(levelScrollRect->GetValue().x + 0.2f);
}

void MapLayoutController::OnFrame() {
    const float value = levelScrollRect->GetValue().x;
    // The small tolerance treats a position almost at the end as the end.
    btnLeft->SetInteractable(value > 0.001f);
    btnRight->SetInteractable(value < 0.999f);
}

void MapLayoutController::MoveHills() {
    const float mapOffset = levelScrollRect->content->GetOffsetMin().x;
    for (std::size_t i = 0; i < hills.size(); ++i) {
        // Three hills move at 1/4, 2/4 and 3/4 of the map's speed. The extra 1 in the divisor
        // keeps even the nearest one slower than the map.
        const float speed = static_cast<float>(i + 1) / static_cast<float>(hills.size() + 1);
        hills[i]->SetAnchoredPosition({mapOffset * speed, hills[i]->GetAnchoredPosition().y});
    }
}
