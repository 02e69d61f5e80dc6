#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Json;

/// 1 for each part whose first card the player doesn't fight with.
struct PartOptions {
    int mouth = 0;
    int back = 0;
    int tail = 0;
    int horn = 0;

    bool operator==(const PartOptions&) const = default;
};

/// A creature in a team.
struct TeamMemberData {
    std::string fighterId; ///< The creature's, in digits.
    int position = 0;
    int exp = 0;
    std::string genes512;
    /// With the cards that the player chose for this team; may be empty.
    std::string appliedGenes;
    std::string gearType;
    int gearPriority = 0;
    std::optional<PartOptions> partOptions; ///< None until the player has chosen cards.
    /// False once the server has refused the creature for its team.
    bool isValid = true;

    /// Not even the server knows any more what it looked like.
    bool IsGone() const { return !isValid && genes512.empty(); }
    VexoData GetVexoData() const;
    VexoData GetVexoDataWithChosenParts() const;
    void GenerateAppliedGenes(const std::vector<std::string>& abilityIds);
    /// The abilities that it fights with.
    std::vector<std::string> GetSelectedParts() const;
};

class TeamData : public ResponseData {
public:
    std::string_view GetName() const override { return "TeamData"; }

    std::string id;
    std::string owner;
    std::string name;
    bool freeTeam = false; ///< Lent by the game.
    std::vector<TeamMemberData> fighters;
    std::string artifact;

    /// Three creatures, all known.
    bool IsValidTeam() const;
};

class TeamsData : public ResponseData {
public:
    using Team = std::shared_ptr<const TeamData>;

    std::string_view GetName() const override { return "TeamsData"; }

    OrderedMap<std::string, Team> entries;

    /// The valid ones of an answer; none when it has no list.
    static std::shared_ptr<TeamsData> FromJson(const Json& answer);
    void MergeOld(const TeamsData& old);

    /// None for an unknown team.
    Team GetTeamState(const std::string& teamId) const;
    /// "#42" for an unknown team; those of the computer are called by their ids.
    std::string GetTeamName(const std::string& teamId) const;
};

/// Teams that the game recommends.
struct ListTeam {
    std::vector<TeamData> items;
};

/// What a team is saved with.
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
