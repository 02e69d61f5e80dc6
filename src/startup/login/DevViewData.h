#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Data for DevView
struct DevViewData {
    /// Gets the environment ("dev", "local" or "production") and the token. The token may be empty, and
    /// matters only for production.
    Callback<const std::string&, const std::string&> onConfirm;
};
