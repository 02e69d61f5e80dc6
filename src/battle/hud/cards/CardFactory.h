#pragma once

#include "app/kit/SingletonComponent.h"

#include <deque>
#include <set>

class CommonCard;

/// Lends the cards that a battle shows, so that none is made twice:
///
///     CommonCard* view = CardFactory::Instance()->NewBaseCard(*hand);
///     …
///     CardFactory::Instance()->RestockObject(*view);
class CardFactory : public SingletonComponent<CardFactory> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

    /// A card without a face, at rest in the middle of its parent.
    CommonCard* NewBaseCard(SceneObject& parent);
    /// Takes one back. Those of others are only hidden, with an error in the log.
    void RestockObject(CommonCard& view);

private:
    std::deque<Ref<CommonCard>> pool;     ///< the oldest first
    std::set<const CommonCard*> ownCards; ///< all that were ever made here
};
