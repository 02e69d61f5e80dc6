#pragma once

#include "localization/LocText.h"

/// What profiles and badges say.
namespace LocText::Profile {
inline constexpr Text Achievements{"locid.profile.achievements",
                                   "Achievements <color=accent-dark>({N})</color>"};
} // namespace LocText::Profile
