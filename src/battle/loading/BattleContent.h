#pragma once

#include <string>
#include <vector>

class CardBattleStage;

/// Everything that a battle needs besides its fighters and the sprite sheets of its cards. Loaded before the
/// battle, so that nothing delays a turn when it is first used. List here whatever you add to battles.
struct BattleContent {
    explicit BattleContent(const CardBattleStage& stage);

    std::vector<std::string> addresses; ///< For DataHub
    std::vector<std::string> layouts;   ///< Loaded with all their sprites
    std::vector<std::string> sounds;
};
