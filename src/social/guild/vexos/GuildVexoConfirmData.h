#pragma once

#include "engine/core/Callback.h"
#include "models/social/GuildVexosData.h"

#include <string>
#include <vector>

/// The data for ViewNames::GuildVexoConfirm. Everything that is empty is hidden.
struct GuildVexoConfirmData {
    std::vector<GuildVexo> vexos = {};
    std::string title = {};
    std::string message = {};
    std::string warning = {};
    // Captions of the buttons
    std::string submit = {}; ///< the button that costs something
    std::string yes = {};
    std::string no = {};
    /// The price of `submit`, in stored units of the currency. If `amountStr` is set, it is shown instead.
    std::string currency = {};
    int amount = 0;
    std::string amountStr = {};
    Callback<> onSubmit = {};
    Callback<> onYes = {};
    Callback<> onNo = {};
    /// The end of a countdown.
    Date validUntil = {};
    /// Whether the view closes after a tap on a button.
    bool autoHide = true;
};
