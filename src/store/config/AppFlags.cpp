/*
 * Keeps a test switch in the preferences. It counts as on only if the number is exactly 1 and the
 * profile isn't production.
 */
#include "store/config/AppFlags.h"

#include "engine/platform/Preferences.h"
#include "store/config/EnvironmentConfig.h"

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
