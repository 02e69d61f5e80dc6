#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class InputField;

/// Keeps an object beside the caret of an input field while the player types, at its own height.
class FollowCaretPosition : public Component {
public:
    /// The first below the object when unset.
    Ref<InputField> inputField;
    Ref<RectTransform> target;
    /// Only sideways.
    Vec2 offset;

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;
};
