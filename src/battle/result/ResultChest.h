#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
struct BattleRewards;

/// A chest that was won in a battle. It opens when it is shown, and reveals its content.
class ResultChest : public Component {
public:
    void Open(const BattleRewards& rewards);
    /// Whether its content has been revealed.
    bool IsOpen() const;

private:
    friend Reflection;

    void ShowContent(int amount);

    Ref<Image> closed;
    Ref<Image> open;
    Ref<SceneObject> content;
    Ref<Label> amountText;
};
