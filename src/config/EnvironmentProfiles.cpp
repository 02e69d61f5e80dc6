/*
 * Stores the chosen profile as text under a single key; Load hands the caller's own default to the
 * lookup, and Clear deletes the entry.
 */
#include "config/EnvironmentProfiles.h"

#include "engine/platform/Preferences.h"

namespace EnvironmentProfiles {

void Save(const std::string& profile) {
    Preferences::SetText(ProfileKey, profile);
}
std::string Load(const std::string& otherwise) {
    return Preferences::GetText(ProfileKey, otherwise);
}
void Clear() {
    Preferences::Delete(ProfileKey);
}

} // namespace EnvironmentProfiles
