#pragma once

#include "battle/flow/BattleConfig.h"
#include "battle/net/IBattleDataProcessor.h"
#include "engine/core/Task.h"

#include <vector>

class BattleSpawnPoints;
class CommonFighterFigure;
class ParallaxGroup;

/// Builds the battlefield from the battle's state: a figure for each fighter on its place, with all that
/// hangs on it, the background and the music. For each further scene of a stage it brings other enemies.
class CardBattleInit : public Object {
public:
    CardBattleInit(BattleConfig& config, IBattleDataProcessor& battle, BattleSpawnPoints& places,
                   ParallaxGroup& background);

    /// Ends when all stand there. Waits for the first state as long as it takes.
    Task<> InitBattle();
    Task<> EnterNextScene();

    const std::vector<Ref<CommonFighterFigure>>& GetFigures() const { return figures; }

private:
    /// How the enemies come into a scene.
    enum class Entrance { Standing, Walking };

    /// Reads the fighters from the scene's first state. Returns false if that hasn't come yet.
    bool TryLoadFighters();
    void AddFigure(const FighterInfo& fighter, Entrance entrance);
    /// Readies the figure of a fighter that is in the next scene, too.
    void ResetFigure(CommonFighterFigure& figure, const FighterInfo& fighter) const;
    Task<> FetchChimeras() const;
    /// Chooses the background and the music. If the enemies walk in, the old background scrolls away.
    void SetupEnvironment(Entrance entrance) const;
    /// The player's own team always stands on the left, which is 0.
    int GetSide(const FighterInfo& fighter) const;
    CharacterClass GetClass(const FighterInfo& fighter) const;
    /// For the BattleObjectFactory.
    std::string GetFigureAddress(const FighterInfo& fighter) const;

    BattleConfig& config;
    IBattleDataProcessor& battle;
    BattleSpawnPoints& places;
    ParallaxGroup& background;
    std::vector<Ref<CommonFighterFigure>> figures;
};
