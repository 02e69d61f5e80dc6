/*
 * Moves cards into their places in a row. A change of children sets wayLeft to 1, and OnFrame then
 * brings the cards closer until it reaches 0. CastingCardHolder only passes each card on to the
 * row of its team.
 */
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
    if (wayLeft <= 0) return;
    constexpr float seconds = 0.5f;
    // A frame of 0.1 s takes off 0.2, so the whole way lasts half a second.
    wayLeft -= Clock::Delta() / seconds;
    const float width = GetRectTransform()->GetSize().x;
    CardFan::Arrange(*GetObject(), width, itemWidth, 1 - std::max(wayLeft, 0.f));
}

void CastingCardHolder::AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) {
    // Any team other than leftTeam goes to the right.
    const Ref<PendingCardHolder>& side = card.team == leftTeam ? left : right;
    side->AddCard(card, view, from);
}
