#pragma once

#include "battle/BattleRecord.h"
#include "battle/CardTable.h"

/// The cards of the practice server.
const CardTable& Cards();

/// Creates a side of three creatures of one class, with ids from `id` on.
Side MakeSide(int id, const std::string& kind);
