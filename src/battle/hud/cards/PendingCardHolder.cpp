#include "battle/hud/cards/PendingCardHolder.h"

#include "battle/hud/cards/CardFan.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/cards/CommonCard.h"

#include <algorithm>

REFLECT(PendingCardHolder, Component) {
    FIELDS(itemWidth);
}
REFLECT(CastingCardHolder, Component) {
    FIELDS(left, right);
}

void PendingCardHolder::AddCard(const BattleCardInfo&, CommonCard& view, const Vec2* from) {
    view.GetObject()->SetParent(GetObject(), false);
    view.GetRectTransform()->SetAnchoredPosition({});
    if (from) view.GetRootTransform()->SetPosition(*from);
    view.AutoReturn();
}

void PendingCardHolder::OnFrame() {
    if (steerTime <= 0) return;
    constexpr float ways = 2; // a second
    steerTime -= ways * Clock::Delta();
    CardFan::Place(*GetObject(), GetRectTransform()->GetSize().x, itemWidth, 1 - std::max(steerTime, 0.f));
}

void CastingCardHolder::AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) {
    (card.team == leftTeam ? left : right)->AddCard(card, view, from);
}
