#pragma once

#include "BattleRecord.h"

/// A battle as it waits in a file for the server to come back. When something was due, and who watched, isn't
/// kept.
namespace KeptBattle {

boost::json::value Write(const BattleRecord& record);
BattleRecord Read(const boost::json::value& kept);

} // namespace KeptBattle
