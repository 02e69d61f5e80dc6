#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
struct BattleRewards;

/// The chest from a battle. It opens once it is shown, and then tells what was in it.
class ResultChest : public Component {
public:
    void Open(const BattleRewards& rewards);
    /// The player has seen what was in it.
    bool IsOpen() const;

private:
    friend Reflection;

    void ShowContent(int amount);

    Ref<Image> closed;
    Ref<Image> open;
    Ref<SceneObject> content;
    Ref<Label> amountText;
};
