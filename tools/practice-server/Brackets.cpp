#include "Standings.h"

#include <boost/json.hpp>

void Standings::CountBracket(World&, const BattleRecord&, json::object&) {}
