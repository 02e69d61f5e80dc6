#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Json;

/// The player's choice of a card for each part: 0 for its own card, 1 for that of its evolved form.
struct PartOptions {
    int mouth = 0;
    int back = 0;
    int tail = 0;
    int horn = 0;

    bool operator==(const PartOptions&) const = default;
};

/// A creature in a team.
struct TeamMemberData {
    std::string fighterId; ///< the creature's id, a number
    int position = 0;
    int exp = 0;
    std::string genes512;
    /// The genes with the parts that the player chose for this team; may be empty.
    std::string appliedGenes;
    std::string gearType;
    int gearPriority = 0;
    std::optional<PartOptions> partOptions; ///< empty until the player has chosen cards
    /// False once the server has rejected the creature for its team.
    bool isValid = true;

    /// Whether the server has rejected the creature and no longer knows its genes, so that it can't be shown.
    bool IsGone() const { return !isValid && genes512.empty(); }
    VexoData GetVexoData() const;
    VexoData GetVexoDataWithChosenParts() const;
    void GenerateAppliedGenes(const std::vector<std::string>& abilityIds);
    /// The abilities of the parts that the player chose for this team.
    std::vector<std::string> GetSelectedParts() const;
};

class TeamData : public ResponseData {
public:
    std::string_view GetName() const override { return "TeamData"; }

    std::string id;
    std::string owner;
    std::string name;
    bool freeTeam = false; ///< lent by the game
    std::vector<TeamMemberData> fighters;
    std::string artifact;

    /// Whether the team has three creatures, all with an id.
    bool IsValidTeam() const;
};

class TeamsData : public ResponseData {
public:
    using Team = std::shared_ptr<const TeamData>;

    std::string_view GetName() const override { return "TeamsData"; }

    OrderedMap<std::string, Team> entries;

    /// Reads the valid teams of a response. Null if it has no list.
    static std::shared_ptr<TeamsData> FromJson(const Json& answer);
    void MergeOld(const TeamsData& old);

    /// Null for an unknown team.
    Team GetTeamState(const std::string& teamId) const;
    /// Returns a name such as "#42" for an unknown team. The computer's teams are named by their ids.
    std::string GetTeamName(const std::string& teamId) const;
};

/// Teams that the game recommends.
struct ListTeam {
    std::vector<TeamData> items;
};

/// The body of a request that saves a team.
struct SaveTeamPayload {
    struct Member {
        int position = 0;
        int fighterID = 0;
        std::string gearType;
        int gearPriority = 0;
        std::optional<PartOptions> partOptions;
    };

    std::string artifact;
    std::string name;
    std::vector<Member> members;
};
