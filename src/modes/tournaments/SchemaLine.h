#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class Button;
class Image;
class Label;

/// A rank's share of a tournament's prize, in percent. The tournament's page only shows it; in
/// NewUI/SelectSchema, buttons change it in steps.
class SchemaLine : public Component {
public:
    void Setup(int rank, int share);
    int GetRank() const { return top; }
    int GetPercent() const { return percent; }

    // Called by the layout's buttons
    void OnIncrease();
    void OnDecrease();

    /// Sets whether part of the prize is still left to give.
    void SetIncreasable(bool value);
    bool IsIncreasable() const;

    /// Called with the new percentage after each step.
    Event<int> onChanged;

    /// Background of ranks that win something.
    static constexpr Color paidColor{200 / 255.f, 1, 200 / 255.f, 1};

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ChangePercent(int by);
    void UpdatePercent();

    Ref<Image> background; ///< defaults to the Image on the same object
    Ref<Label> tmpTop;
    Ref<Label> tmpAmount;
    Ref<Button> buttonIncrease; ///< null if the share can't be changed

    int percent = 0;
    int top = 0;
};
