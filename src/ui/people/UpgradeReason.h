#pragma once

#include <string>

/// Why the player should turn an ordinary account into one with a wallet. Links can't fill this type, so they
/// can't word the question.
struct UpgradeReason {
    std::string text;
};
