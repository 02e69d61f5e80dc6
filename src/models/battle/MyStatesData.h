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

/// Waiting for a text that says nothing known.
MMState ToMMState(std::string_view text);

/// What the player is doing, with what belongs to it.
struct MyStatesData {
    std::string playerID;
    std::int64_t lastTimeOnline = 0; ///< Unix seconds.
    MMState state = MMState::Waiting;

    /// The battle server that plays the match, or will.
    std::string connection;
    /// The kind of match that the player waits for or plays, as addresses and requests name it: "pve", "pvp".
    std::string mode;
    /// Who is challenged, who challenges, or who is watched.
    std::string friendID;
    // What a challenger allows.
    int artifactLevel = 4;
    bool evolutionPartEnabled = true;

    /// None for an answer that is none.
    static std::optional<MyStatesData> FromJson(const Json& answer);
};
