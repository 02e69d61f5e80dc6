#pragma once

#include "battle/flow/BattleConfig.h"
#include "battle/net/IBattleDataProcessor.h"
#include "engine/core/Task.h"

#include <vector>

class BattleSpawnPoints;
class CommonFighterFigure;
class ParallaxGroup;

/// Builds the battlefield from the battle's state: a figure with its bars for each fighter, the background
/// and the music. Replaces the enemies in each further scene of a stage.
class CardBattleInit : public Object {
public:
    CardBattleInit(BattleConfig& config, IBattleDataProcessor& battle, BattleSpawnPoints& places,
                   ParallaxGroup& background);

    /// Done when all figures are in place. Waits for the first state as long as it takes.
    Task<> InitBattle();
    Task<> EnterNextScene();

    const std::vector<Ref<CommonFighterFigure>>& GetFigures() const { return figures; }

private:
    /// How the enemies appear in a scene.
    enum class Entrance { Standing, Walking };

    /// Reads the fighters from the scene's first state. Returns false if the state hasn't arrived yet.
    bool TryLoadFighters();
    void AddFigure(const FighterInfo& fighter, Entrance entrance);
    /// Prepares the figure of a fighter that also takes part in the next scene.
    void ResetFigure(CommonFighterFigure& figure, const FighterInfo& fighter) const;
    Task<> FetchChimeras() const;
    /// Chooses the background and the music. If the enemies walk in, the old background scrolls away.
    void SetupEnvironment(Entrance entrance) const;
    /// Returns 0 for the left side, where the player's own team always is, and 1 for the right side.
    int GetSide(const FighterInfo& fighter) const;
    CharacterClass GetClass(const FighterInfo& fighter) const;
    /// The address of the fighter's figure for the BattleObjectFactory.
    std::string GetFigureAddress(const FighterInfo& fighter) const;

    BattleConfig& config;
    IBattleDataProcessor& battle;
    BattleSpawnPoints& places;
    ParallaxGroup& background;
    std::vector<Ref<CommonFighterFigure>> figures;
};
