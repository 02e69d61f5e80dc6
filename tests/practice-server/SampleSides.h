#pragma once

#include "battle/BattleRecord.h"
#include "battle/CardTable.h"

/// The cards as the practice server has them.
const CardTable& Cards();

/// Three creatures of one kind, with ids from this one on.
Side MakeSide(int id, const std::string& kind);
