#pragma once

#include "engine/core/Callback.h"

#include <string>

/// The data for SelectLanguageView.
struct LanguagePickerData {
    /// Called once with the player's choice; empty if the player closed the view without confirming one.
    Callback<std::string> onChosenLocale;
    std::string defaultLocale; ///< selected at first; if empty, the current language
};
