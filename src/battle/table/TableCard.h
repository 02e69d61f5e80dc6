#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"

#include <string>

class BattleCardInfo;
class Image;
class Label;

/// A card on the BattleTable, as a button.
class TableCard : public Component {
public:
    void Show(const BattleCardInfo& card, bool isPicked, bool canBePicked, Callback<const std::string&> pick);

    // For the layout's button.
    void Pick() { onPick(card); }

private:
    friend Reflection;

    Ref<Image> picture;
    Ref<SceneObject> mark; ///< Of a card that is picked.
    Ref<Label> name;
    Ref<Label> numbers; ///< Price, attack and shield.
    std::string card;
    Callback<const std::string&> onPick;
};
