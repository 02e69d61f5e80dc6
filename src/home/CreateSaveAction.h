#pragma once

#include "store/StoreAction.h"

class TeamData;

/// Saves a team as it is: a new one when it has no id yet.
ActionPtr CreateSaveAction(const TeamData& team);
