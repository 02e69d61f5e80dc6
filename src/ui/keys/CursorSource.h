#pragma once

#include "engine/core/Component.h"
#include "ui/keys/CursorManager.h"

/// Shows another pointer over its object. Buttons and all else that is a Selectable need none.
class CursorSource : public Component {
public:
    CursorType cursor = CursorType::hand;
};
