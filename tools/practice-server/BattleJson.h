#pragma once

#include "battle/BattleRecord.h"

#include <boost/json/fwd.hpp>

namespace json = boost::json;

/// A battle in words: its state goes to clients as bytes, and these go beside it.
namespace BattleJson {

json::object Header(const BattleRecord& battle);    // who plays, and how far it has got
json::object RoundInfo(const BattleRecord& battle); // the number of the round, and the hands at its beginning
json::object Summary(const BattleRecord& battle);   // for the players' lists of past battles
json::object FullState(const BattleRecord& battle); // all that the server knows, for tests

} // namespace BattleJson
