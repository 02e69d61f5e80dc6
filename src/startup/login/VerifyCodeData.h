#pragma once

#include "engine/core/Callback.h"

#include <string>

/// With what the VerifyCodeDialog is shown. It is gone when it calls one of these.
struct VerifyCodeData {
    Callback<const std::string&> onSubmit;
    /// The player needs another code.
    Callback<> onResend;
    Callback<> onCancel;
    /// Why the last code wasn't taken; empty for the first.
    std::string error;
};
