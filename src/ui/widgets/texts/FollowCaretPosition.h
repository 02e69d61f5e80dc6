#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class InputField;

/// Moves an object along with the caret of an input field, but only horizontally.
class FollowCaretPosition : public Component {
public:
    /// By default, the first one on the object or below it.
    Ref<InputField> inputField;
    Ref<RectTransform> target;
    /// From the caret to the object. Only `x` is used.
    Vec2 offset;

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;
};
