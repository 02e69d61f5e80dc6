#pragma once

#include "engine/core/Component.h"

#include <string>

class CommonCard;

/// A card with a mark that shows if the card would strengthen another one.
class CardWithChain : public Component {
public:
    /// Hides the card until the next one is set.
    void Hide();

    std::string cardId;
    Ref<CommonCard> commonCard;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<SceneObject> chainGO;
};
