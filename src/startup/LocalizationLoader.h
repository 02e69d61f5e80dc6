#pragma once

#include "engine/core/Callback.h"

/// Loads the packaged texts before anything is downloaded, and determines the language: the one that the
/// player has chosen, or on the first start the device's, which the player can change in SelectLanguageView.
/// The splash screen calls this. LoadLocalizeJob loads the other texts later.
namespace LocalizationLoader {

/// Calls back when the texts are loaded and the language is chosen.
void Init(Callback<> onLoaded);

} // namespace LocalizationLoader
