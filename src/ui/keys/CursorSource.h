#pragma once

#include "engine/core/Component.h"
#include "ui/keys/CursorManager.h"

/// Sets the mouse cursor for its object. Buttons and other Selectables don't need one.
class CursorSource : public Component {
public:
    CursorType cursor = CursorType::hand;
};
