#pragma once

#include "engine/core/Type.h"

#include <string>

enum class BGType {
    Single, ///< the usual background
    Prefab  ///< a layout of its own
};

/// The background that a view asks for. It covers everything below the view's layer.
struct BGData {
    std::string BGName;
    BGType Type = BGType::Single;
    /// For the background's own OnBeforeShow, such as PopupBGColorData.
    Any BGViewData;
};

/// What lies behind panels that links open.
const BGData& bgData();
