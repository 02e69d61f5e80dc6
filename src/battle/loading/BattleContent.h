#pragma once

#include <string>
#include <vector>

class CardBattleStage;

/// What a battle shows and plays besides its fighters and the sheets with its cards. It is fetched before the
/// battle, so that no first use holds up a turn: whoever gives battles something new lists it here.
struct BattleContent {
    explicit BattleContent(const CardBattleStage& stage);

    std::vector<std::string> addresses; ///< for DataHub
    std::vector<std::string> layouts;   ///< with all the sprites on them
    std::vector<std::string> sounds;
};
