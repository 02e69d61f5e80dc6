#pragma once

#include "engine/core/Callback.h"

#include <string>

/// What SelectLanguageView is shown with.
struct LanguagePickerData {
    /// Called once with the player's choice; empty when he has left the view without one.
    Callback<std::string> onChosenLocale;
    std::string defaultLocale; ///< Marked at first; the current one when empty.
};
