#pragma once

#include "app/kit/SingletonComponent.h"

#include <deque>
#include <set>

class CommonCard;

/// Creates the cards of a battle, and reuses those that are returned:
///
///     CommonCard* view = CardFactory::Instance()->NewBaseCard(*hand);
///     …
///     CardFactory::Instance()->RestockObject(*view);
class CardFactory : public SingletonComponent<CardFactory> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

    /// Returns a card in the middle of `parent` that shows no face yet.
    CommonCard* NewBaseCard(SceneObject& parent);
    /// Takes back a card. One that this factory didn't create is only hidden, and an error is logged.
    void RestockObject(CommonCard& view);

private:
    std::deque<Ref<CommonCard>> pool;     ///< returned cards, oldest first
    std::set<const CommonCard*> ownCards; ///< all cards ever created here
};
