#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Label;

/// A player whose battles can be watched, as a row of the picker shows him.
struct SuggestedPlayer {
    std::string address;
    bool wasAdded = false; ///< To the player's own list.
    bool isBattling = false;
};

/// The row of such a player. What its buttons say goes to the picker as events of the home.
class HomeDirectPlayerEntry : public DynamicScrollerCellView {
public:
    void Show(const SuggestedPlayer& player);

    // For the layout's buttons.
    void OnWatchButtonClicked();
    void OnAddButtonClicked();
    void OnDeleteButtonClicked();

private:
    friend Reflection;

    Ref<Label> nameText;
    Ref<Label> addressText;
    Ref<SceneObject> battling;
    Ref<SceneObject> idle;
    Ref<SceneObject> addedGO;
    Ref<SceneObject> noneGO;
    std::string address;
};
