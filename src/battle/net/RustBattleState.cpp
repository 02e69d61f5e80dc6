/*
 * Answers questions about a battle by searching its mirrored state. The constructor fixes the list
 * of fighters and their custom genes, but keeps pointers to the fighters' states, so that
 * GetFighterIndex still reads current values. Other lookups go through the state's own lists on
 * each call. Fighters have two ids, and curses and buffs refer to the compressed one, which has to
 * be translated before results are given out by fighter id. Curses and buffs are gathered from
 * scratch for each query, so nothing has to be kept up to date.
 */
#include "battle/net/RustBattleState.h"

#include "app/Main.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/BattleCardInfo.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>

namespace {

using FighterPtr = std::shared_ptr<FighterState>;

/// Returns the fighters of both teams, starting with the first team.
std::vector<FighterPtr> ListFighters(const BattleState& state) {
    std::vector<FighterPtr> fighters;
    for (const auto& team : {state.FirstTeam, state.SecondTeam}) {
        if (!team) continue;
        for (const FighterPtr& fighter : NonNull(team->Fighters)) fighters.push_back(fighter);
    }
    return fighters;
}

/// Returns null if no fighter has this value in `field`.
FighterPtr FindFighter(const BattleState& state, int FighterState::*field, int value) {
    // `field` selects the member to compare, so the same search serves both kinds of id. The first
    // match wins.
    for (const FighterPtr& fighter : ListFighters(state)) {
        if ((*fighter).*field == value) return fighter;
    }
    return nullptr;
}

std::string ReadGenes(const FighterVisual& visual) {
    std::string text;
    if (visual.Genes) {
        // Only the low byte is kept, because a negative number would be written with a minus sign:
        // -1 becomes "ff", and 10 becomes "0a".
        for (const int gene : *visual.Genes) text += fmt::format("{:02x}", gene & 0xFF);
    }
    // Without genes, the text stays empty instead of being a bare "0x", which lets the constructor
    // skip such fighters.
    return text.empty() ? text : "0x" + text;
}

} // namespace

// `battle` has been moved from when the body runs, so the body reads `state`.
RustBattleState::RustBattleState(std::shared_ptr<BattleState> battle)
    : state(std::move(battle)) {
    std::map<int, std::string> customGenes; // by compressed id
    for (const auto& visual : NonNull(state->FighterVisuals)) {
        const std::string genes = ReadGenes(*visual);
        if (genes.empty()) continue;
        customGenes[visual->CompressedFighterId] = genes;
        Main::Log("[{0}]customGenes: {1}", visual->CompressedFighterId, genes);
    }
    for (const auto& fighter : ListFighters(*state)) {
        // Fighters without custom genes get an empty string here, because the map creates the
        // missing entry.
        fighters.push_back({fighter, customGenes[fighter->CompressedFighterId]});
    }
}

std::optional<FighterInfo> RustBattleState::GetFighterIndex(int index) const {
    if (index < 0 || index >= TotalFighters()) return std::nullopt;
    // Indexes run on across the teams: if the first team has three fighters, index 3 is the second
    // team's first.
    const auto& [fighter, customGenes] = fighters[static_cast<std::size_t>(index)];
    FighterInfo info;
    info.teamIndex = fighter->TeamId;
    info.id = std::to_string(fighter->FighterId);
    info.customGenes = customGenes;
    info.characterLevel = fighter->Level;
    if (const auto& stats = fighter->BaseStats) {
        info.baseHp = stats->Hp;
        info.baseSpeed = stats->Speed;
        info.baseSkill = stats->Skill;
        info.baseMorale = stats->Morale;
    }
    info.gearType = fighter->GearType;
    info.gearLevel = fighter->GearLevel;
    info.position = fighter->Position;
    info.hp = fighter->Hp;
    info.lastStandTurns = fighter->LastStandTurns;
    return info;
}

std::optional<FighterInfo> RustBattleState::FindFighterById(const std::string& fighterId) const {
    for (int i = 0; i < TotalFighters(); i++) {
        // The result can be used without a check, since the loop stays within the range that
        // GetFighterIndex accepts.
        if (auto fighter = GetFighterIndex(i); fighter->id == fighterId) return fighter;
    }
    return std::nullopt;
}

int RustBattleState::FindCompressFighterId(const std::string& fighterId) const {
    for (const FighterPtr& fighter : ListFighters(*state)) {
        // Ids are compared as text, so "7" finds fighter 7, but "07" doesn't.
        if (std::to_string(fighter->FighterId) == fighterId) return fighter->CompressedFighterId;
    }
    return -1;
}

int RustBattleState::FindFighterIdByIndex(int compressedFighterId) const {
    const FighterPtr fighter = FindFighter(*state, &FighterState::CompressedFighterId, compressedFighterId);
    return fighter ? fighter->FighterId : -1;
}

std::vector<int> RustBattleState::GetFighterCardIds(int fighterId) const {
    std::vector<int> ids;
    if (const FighterPtr fighter = FindFighter(*state, &FighterState::FighterId, fighterId)) {
        // Duplicates are kept here, unlike in CollectAllAbilities. An unknown fighter gives an
        // empty list.
        for (const auto& card : NonNull(fighter->Cards)) ids.push_back(card->CardId);
    }
    return ids;
}

std::vector<std::string> RustBattleState::CollectAllAbilities() const {
    std::vector<std::string> abilities;
    for (const auto& fighter : ListFighters(*state)) {
        for (const auto& card : NonNull(fighter->Cards)) {
            const std::string ability = BattleCardInfo::SpriteNameFromPackedId(card->CardId);
            // Searching the result itself keeps the order of first appearance: a, b, a gives a, b.
            if (std::ranges::find(abilities, ability) == abilities.end()) abilities.push_back(ability);
        }
    }
    return abilities;
}

const TeamState& RustBattleState::GetTeam(int team) const {
    // Static, because a reference to it is returned and must outlive the call.
    static const TeamState none;
    if (team == 0 && state->FirstTeam) return *state->FirstTeam;
    if (team == 1 && state->SecondTeam) return *state->SecondTeam;
    return none;
}

int RustBattleState::GetTeamEnergy(int team) const {
    return GetTeam(team).Energy;
}

// The state keeps ownership of the artifact. The callers use the pointer at once and don't store
// it.
const ArtifactState* RustBattleState::FindArtifact(int team) const {
    for (const auto& artifact : NonNull(state->Artifacts)) {
        if (artifact->TeamId == team) return artifact.get();
    }
    return nullptr;
}

int RustBattleState::GetTeamArtifactId(int team) const {
    const ArtifactState* artifact = FindArtifact(team);
    return artifact ? artifact->Id : -1;
}

bool RustBattleState::IsTeamArtifactAvailable(int team) const {
    const ArtifactState* artifact = FindArtifact(team);
    // A team without an artifact counts as having none available, the same as one whose artifact
    // is used.
    return artifact && !artifact->Used;
}

int RustBattleState::GetTeamArtifactDurationTurns(int team) const {
    const ArtifactState* artifact = FindArtifact(team);
    return artifact ? artifact->Turns : 0;
}

std::string RustBattleState::GetTeamArtifactSpriteName(int team) const {
    const ArtifactState* artifact = FindArtifact(team);
    return artifact ? GetArtifactSpriteName(artifact->CursedType, artifact->Level) : "";
}

std::string RustBattleState::GetArtifactSpriteName(int classIndex, int level) {
    constexpr std::array<std::string_view, 6> classes{"plant", "aquatic", "beast", "reptile", "bug", "bird"};
    const bool isKnown = classIndex >= 0 && classIndex < std::ssize(classes);
    // Class 0 at level 1 gives "plant_lv1". A class outside the list leaves the first part empty:
    // class 6 at level 2 gives "_lv2".
    return fmt::format("{}_lv{}", isKnown ? classes[static_cast<std::size_t>(classIndex)] : "", level);
}

OrderedMap<std::string, RustCursedState> RustBattleState::GetAllCursedStatus() const {
    OrderedMap<std::string, RustCursedState> all;
    for (const auto& curse : NonNull(state->CurrentCursed)) {
        // Ended curses are skipped before the shift below, so they can't push a running curse out
        // of its place.
        if (curse->IsDeleted || curse->TurnLefts == 0) continue;
        const std::string id = std::to_string(FindFighterIdByIndex(curse->FighterIndex));
        // The entry is created by the fighter's first curse. With running curses A, B and C in
        // this order, C ends up as the primary one and B as the secondary one, while A is dropped.
        RustCursedState& status = all[id];
        status.fid = id;
        // The newest curse comes last and is the primary one. The one before it becomes the secondary one.
        status.secondarySpriteName = status.primarySpriteName;
        status.secondaryTurnLeft = status.primaryTurnLeft;
        constexpr int level = 1; // curses look the same for artifacts of all levels
        status.primarySpriteName = GetArtifactSpriteName(curse->CursedType, level);
        status.primaryTurnLeft = curse->TurnLefts;
    }
    return all;
}

int RustBattleState::BuffStackValue(const BuffState& buff) {
    const auto& levels = buff.Bonuses;
    // Added in 64 bits, so that the sum can't overflow before it is clamped.
    const std::int64_t sum = levels ? std::int64_t{levels->Attack} + levels->Speed + levels->Morale : 0;
    const bool needsLevel = buff.Id >= 0 && buff.Id <= 2; // other buffs count as 1 without levels
    // Without levels, a buff with id 5 counts as 1, but one with id 1 counts as 0. Levels that
    // cancel out, such as 2 and -2, are treated like missing ones.
    if (sum == 0 && !needsLevel) return 1;
    // These limits are the range that fits the low byte in PackBuff, which stores the stack plus
    // 128, from 0 to 255.
    return static_cast<int>(std::clamp<std::int64_t>(sum, -128, 127));
}

int RustBattleState::GetFighterBuffStack(int fighterId, int buffId) const {
    // Kept in a local variable, because the pointers below point into it.
    const auto fighters = CountBuffs();
    const auto* buffs = fighters.Find(fighterId);
    const int* stack = buffs ? buffs->Find(buffId) : nullptr;
    return stack ? *stack : 0;
}

std::vector<std::pair<int, int>> RustBattleState::GetBuffStacks() const {
    std::vector<std::pair<int, int>> stacks;
    for (const auto& [fighter, buffs] : CountBuffs()) {
        // For example, buff 3 with a stack of 2 is packed as 3 * 256 + 128 + 2 = 898. UnpackBuff
        // gets 3 and 2 back, provided that the stack is between -128 and 127.
        for (const auto& [buff, stack] : buffs) stacks.emplace_back(fighter, PackBuff(buff, stack));
    }
    return stacks;
}

OrderedMap<int, OrderedMap<int, int>> RustBattleState::CountBuffs() const {
    OrderedMap<int, OrderedMap<int, int>> fighters;
    for (const auto& buff : NonNull(state->Buffs)) {
        if (!buff->CompressedFighterIds) continue;
        for (const int bearer : *buff->CompressedFighterIds) {
            const int fighter = FindFighterIdByIndex(bearer);
            // Each bearer gets the buff's full value, and buffs with the same id add up: values of
            // 2 and 3 give a stack of 5. Bearers that match no fighter are skipped.
            if (fighter != -1) fighters[fighter][buff->Id] += BuffStackValue(*buff);
        }
    }
    return fighters;
}

BattleGameInfo RustBattleState::MakeGameInfo(std::string uuid) const {
    BattleGameInfo info;
    info.uuid = std::move(uuid);
    info.firstClientId = "#Player 1";
    info.secondClientId = "#Player 2";
    info.firstTeamId = "#Team 1";
    info.firstTeamName = "#Team 1";
    info.secondTeamId = "#Team 2";
    info.secondTeamName = "#Team 2";
    info.battleType = BattleType::PvP;
    for (int i = 0; i < TotalFighters(); i++) {
        const FighterInfo current = *GetFighterIndex(i);
        FighterSnapShot& fighter = info.fighters.emplace_back(current);
        // Has to match the ids set above. Any index other than 0 counts as the second team.
        fighter.teamId = fighter.teamIndex == 0 ? info.firstTeamId : info.secondTeamId;
        // Genes and gear are removed from the copy only; the level, the stats and the position
        // stay in the header.
        fighter.customGenes.clear();
        fighter.gearType = 0;
        fighter.gearLevel = 0;
    }
    return info;
}
