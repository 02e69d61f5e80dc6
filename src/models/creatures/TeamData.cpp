/*
 * Maps teams and their members between JSON and memory, and derives creatures from the members'
 * genes. An answer passes through TeamsData::FromJson, which keeps only teams that pass
 * IsValidTeam, keyed by id; lookups and names then read that map. Each member carries two gene
 * strings, the original and one rewritten for chosen abilities, which GenerateAppliedGenes writes
 * and GetSelectedParts decodes again.
 */
#include "models/creatures/TeamData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/NumberText.h"
#include "models/StateModel.h"
#include "models/creatures/GenesEncoder.h"

REFLECT(PartOptions) {
    FIELDS(mouth, back, tail, horn);
}
REFLECT(TeamMemberData) {
    FIELD(fighterId).Key("fighter_id");
    FIELD(position).Key("initial_position");
    FIELD(exp);
    FIELD(genes512).Key("genes_512");
    FIELD(appliedGenes).Key("applied_genes_512");
    FIELD(gearType).Key("gear_type");
    FIELD(gearPriority).Key("gear_priority");
    FIELD(partOptions).Key("part_options");
    FIELD(isValid);
    // Some responses call them "gearType" and "gearPriority", as requests do.
    FIELD(gearType).OnlyRead();
    FIELD(gearPriority).OnlyRead();
}
REFLECT(TeamData) {
    FIELDS(id, owner, name, freeTeam, fighters, artifact);
}
REFLECT(TeamsData) {
    FIELDS(entries);
}
REFLECT(ListTeam) {
    FIELDS(items);
}
REFLECT(SaveTeamPayload::Member) {
    FIELDS(position, fighterID, gearType, gearPriority, partOptions);
}
REFLECT(SaveTeamPayload) {
    FIELDS(artifact, name, members);
}

VexoData TeamMemberData::GetVexoData() const {
    // An id that isn't a number becomes 0; the genes are decoded all the same.
    return VexoData::FromGenes(genes512, NumberText::Parse<std::int32_t>(fighterId).value_or(0));
}

VexoData TeamMemberData::GetVexoDataWithChosenParts() const {
    // Until parts have been chosen, the creature's own genes stand in for the choice.
    if (appliedGenes.empty()) return GetVexoData();
    return VexoData::FromGenes(appliedGenes, NumberText::Parse<std::int32_t>(fighterId).value_or(0));
}

void TeamMemberData::GenerateAppliedGenes(const std::vector<std::string>& abilityIds) {
    // Starts from the original genes and not from appliedGenes, so a new choice replaces the
    // earlier one instead of building on it.
    appliedGenes = GenesEncoder::Encode(genes512, abilityIds);
}

std::vector<std::string> TeamMemberData::GetSelectedParts() const {
    std::vector<std::string> ids;
    for (const PartData& part : VexoData::ParseGenes(appliedGenes).parts) {
        if (part.IsAbility()) ids.push_back(part.GetAbilityId());
    }
    return ids;
}

bool TeamData::IsValidTeam() const {
    return fighters.size() == 3 &&
           std::ranges::none_of(fighters, &std::string::empty, &TeamMemberData::fighterId);
}

std::shared_ptr<TeamsData> TeamsData::FromJson(const Json& answer) {
    // "_items" is tried only if "items" is absent. A null passes the check below, unlike a number
    // or an object.
    const char* key = answer["items"].IsAbsent() ? "_items" : "items";
    const Json& items = answer[key];
    if (!items.IsList() && !items.IsNull()) return nullptr;
    const auto teams = std::make_shared<TeamsData>();
    for (const Json& item : items.Items()) {
        const auto team = std::make_shared<TeamData>();
        // A team that can't be read or isn't valid is left out without failing the others. A
        // repeated id replaces the earlier team.
        if (JsonRecord::Fill(*team, item) && team->IsValidTeam()) teams->entries[team->id] = team;
    }
    return teams;
}

void TeamsData::MergeOld(const TeamsData& old) {
    StateModel::AddMissing(entries, old.entries);
}

TeamsData::Team TeamsData::GetTeamState(const std::string& teamId) const {
    const Team* team = entries.Find(teamId);
    return team ? *team : nullptr;
}

std::string TeamsData::GetTeamName(const std::string& teamId) const {
    // These ids are returned without a lookup, so an empty id gives an empty name and not "#".
    if (teamId.empty() || teamId.starts_with("chimera") || teamId.starts_with("bot-")) return teamId;
    const Team team = GetTeamState(teamId);
    return team ? team->name : "#" + teamId;
}
