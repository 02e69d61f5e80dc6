/*
 * Builds the JSON teams for sandbox battles from three sources: typed creature IDs, a saved team
 * and a tower. Each path creates the fighters one by one with CreateFighter, adds their parts, and
 * puts the list into the frame made by CreateTeam. Custom teams first wait for a job that fetches
 * the creatures' genes, so they are built in a coroutine. Saved teams rely on creature data that
 * is already in the store, and tower fighters are derived from the genes they bring along.
 */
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

#include <algorithm>
#include <stdexcept>

namespace SandboxTeams {

namespace {

/// Returns the creature's parts that have a card.
std::vector<const PartData*> ListAbilityParts(const VexoData& vexo) {
    std::vector<const PartData*> parts;
    for (const int partId : vexo.partIds) {
        // Negative IDs are skipped without a lookup, and so are parts that PartsData doesn't know.
        const PartData* part = partId < 0 ? nullptr : PartsData::GetById(GameConstants::GetPartName(partId));
        if (part && part->IsAbility()) parts.push_back(part);
    }
    return parts;
}

// Returns the ID of the evolved card by adding an offset to the number at its end. The sum is
// padded to two digits, so 8 is written as "08". An ID that can't be parsed or has no number is
// returned unchanged.
std::string GrowCard(const std::string& abilityId) {
    const auto id = AbilityCardId::Parse(abilityId);
    if (!id || !id->number) return abilityId;
    return fmt::format("{}-{}-{:02}", id->partClass, id->partType,
                       *id->number + GenesDecoder::EvolvedPartOffset);
}

// The caller still has to set "fighters".
Json CreateTeam(const std::string& id, const std::string& name, const std::string& owner) {
    return {{"team_id", id}, {"name", name}, {"owner", owner}, {"artifacts", Json::List()}};
}

Json CreateFighter(const VexoData& vexo, int id, int position, int exp = 0) {
    return {{"fighter_id", id},
            {"level", 0},
            {"fighter_class", static_cast<int>(vexo.characterClass)},
            {"initial_position", position},
            {"exp", exp},
            {"base_xp", 0},
            {"base_stats",
             {{"hp", vexo.hp}, {"speed", vexo.speed}, {"skill", vexo.skill}, {"morale", vexo.morale}}}};
}

/// `skills` has the card of each part, in the same order.
void AddCards(Json& fighter, const std::string& genes, const Json& parts, const Json& skills) {
    fighter.Set("genes_512", genes);
    fighter.Set("parts", parts);
    fighter.Set("skills", skills);
}

/// Returns "1201" for "123@1201". Without marks, all cards are used in their basic form.
std::string_view GetMarks(std::string_view entry) {
    // Marks end at a second "@", so "123@12@5" gives "12". For "123@" the result is empty, which
    // leaves the creature without cards. The view points into the entry, which must outlive it.
    const std::size_t start = entry.find('@');
    if (start == std::string_view::npos) return "1111";
    const std::string_view marks = entry.substr(start + 1);
    return marks.substr(0, marks.find('@'));
}

Json CreateCustomFighter(const VexoData& vexo, std::string_view marks, int position) {
    Json parts = Json::List(), skills = Json::List();
    for (const PartData* part : ListAbilityParts(vexo)) {
        const auto index = static_cast<std::size_t>(part->GetPartIndex());
        // Missing digits count as 0: with "12", the part at index 0 has its basic card, the one at
        // index 1 its evolved card, and the others have none.
        const char mark = index < marks.size() ? marks[index] : '0';
        if (mark != '1' && mark != '2') continue; // the fighter doesn't use this part's card
        const bool isGrown = mark == '2';
        // A part and its card are added together or not at all, which keeps both lists in the same
        // order.
        parts.Add(isGrown ? part->GetEncodedLV2() : part->GetEncoded());
        skills.Add(isGrown ? GrowCard(part->GetAbilityId()) : part->GetAbilityId());
    }
    Json fighter = CreateFighter(vexo, vexo.id, position);
    AddCards(fighter, vexo.genes, parts, skills);
    return fighter;
}

/// Creates a tower's fighter, whose stats are those of the creature multiplied by `factor`.
Json CreateTowerFighter(const MockTower::Fighter& fighter, VexoData vexo, float factor, int position) {
    // Changes only this function's own copy of the creature. Fractions are cut off: 61 times 1.5
    // gives 91.
    for (int VexoData::*stat : {&VexoData::hp, &VexoData::speed, &VexoData::skill, &VexoData::morale})
        vexo.*stat = static_cast<int>(static_cast<float>(vexo.*stat) * factor);
    Json parts = Json::List(), skills = Json::List();
    for (const std::string& card : fighter.skills) {
        // Parts are found by their ordinary card. If normalizing changes the ID, the fighter has
        // the evolved card, and the part is encoded as evolved to match.
        const std::string ordinary(AbilityCardInfoDictionary::NormalizeCard(card));
        const PartData* part = PartsData::GetByAbilityId(ordinary);
        if (!part) throw std::runtime_error("no part has the card " + card);
        parts.Add(card == ordinary ? part->GetEncoded() : part->GetEncodedLV2());
        skills.Add(card);
    }
    // Within a tower's team, the position doubles as the fighter's ID.
    const int id = position;
    Json result = CreateFighter(vexo, id, position);
    AddCards(result, fighter.genes, parts, skills);
    return result;
}

} // namespace

// Takes the list by value, because the coroutine still reads it after waiting, when a caller's
// temporary could be gone.
Task<Json> CreateCustomTeamQueueData(std::vector<std::string> customVexos) {
    std::vector<std::string> ids; // "123" for "123@1201"; the marks behind it select the cards
    for (const std::string& entry : customVexos) ids.push_back(entry.substr(0, entry.find('@')));
    const auto fetching = std::make_shared<FetchFightersGenesJob>(ids);
    // The loop below waits until the job stops running, whatever its outcome. Creatures whose data
    // isn't in the store by then are left out.
    fetching->Start();
    while (fetching->GetState() == JobState::Running) co_await NextFrame();

    const auto genes = GameServerAPI::Store()->GetGenes();
    Json fighters = Json::List();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const auto vexo = genes->GetVexoData(NumberText::Parse<int>(ids[i]).value_or(0));
        // The position is the index in the request, not in the result. If the second of three
        // creatures is unknown, the others keep the positions 0 and 2.
        if (vexo) fighters.Add(CreateCustomFighter(*vexo, GetMarks(customVexos[i]), static_cast<int>(i)));
    }
    Json team = CreateTeam("custom", "custom", GameServerAPI::Store()->GetLoginData()->userId);
    team.Set("fighters", fighters);
    co_return team;
}

// Unlike a custom team, this one keeps the saved positions and experience, and its fighters have
// neither "genes_512" nor "skills". One unknown creature makes the whole team fail.
Json CreateTeamQueueData(const TeamData& team, bool useLevel2) {
    Json fighters = Json::List();
    for (const TeamMemberData& member : team.fighters) {
        const auto id = NumberText::Parse<int>(member.fighterId);
        const auto vexo = id ? GameServerAPI::Store()->GetGenes()->GetVexoData(*id) : std::nullopt;
        if (!vexo) throw std::runtime_error("unknown creature " + member.fighterId);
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

Json CreateTowerBotTeamData(const MockTower& tower, float difficulty) {
    // Difficulty never weakens a tower: 0.5 is treated as 1, while 1.5 raises the stats by half.
    const float factor = std::max(difficulty, 1.0f);
    Json fighters = Json::List();
    for (std::size_t i = 0; i < tower.fighters.size(); ++i) {
        const MockTower::Fighter& fighter = tower.fighters[i];
        const VexoData vexo = VexoData::FromGenes(fighter.genes);
        if (vexo.characterClass == CharacterClass::none) continue; // invalid genes
        fighters.Add(CreateTowerFighter(fighter, vexo, factor, static_cast<int>(i)));
    }
    Json team = CreateTeam("tower", "tower", fmt::format("tower-{}", tower.index));
    team.Set("fighters", fighters);
    return team;
}

// An exception reaches the caller when it awaits the task. The parameters are copies, since the
// tower is needed after the wait for the player's team.
Task<Json> CreateMockTowerQueueData(std::string teamId, MockTower tower, float difficulty) {
    constexpr std::size_t size = 3;
    const auto saved = GameServerAPI::Store()->GetTeams()->GetTeamState(teamId);
    if (!saved || saved->fighters.size() < size)
        throw std::runtime_error("unknown or incomplete team " + teamId);
    std::vector<std::string> members;
    // Plain IDs without marks, so the player's creatures fight with all their basic cards.
    for (std::size_t i = 0; i < size; ++i) members.push_back(saved->fighters[i].fighterId);
    const auto building = CreateCustomTeamQueueData(members);
    const Json team = co_await building;
    const Json opponent = CreateTowerBotTeamData(tower, difficulty);
    co_return Json{{"team", team}, {"bot_team", Json::List({opponent})}};
}

} // namespace SandboxTeams
