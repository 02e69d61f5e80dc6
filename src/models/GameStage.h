#pragma once

/// Where the player is: at home or in a battle. The subclass for battles also has the battle's data.
class GameStage {
public:
    enum class Stage { Home, CardBattle, CardBattleReplay, ChimeraBattle };

    virtual ~GameStage() = default;

    virtual Stage GetStage() const = 0;
    bool IsCardBattleStage() const { return GetStage() != Stage::Home; }
};

class HomeStage final : public GameStage {
public:
    Stage GetStage() const override { return Stage::Home; }
};
