#pragma once

#include "engine/core/Type.h"

#include <string>

enum class BGType {
    Single, ///< the default background
    Prefab  ///< the layout `BGName`
};

/// The background that a view requests. It covers everything below the view's layer.
struct BGData {
    std::string BGName;
    BGType Type = BGType::Single;
    /// Passed to OnBeforeShow of the background, such as PopupBGColorData.
    Any BGViewData;
};

/// The background of pages that links open.
const BGData& bgData();
