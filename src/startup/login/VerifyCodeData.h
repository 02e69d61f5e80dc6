#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Data for VerifyCodeDialog. The dialog closes itself before it calls one of the callbacks.
struct VerifyCodeData {
    Callback<const std::string&> onSubmit;
    /// Called if the player requests another code.
    Callback<> onResend;
    Callback<> onCancel;
    /// Why the last code was refused; empty at first
    std::string error;
};
