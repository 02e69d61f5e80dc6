#pragma once

#include "localization/LocText.h"

/// Texts of profiles and badges.
namespace LocText::Profile {
inline constexpr Text Achievements{"locid.profile.achievements",
                                   "Achievements <color=accent-dark>({N})</color>"};
} // namespace LocText::Profile
