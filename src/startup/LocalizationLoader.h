#pragma once

#include "engine/core/Callback.h"

/// Loads the packaged texts before anything is downloaded, in the language that the player has chosen. On the
/// first start, SelectLanguageView asks for the language and suggests the device's. The splash screen calls
/// this. LoadLocalizeJob loads the other texts later.
namespace LocalizationLoader {

/// Calls back when the texts are loaded and the language is chosen.
void Init(Callback<> onLoaded);

} // namespace LocalizationLoader
