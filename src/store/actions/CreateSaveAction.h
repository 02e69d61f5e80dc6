#pragma once

#include "store/StoreAction.h"

class TeamData;

namespace StoreActions {

/// Saves a team. Creates a new one if it has no id.
ActionPtr CreateSaveAction(const TeamData& team);

} // namespace StoreActions
