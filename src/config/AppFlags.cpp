/*
 * Keeps the playground switch as a stored number, of which only 1 counts as on. The profile is
 * checked first, so production never reads it.
 */
#include "config/AppFlags.h"

#include "config/EnvironmentConfig.h"
#include "engine/platform/Preferences.h"

namespace AppFlags {

static constexpr const char* playground = "test_playground";

bool IsTestPlayground() {
    return EnvironmentConfig::Profile != "production" && Preferences::GetInt(playground) == 1;
}

void SetTestPlayground(int value) {
    Preferences::SetInt(playground, value);
    Preferences::Save();
}

} // namespace AppFlags
