#include "engine/core/Layout.h"

/// The layout tags that don't belong to a widget.
static const LayoutTag tags[] = {
    {"canvas", "Canvas, CanvasScaler"},
    {"image", "Image"},
};
