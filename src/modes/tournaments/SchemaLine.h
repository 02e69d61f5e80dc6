#pragma once

#include "engine/core/Component.h"

class Button;
class Image;
class Label;

/// What a rank wins in a tournament, as a share of the prize. The cards only show it; where the shares are
/// chosen, it also has its two buttons.
class SchemaLine : public Component {
public:
    void Setup(int rank, int share);

    int GetTop() const { return top; }
    int GetPercent() const { return percent; }
    /// Whether something is left to be given away.
    void SetIncreasable(bool value);

    // For the layout's buttons
    void OnIncrease();
    void OnDecrease();

    /// The player has changed the share.
    Event<int> onChanged;

private:
    friend Reflection;

    void Change(int by);
    void Show();

    Ref<Image> background;
    Ref<Label> tmpTop;
    Ref<Label> tmpAmount;
    Ref<Button> buttonIncrease; ///< Only where the shares are chosen.

    int top = 0;
    int percent = 0;
};
