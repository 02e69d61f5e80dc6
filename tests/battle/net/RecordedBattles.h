#pragma once

#include "engine/data/Json.h"

#include <string>
#include <vector>

struct BattleState;

/// A stretch of a battle that was played on the practice server.
struct RecordedStep {
    std::string messages;  ///< What clients were told.
    std::string fullState; ///< The state after it, as clients would be told of it.
    Json state;            ///< The same as the server sees it.
    Json decks;            ///< How many cards are left there.
};
const std::vector<std::vector<RecordedStep>>& RecordedBattles();

std::string BytesOf(std::string_view hexDigits);

/// The mirrored state with the server's own words, and a number in place of each flag or lacking value.
Json ShowAsServer(const BattleState& state);
/// The same for what the server shows.
Json Plain(const Json& json);
