#pragma once

#include "engine/core/Component.h"

#include <string>

class CommonCard;

/// A place with a card whose mark shows when it would strengthen another one.
class CardWithChain : public Component {
public:
    /// Until it gets another card.
    void Hide();

    std::string cardId; ///< the card's unique id
    Ref<CommonCard> commonCard;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<SceneObject> chainGO;
};
