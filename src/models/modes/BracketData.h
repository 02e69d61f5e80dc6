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
    std::string typeName; ///< As people read it.
    std::string url;      ///< By which the service knows it, too.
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
    /// A side of the match; without a participant while nobody has got that far.
    struct ParticipantPoints {
        std::optional<int> participantId;
        std::vector<int> scores; ///< Of each game.
    };

    int id = 0;
    std::string state;
    int round = 0; ///< From 1 on for winners, from -1 down for those who have lost once.
    std::string identifier;
    std::string scores;
    int suggestedPlayOrder = 0; ///< The number by which matches know each other.
    std::vector<std::vector<int>> scoreInSets;
    std::vector<ParticipantPoints> pointsByParticipant;
    BracketTimestamps timestamps;
    std::optional<int> winnerId;
    bool tie = false;
    // Where its sides come from, and where the winner goes.
    std::vector<int> prevMatchOrders;
    std::optional<int> nextMatchOrder;

    bool HasEnoughPlayers() const;
};

struct BracketParticipant {
    int id = 0;
    int seed = 0;
    std::string raw; ///< "Player 0x12ab": the name and the address of a player of this game.

    std::string GetDisplayName() const;
    /// The player's id.
    std::string GetAddress() const;
};

/// A tournament that is held on the bracket service.
class BracketData : public ResponseData {
public:
    std::string_view GetName() const override { return "BracketData"; }

    BracketTournament tournament;
    std::vector<BracketMatch> matches;
    std::vector<BracketParticipant> participants;
    bool isPublic = false; ///< Found without a key of the player's own.
    Date updatedAt;

    /// From the service's document; none when it is another one.
    static std::shared_ptr<BracketData> FromJson(const Json& document);

    bool IsValid() const { return !matches.empty() && !participants.empty(); }
    bool IsOutdated() const;
    // None when there is none.
    const BracketParticipant* FindParticipant(int id) const;
    const BracketParticipant* FindParticipant(const BracketMatch::ParticipantPoints& side) const;
    /// The next match of the player with that id.
    const BracketMatch* GetMatchToPlay(std::string_view playerId) const;
};
