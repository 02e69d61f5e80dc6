#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class GenesData;
class TeamData;
struct VexoData;

namespace ColiseumMode {
inline constexpr const char* normal = "normal";   ///< paid in gold
inline constexpr const char* premium = "premium"; ///< paid in ZLT
} // namespace ColiseumMode

/// The states of a session, as the server names them.
namespace ColiseumStatus {
inline constexpr const char* empty = "empty";
inline constexpr const char* selecting_parts = "selecting-parts";
inline constexpr const char* ready = "ready";
inline constexpr const char* finished_success = "finished-success";
inline constexpr const char* finished_fail = "finished-fail";
inline constexpr const char* finished = "finished";
inline constexpr const char* expired = "expired";

/// Whether a session is running. If not, players can start a new one.
bool HasSession(std::string_view status);
} // namespace ColiseumStatus

/// A creature of a session. Some of its cards are replaced by cursed ones.
struct ColiseumFighter {
    int fighterId = 0;
    int position = 0;
    std::string baseGenes512;              ///< its genes before the session
    std::vector<std::string> currentParts; ///< the ids of the abilities with which it fights

    // `genes` has the genes of all creatures that the client knows.
    VexoData BaseVexoData(const GenesData& genes) const;
    std::string FinalGenes512(const GenesData& genes) const;
    /// The creature with the cards of the session.
    VexoData FinalVexoData(const GenesData& genes) const;
};

struct ColiseumTeam {
    std::string name;
    std::vector<ColiseumFighter> fighters;

    /// Converts it to an ordinary team, sorted by position, whose creatures have the session's cards.
    TeamData ToV1(const std::string& owner, const GenesData& genes) const;
    /// Copies the creatures' positions from an ordinary team.
    void FromV1(const TeamData& team);
};

/// The player's session in the coliseum, where a team fights until it has won or lost often enough.
class ColiseumData : public ResponseData {
public:
    /// What the next session of a mode costs.
    struct TicketInfo {
        int userTodayNumber = 0; ///< number of sessions that the player has started today
        int nextSessionCost = 0;
        std::string currency;
    };
    /// A choice between cards, of which the player takes one.
    struct ColiseumRandomPart {
        std::string partType;
        std::vector<std::string> options;
    };

    std::string_view GetName() const override { return "ColiseumData"; }

    Date createdAt;
    Date validUntil;
    int win = 0;
    int lose = 0;
    int maxWin = 7;
    int maxLose = 2;
    bool renewable = true;
    int winStreak = 0;
    std::string mode;
    std::string sessionStatus;
    std::optional<ColiseumTeam> team;
    OrderedMap<std::string, TicketInfo> ticketInfo; ///< by mode
    int randomFighter = 0;
    std::vector<ColiseumRandomPart> randomParts;
    std::vector<std::string> collectibleTags;
    std::string version;

    int GetNextGoldCost() const;
    int GetNextZLTCost() const;

    /// Removes the tickets that are paid in blockchain tokens, for players with an ordinary account.
    void Cleanup();
};
