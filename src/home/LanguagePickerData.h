#pragma once

#include "engine/core/Callback.h"

#include <string>

/// What SelectLanguageView is shown with.
struct LanguagePickerData {
    /// Called once with the player's choice, however he leaves the view.
    Callback<std::string> onChosenLocale;
    std::string defaultLocale; ///< Marked at first; the current one when empty.
};
