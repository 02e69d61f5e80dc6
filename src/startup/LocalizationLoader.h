#pragma once

#include "engine/core/Callback.h"

/// Brings the first texts, before anything is downloaded, and finds out the player's language: the one that
/// he chose, or at the first start the device's, which he can change in SelectLanguageView. The splash screen
/// calls it; LoadLocalizeJob later brings the rest.
namespace LocalizationLoader {

/// Calls back when the texts are there and the player has chosen.
void Init(Callback<> onLoaded);

} // namespace LocalizationLoader
