#pragma once

#include "engine/core/Callback.h"

#include <string>

/// With what the DevView is shown.
struct DevViewData {
    /// The environment, "dev", "local" or "production", and with the last one a token, which may be empty.
    Callback<const std::string&, const std::string&> onConfirm;
};
