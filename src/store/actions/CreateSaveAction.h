#pragma once

#include "store/StoreAction.h"

class TeamData;

namespace StoreActions {

/// Saves a team as it is, whoever changed what of it: a new one without an id, else the one with that id.
ActionPtr CreateSaveAction(const TeamData& team);

} // namespace StoreActions
