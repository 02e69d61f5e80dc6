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

/// What bars show of a fighter's curses. Empty sprites stand for none.
struct RustCursedState {
    std::string fid;               ///< The fighter.
    std::string primarySpriteName; ///< The newest.
    int primaryTurnLeft = 0;
    std::string secondarySpriteName; ///< The one before.
    int secondaryTurnLeft = 0;
    std::string overrideSpriteName; ///< Replaces both while a turn is played.
    int overrideTurnLeft = 0;
};

/// A battle from one full state to the next, for those who don't want to walk the mirrored tree. It follows
/// the tree's changes; only who fights is settled when it is made. What isn't there reads as -1, 0 or empty.
class RustBattleState {
public:
    explicit RustBattleState(std::shared_ptr<BattleState> state);

    // Those of the first team come first.
    int TotalFighters() const { return static_cast<int>(fighters.size()); }
    /// The fighter as it is now; none behind the last.
    std::optional<FighterInfo> GetFighterIndex(int index) const;
    std::optional<FighterInfo> FindFighterById(const std::string& fighterId) const;
    int FindCompressFighterId(const std::string& fighterId) const;
    int FindFighterIdByIndex(int compressedFighterId) const;
    /// The cards that it brought along, packed.
    std::vector<int> GetFighterCardIds(int fighterId) const;
    /// The sprites of all fighters' cards, each once.
    std::vector<std::string> CollectAllAbilities() const;

    /// An empty one when there is none.
    const TeamState& GetTeam(int team) const;
    int GetTeamEnergy(int team) const;
    int GetTeamArtifactId(int team) const;
    bool IsTeamArtifactAvailable(int team) const;
    int GetTeamArtifactDurationTurns(int team) const;
    std::string GetTeamArtifactSpriteName(int team) const;
    static std::string GetArtifactSpriteName(int classIndex, int level);
    /// By fighter.
    OrderedMap<std::string, RustCursedState> GetAllCursedStatus() const;

    /// How many levels of a buff a fighter bears, from all that have this id.
    int GetFighterBuffStack(int fighterId, int buffId) const;
    static int BuffStackValue(const BuffState& buff);
    /// For each buff that a fighter bears the fighter's id, and both as PackBuff has them.
    std::vector<std::pair<int, int>> GetBuffStacks() const;
    static int PackBuff(int buffId, int stack) { return static_cast<int>(buffId * 256LL + 128 + stack); }
    /// The buff's id and its levels.
    static std::pair<int, int> UnpackBuff(int packed) { return {packed >> 8, (packed & 255) - 128}; }

    /// A header for a recorded battle, in which players and teams have no names.
    BattleGameInfo MakeGameInfo(std::string uuid) const;

    const std::shared_ptr<BattleState> state;

private:
    struct Fighter {
        std::shared_ptr<const FighterState> state;
        std::string customGenes;
    };

    const ArtifactState* FindArtifact(int team) const;
    /// By fighter and buff.
    OrderedMap<int, OrderedMap<int, int>> CountBuffs() const;

    std::vector<Fighter> fighters;
};
