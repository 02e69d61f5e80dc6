#pragma once

#include <string>

/// What a queue screen asks the matchmaking for. Each mode uses some of the fields:
///
///     client->RequesteMatch({.matchMode = MMRequest::MatchMode::PvE, .teamID = team, .stageID = stage});
struct MMRequest {
    enum class MatchMode {
        PvE,
        PvP,
        Challenge,
        Coliseum,
        UserTournament,
        MiniTournament,
        Sandbox,
        Tower,
        Bracket
    };

    MatchMode matchMode = MatchMode::PvE;
    int teamID = 0;
    int stageID = 0;
    int tournamentID = 0;

    // Of a challenge
    std::string challengee;
    int artifactLevel = 0; ///< The highest that is allowed.
    bool evolutionPartEnabled = false;

    // Of the sandbox: where it is, and the teams as JSON.
    std::string sandboxHost;
    std::string sandboxPayload;

    std::string towerID;
    int floorIndex = 0;
    double towerDifficulty = 0;

    int bracketID = 0;
    int matchID = 0;
    std::string opponentID;
};
