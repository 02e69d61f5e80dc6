#pragma once

#include <string>

/// A screen's request for a battle, which the matchmaking carries out. Each mode uses some of the fields:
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

    // For challenges
    std::string challengee;
    int artifactLevel = 0; ///< the highest level that is allowed
    bool evolutionPartEnabled = false;

    // For the sandbox: its address, and the teams as JSON
    std::string sandboxHost;
    std::string sandboxPayload;

    std::string towerID;
    int floorIndex = 0;
    double towerDifficulty = 0;

    int bracketID = 0;
    int matchID = 0;
    std::string opponentID;
};
