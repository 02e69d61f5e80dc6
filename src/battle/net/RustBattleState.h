#pragma once

#include "battle/net/FighterInfo.h"
#include "engine/core/OrderedMap.h"
#include "models/battle/BattleGameInfo.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

struct ArtifactState;
struct BattleState;
struct BuffState;
struct FighterState;
struct TeamState;

/// The curses that a fighter's bar shows. Empty sprite names mean no curse.
struct RustCursedState {
    std::string fid;               ///< The fighter's id
    std::string primarySpriteName; ///< The newest curse
    int primaryTurnLeft = 0;
    std::string secondarySpriteName; ///< The second newest
    int secondaryTurnLeft = 0;
    std::string overrideSpriteName; ///< The curse whose turns have changed while a card is played
    int overrideTurnLeft = 0;
};

/// Simple access to a battle's mirrored state, from one full state to the next. Follows all changes, except
/// that the list of fighters is fixed when the object is created. Missing values read as -1, 0 or empty.
class RustBattleState {
public:
    explicit RustBattleState(std::shared_ptr<BattleState> state);

    // Counts both teams. The first team's fighters have the lower indexes.
    int TotalFighters() const { return static_cast<int>(fighters.size()); }
    /// Returns the fighter's current values; nothing if the index is out of range.
    std::optional<FighterInfo> GetFighterIndex(int index) const;
    std::optional<FighterInfo> FindFighterById(const std::string& fighterId) const;
    int FindCompressFighterId(const std::string& fighterId) const;
    int FindFighterIdByIndex(int compressedFighterId) const;
    /// Returns the packed ids of all cards that the fighter brought into the battle.
    std::vector<int> GetFighterCardIds(int fighterId) const;
    /// Returns the sprite names of all fighters' cards, without duplicates.
    std::vector<std::string> CollectAllAbilities() const;

    /// Returns an empty team if there's no such team.
    const TeamState& GetTeam(int team) const;
    int GetTeamEnergy(int team) const;
    int GetTeamArtifactId(int team) const;
    bool IsTeamArtifactAvailable(int team) const;
    int GetTeamArtifactDurationTurns(int team) const;
    std::string GetTeamArtifactSpriteName(int team) const;
    static std::string GetArtifactSpriteName(int classIndex, int level);
    /// Returns the curses of each fighter, by fighter id.
    OrderedMap<std::string, RustCursedState> GetAllCursedStatus() const;

    /// Returns the sum of all buffs with this id that the fighter has.
    int GetFighterBuffStack(int fighterId, int buffId) const;
    static int BuffStackValue(const BuffState& buff);
    /// Returns a pair for each buff of each fighter: the fighter's id, and the buff as packed by PackBuff.
    std::vector<std::pair<int, int>> GetBuffStacks() const;
    static int PackBuff(int buffId, int stack) { return static_cast<int>(buffId * 256LL + 128 + stack); }
    /// Returns the buff's id and its stack.
    static std::pair<int, int> UnpackBuff(int packed) { return {packed >> 8, (packed & 255) - 128}; }

    /// Creates a header for a recorded battle, with placeholders for the names of players and teams.
    BattleGameInfo MakeGameInfo(std::string uuid) const;

    const std::shared_ptr<BattleState> state;

private:
    struct Fighter {
        std::shared_ptr<const FighterState> state;
        std::string customGenes;
    };

    const ArtifactState* FindArtifact(int team) const;
    /// Returns the stack of each buff, by fighter and buff.
    OrderedMap<int, OrderedMap<int, int>> CountBuffs() const;

    std::vector<Fighter> fighters;
};
