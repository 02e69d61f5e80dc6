#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Json;

/// What a player is doing, as the server sees it.
enum class MMState {
    None,
    Idle,
    Queuing,
    Queued,
    Challenging,
    Challenged,
    InGamePvP,
    InGamePvE,
    InGameTower,
    InGameBracket,
    Viewing,
    Waiting
};

/// Returns Waiting for an unknown text.
MMState ToMMState(std::string_view text);

/// What the player is doing, with details that depend on the state.
struct MyStatesData {
    std::string playerID;
    std::int64_t lastTimeOnline = 0; ///< in Unix seconds
    MMState state = MMState::Waiting;

    /// The battle server of the current or next match.
    std::string connection;
    /// The mode of that match, as it is written in addresses and requests: "pve", "pvp" and so on.
    std::string mode;
    /// The other player: the one who is challenged, the challenger, or the one who is being watched.
    std::string friendID;
    // What the challenger allows
    int artifactLevel = 4;
    bool evolutionPartEnabled = true;

    /// Empty if the response can't be read.
    static std::optional<MyStatesData> FromJson(const Json& answer);
};
