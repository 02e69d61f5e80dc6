#pragma once

#include "engine/core/Component.h"

class CurrencyView;
class Label;

/// What a number of wins in the coliseum brings, as a row that can be chosen.
class CCMilestoneView : public Component {
public:
    void Show(int index, const std::string& currency, int amount);

    bool IsSelected() const;
    void SetSelected(bool value);
    /// Whether the session has come so far.
    void SetReached(bool value);

    /// Told the milestone's index.
    Event<int> onClick;
    // For the layout
    void OnTapped() { onClick(index); }

    int index = 0;

private:
    friend Reflection;

    Ref<Label> textWinCount; ///< The extra one has none.
    Ref<CurrencyView> currencyView;
    Ref<SceneObject> highlight;
    Ref<SceneObject> reached;
};
