/*
 * Glides a fighter's group of cards to a new place within half a second. AlignTo only records the
 * start and the target, and OnFrame then moves the anchors, the width and the fan together until
 * the time is up. The container's children are the cards, so no separate list has to be kept.
 */
#include "battle/hud/cards/HandCardGroup.h"

#include "battle/hud/cards/BattleAvatarController.h"
#include "battle/hud/cards/CardFan.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

#include <algorithm>

REFLECT(HandCardGroup, Component) {
    FIELDS(battleAvatar, itemHolder);
}

static constexpr float glideSeconds = 0.5f;
static constexpr float cardWidth = 135;

void HandCardGroup::Setup(const std::string& fighterId, const std::string& customGenes, bool isAlly) {
    groupId = fighterId;
    battleAvatar->GetObject()->SetActive(!fighterId.empty());
    if (!fighterId.empty()) battleAvatar->SetInfo(fighterId, customGenes, isAlly);
}

int HandCardGroup::GetCardCount() const {
    return static_cast<int>(itemHolder->GetChildren().size());
}

void HandCardGroup::SetOrder(int order) {
    battleAvatar->SetOrder(order);
}

void HandCardGroup::AlignTo(float anchorX, float width) {
    target = {.anchorX = anchorX, .width = width};
    // A width of 0 means that the group was never placed. It then starts at its target instead of
    // gliding in from the left edge.
    const bool isPlaced = current.width > 0;
    start = isPlaced ? current : target;
    steerGroupTime = glideSeconds;
}

void HandCardGroup::OnFrame() {
    if (steerGroupTime <= 0) return;
    steerGroupTime -= Clock::Delta();
    // With 0.125 s left this is 0.25, so a quarter of the way remains. The clamp makes a late last
    // frame end exactly at the target.
    const float remaining = std::max(steerGroupTime, 0.f) / glideSeconds; // 1 at the start, 0 at the target
    current = {.anchorX = Lerp(target.anchorX, start.anchorX, remaining),
               .width = Lerp(target.width, start.width, remaining)};
    RectTransform& rect = *GetRectTransform();
    rect.SetAnchors({current.anchorX, rect.GetAnchorMin().y}, {current.anchorX, rect.GetAnchorMax().y});
    constexpr int horizontal = 0;
    rect.SetSize(horizontal, current.width);
    CardFan::Arrange(*itemHolder, current.width - cardWidth, cardWidth, 1 - remaining);
}
