#include "matchmaking/views/SandboxTeams.h"

#include "app/constants/GameConstants.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/data/NumberText.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesDecoder.h"
#include "models/creatures/PartsData.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"

#include <fmt/format.h>

#include <stdexcept>

namespace SandboxTeams {

namespace {

/// The parts that give it cards.
std::vector<const PartData*> ListAbilityParts(const VexoData& vexo) {
    std::vector<const PartData*> parts;
    for (const int partId : vexo.partIds) {
        const PartData* part = partId < 0 ? nullptr : PartsData::GetById(GameConstants::GetPartName(partId));
        if (part && part->IsAbility()) parts.push_back(part);
    }
    return parts;
}

std::string GrowCard(const std::string& abilityId) {
    const auto id = AbilityCardId::Parse(abilityId);
    if (!id || !id->number) return abilityId;
    return fmt::format("{}-{}-{:02}", id->partClass, id->partType, *id->number + GenesDecoder::StageOffset);
}

Json CreateTeam(const std::string& id, const std::string& name, const std::string& owner) {
    return {{"team_id", id}, {"name", name}, {"owner", owner}, {"artifacts", Json::List()}};
}

Json CreateFighter(const VexoData& vexo, int id, int position, int exp) {
    return {{"fighter_id", id},
            {"level", 0},
            {"fighter_class", static_cast<int>(vexo.characterClass)},
            {"initial_position", position},
            {"exp", exp},
            {"base_xp", 0},
            {"base_stats",
             {{"hp", vexo.hp}, {"speed", vexo.speed}, {"skill", vexo.skill}, {"morale", vexo.morale}}}};
}

Json CreateCustomFighter(const VexoData& vexo, std::string_view marks, int position) {
    Json parts = Json::List(), skills = Json::List();
    for (const PartData* part : ListAbilityParts(vexo)) {
        const auto place = static_cast<std::size_t>(part->GetPartIndex());
        const char mark = place < marks.size() ? marks[place] : '0';
        if (mark != '1' && mark != '2') continue;
        const bool isGrown = mark == '2';
        parts.Add(isGrown ? part->GetEncodedLV2() : part->GetEncoded());
        skills.Add(isGrown ? GrowCard(part->GetAbilityId()) : part->GetAbilityId());
    }
    Json fighter = CreateFighter(vexo, vexo.id, position, 0);
    fighter.Set("genes_512", vexo.genes).Set("parts", parts).Set("skills", skills);
    return fighter;
}

} // namespace

Task<Json> CreateCustomTeamQueueData(std::vector<std::string> customVexos) {
    std::vector<std::string> ids;
    for (const std::string& entry : customVexos) ids.push_back(entry.substr(0, entry.find('@')));
    const auto fetching = std::make_shared<FetchFightersGenesJob>(ids);
    fetching->Start();
    while (fetching->GetState() == JobState::Running) co_await NextFrame();

    const auto genes = GameServerAPI::Store()->GetGenes();
    Json fighters = Json::List();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const auto vexo = genes->GetVexoData(NumberText::Parse<int>(ids[i]).value_or(0));
        if (!vexo) continue;
        std::string_view marks = "1111";
        if (ids[i].size() < customVexos[i].size()) {
            marks = std::string_view(customVexos[i]).substr(ids[i].size() + 1);
            marks = marks.substr(0, marks.find('@'));
        }
        fighters.Add(CreateCustomFighter(*vexo, marks, static_cast<int>(i)));
    }
    Json team = CreateTeam("custom", "custom", GameServerAPI::Store()->GetLoginData()->userId);
    team.Set("fighters", fighters);
    co_return team;
}

Json CreateTeamQueueData(const TeamData& team, bool useLevel2) {
    Json fighters = Json::List();
    for (const TeamMemberData& member : team.fighters) {
        const auto id = NumberText::Parse<int>(member.fighterId);
        const auto vexo = id ? GameServerAPI::Store()->GetGenes()->GetVexoData(*id) : std::nullopt;
        if (!vexo) throw std::runtime_error("Nobody knows the creature " + member.fighterId);
        Json parts = Json::List();
        for (const PartData* part : ListAbilityParts(*vexo))
            parts.Add(useLevel2 ? part->GetEncodedLV2() : part->GetEncoded());
        Json fighter = CreateFighter(*vexo, *id, member.position, member.exp);
        fighter.Set("parts", parts);
        fighters.Add(fighter);
    }
    Json data = CreateTeam(team.id, team.name, team.owner);
    data.Set("fighters", fighters);
    return data;
}

} // namespace SandboxTeams
