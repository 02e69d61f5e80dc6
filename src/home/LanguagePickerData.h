#pragma once

#include "engine/core/Callback.h"

#include <string>

/// The data for SelectLanguageView.
struct LanguagePickerData {
    /// Called when the view has closed, with the language that the player has confirmed, or an empty string.
    Callback<std::string> onChosenLocale;
    std::string defaultLocale; ///< selected at first; if empty, the current language
};
