#pragma once

#include "engine/core/Component.h"

class CurrencyView;
class Label;

/// The coliseum's reward for a number of wins, as a row that can be selected.
class CCMilestoneView : public Component {
public:
    void Show(int index, const std::string& currency, int amount);

    bool IsSelected() const;
    void SetSelected(bool value);
    /// Sets whether the session has reached this number of wins.
    void SetReached(bool value);

    /// Called with the milestone's index.
    Event<int> onClick;
    // Called by the layout
    void OnTapped() { onClick(index); }

    int index = 0;

private:
    friend Reflection;

    Ref<Label> textWinCount; ///< null for the extra reward
    Ref<CurrencyView> currencyView;
    Ref<SceneObject> highlight;
    Ref<SceneObject> reached;
};
