#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

namespace json = boost::json;

/// Describes battles in JSON. Clients get the state itself in a binary format.
namespace BattleJson {

json::object Header(const BattleRecord& battle);    // the teams and the progress
json::object RoundInfo(const BattleRecord& battle); // the round's number, and the hand sizes at its start
json::object Summary(const BattleRecord& battle);   // for the lists of past battles
json::object FullState(const BattleRecord& battle); // all that the server knows, for tests

} // namespace BattleJson
