#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class Button;
class Image;
class Label;

/// What a rank wins of the whole, in percent. A tournament's page shows it; in NewUI/SelectSchema it has
/// buttons that change it in steps.
class SchemaLine : public Component {
public:
    void Setup(int rank, int share);
    int GetRank() const { return top; }
    int GetPercent() const { return percent; }

    // For the layout's buttons
    void OnIncrease();
    void OnDecrease();

    /// Whether there is something left to give.
    void SetIncreasable(bool value);
    bool IsIncreasable() const;

    /// The new share, after each step.
    Event<int> onChanged;

    /// Behind ranks that win something.
    static constexpr Color paidColor{200 / 255.f, 1, 200 / 255.f, 1};

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ChangePercent(int by);
    void UpdatePercent();

    Ref<Image> background; ///< The one on its own object when unset.
    Ref<Label> tmpTop;
    Ref<Label> tmpAmount;
    Ref<Button> buttonIncrease; ///< None where the shares are only read.

    int percent = 0;
    int top = 0;
};
