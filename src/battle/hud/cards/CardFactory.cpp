/*
 * A pool of card views for the battle. NewBaseCard takes the card that was returned first, or
 * creates one if the pool is empty, and RestockObject hides a card and puts it back. Whoever
 * returns a card must stop using it, because the next caller gets the same object.
 */
#include "battle/hud/cards/CardFactory.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIHelper.h"

REFLECT(CardFactory, Component) {}

CommonCard* CardFactory::NewBaseCard(SceneObject& parent) {
    while (!pool.empty() && !pool.front()) pool.pop_front(); // removes destroyed cards
    CommonCard* view = nullptr;
    if (pool.empty()) {
        view = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, &parent);
        view->GetObject()->name = "battleCard";
        ownCards.insert(view);
    } else {
        view = pool.front();
        pool.pop_front();
        view->GetObject()->SetParent(&parent, false);
        view->GetObject()->SetActive(true);
    }
    // A reused card still has its former state, so both paths reset it.
    view->Reset();
    RectTransform& place = *view->GetRectTransform();
    place.SetPivot({0.5f, 0.5f});
    place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    return view;
}

void CardFactory::RestockObject(CommonCard& view) {
    view.GetObject()->SetActive(false);
    if (!ownCards.contains(&view)) return Log::Error("The RestockObject was not in this Factory");
    // Under the factory, a waiting card no longer depends on its former parent.
    view.GetObject()->SetParent(GetObject(), false);
    pool.emplace_back(&view);
}
