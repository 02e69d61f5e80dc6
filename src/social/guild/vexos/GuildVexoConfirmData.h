#pragma once

#include "engine/core/Callback.h"
#include "models/social/GuildVexosData.h"

#include <string>
#include <vector>

/// What ViewNames::GuildVexoConfirm is opened with. What is empty isn't seen.
struct GuildVexoConfirmData {
    std::vector<GuildVexo> vexos = {};
    std::string title = {};
    std::string message = {};
    std::string warning = {};
    // What the buttons say
    std::string submit = {}; ///< The one that costs something.
    std::string yes = {};
    std::string no = {};
    /// The price of `submit`, in the currency's stored units, and how it is written, unless like any amount.
    std::string currency = {};
    int amount = 0;
    std::string amountStr = {};
    Callback<> onSubmit = {};
    Callback<> onYes = {};
    Callback<> onNo = {};
    /// It is counted down to.
    Date validUntil = {};
    /// Whether each button closes the question.
    bool autoHide = true;
};
