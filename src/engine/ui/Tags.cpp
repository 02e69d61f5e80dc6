#include "engine/core/Layout.h"

/// The tags with which layouts are written, apart from the widgets' own.
static const LayoutTag tags[] = {
    {"canvas", "Canvas, CanvasScaler"},
    {"image", "Image"},
};
