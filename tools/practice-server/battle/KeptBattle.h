#pragma once

#include "BattleRecord.h"

/// Saves battles as JSON, to resume them after a restart of the server. Omits due times and watchers.
namespace KeptBattle {

boost::json::value Write(const BattleRecord& record);
BattleRecord Read(const boost::json::value& kept);

} // namespace KeptBattle
