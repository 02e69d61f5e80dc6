#pragma once

#include "engine/core/Component.h"

/// Lets the player select a view's widgets by keyboard, in the order of its layout: Tab or the down arrow
/// selects the next one, Shift+Tab or the up arrow the previous one. Tab does nothing if nothing is selected.
///
///     <view type="EmailLoginPanel, TabNavigator"> … </view>
class TabNavigator : public Component {
protected:
    void OnFrame() override;

private:
    /// Puts a frame around the selected widget. Input fields need none, since they show their selection.
    void MoveFrameTo(SceneObject& selected);

    /// The frame around the widget that was selected by keyboard.
    Ref<SceneObject> frame;
};
