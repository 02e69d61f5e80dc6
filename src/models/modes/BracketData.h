#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/StateModel.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

struct BracketTimestamps {
    Date startedAt;
    Date createdAt;
    Date updatedAt;
    Date completedAt = StateModel::Never();
    Date underwayAt = StateModel::Never();
};

struct BracketTournament {
    int id = 0;
    std::string type;
    std::string typeName; ///< the type for display
    std::string url;      ///< identifies the tournament, like `id`
    std::string name;
    std::string state;
    std::string description;
    std::string gameName;
    std::string pageUrl;
    std::string imageUrl;
    int participantsCount = 0;
    int progressMeter = 0;
    BracketTimestamps timestamps;
};

struct BracketMatch {
    /// One side of the match. `participantId` is empty until the earlier matches have decided who plays.
    struct ParticipantPoints {
        std::optional<int> participantId;
        std::vector<int> scores; ///< one for each game
    };

    int id = 0;
    std::string state;
    int round = 0; ///< 1, 2 and so on in the winners' bracket; -1, -2 and so on in the losers' bracket
    std::string identifier;
    std::string scores;
    int suggestedPlayOrder = 0; ///< the number by which other matches refer to this one
    std::vector<std::vector<int>> scoreInSets;
    std::vector<ParticipantPoints> pointsByParticipant;
    BracketTimestamps timestamps;
    std::optional<int> winnerId;
    bool tie = false;
    // The matches that decide who plays here, and the one that the winner plays next, by `suggestedPlayOrder`
    std::vector<int> prevMatchOrders;
    std::optional<int> nextMatchOrder;

    bool HasEnoughPlayers() const;
};

struct BracketParticipant {
    int id = 0;
    int seed = 0;
    std::string raw; ///< the name and the id of a player of this game, such as "Player 0x12ab"

    std::string GetDisplayName() const;
    /// The player's id.
    std::string GetAddress() const;
};

/// A tournament that is run by the bracket service.
class BracketData : public ResponseData {
public:
    std::string_view GetName() const override { return "BracketData"; }

    BracketTournament tournament;
    std::vector<BracketMatch> matches;
    std::vector<BracketParticipant> participants;
    bool isPublic = false; ///< readable without the player's own API key
    Date updatedAt;

    /// Reads the service's response. Null if it isn't a tournament.
    static std::shared_ptr<BracketData> FromJson(const Json& document);

    bool IsValid() const { return !matches.empty() && !participants.empty(); }
    bool IsOutdated() const;
    // Null if there is no such participant.
    const BracketParticipant* FindParticipant(int id) const;
    const BracketParticipant* FindParticipant(const BracketMatch::ParticipantPoints& side) const;
    /// The next match of the player with this id, or null.
    const BracketMatch* GetMatchToPlay(std::string_view playerId) const;
};
