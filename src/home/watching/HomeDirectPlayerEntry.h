#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Label;

/// A player in the list of DirectConnectPlayerView.
struct SuggestedPlayer {
    std::string address;
    bool wasAdded = false; ///< to the watch list on this device
    bool isBattling = false;
};

/// The row of a SuggestedPlayer. Its buttons send HomeEvents to DirectConnectPlayerView.
class HomeDirectPlayerEntry : public DynamicScrollerCellView {
public:
    void Show(const SuggestedPlayer& player);

    // Called by the layout's buttons.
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
