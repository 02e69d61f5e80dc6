#pragma once

#include "engine/core/Component.h"

/// Lets the player go through a view's widgets by keyboard, in the order of its layout: Tab or the arrow down
/// leads to the next, Tab with shift or the arrow up to the one before. Tab needs one that is selected to
/// begin with.
///
///     <view type="EmailLoginPanel, TabNavigator"> … </view>
class TabNavigator : public Component {
protected:
    void OnFrame() override;

private:
    /// Moves the frame to a button; fields show by themselves that they are selected.
    void MoveFrameTo(SceneObject& selected);

    /// Around what was selected by keyboard.
    Ref<SceneObject> frame;
};
