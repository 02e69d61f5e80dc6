#pragma once

#include "engine/data/Json.h"

#include <string>
#include <vector>

struct BattleState;

/// A section of a battle that was recorded on the practice server.
struct RecordedStep {
    std::string messages;  ///< The messages that clients got
    std::string fullState; ///< The state after the messages, as a full state for clients
    Json state;            ///< The same state as the server's JSON
    Json decks;            ///< The number of cards left in each deck
};
const std::vector<std::vector<RecordedStep>>& RecordedBattles();

std::string BytesOf(std::string_view hexDigits);

/// Converts the mirrored state to JSON like the server's, with numbers in place of flags and null.
Json ShowAsServer(const BattleState& state);
/// Replaces flags and null with numbers in the server's JSON.
Json Plain(const Json& json);
