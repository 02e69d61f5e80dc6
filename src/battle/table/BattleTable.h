#pragma once

#include "battle/table/BattleCourse.h"
#include "engine/core/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class BattleDataProcessor;
class Label;
class TableCard;
class TableFighter;
class TableTurns;

/// A battle in plain numbers, until its screens come: one that is played, watched or replayed, as the
/// player's stage says.
class BattleTable : public Component {
public:
    // For the layout's buttons
    void Ready();
    void Surrender();
    void Leave();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    std::unique_ptr<BattleDataProcessor> MakeProcessor();
    void MarkChanged() { hasChanged = true; }
    void OnRound();
    void OnPlayed(const TurnList& turns, const DamageList& damages);

    void ShowAll();
    std::string GetResult(const BattleGameInfo& header) const;
    void ShowHand();
    void ShowRewards();
    void ShowCountdown();

    std::vector<Ref<TableFighter>> firstTeam;
    std::vector<Ref<TableFighter>> secondTeam;
    Ref<Label> title;
    Ref<TableTurns> turns;
    Ref<Label> energy;
    Ref<Label> countdown;
    Ref<TableCard> card; ///< The pattern of those in the hand.
    Ref<SceneObject> reward;
    Ref<SceneObject> ready;
    Ref<SceneObject> surrender;
    Ref<SceneObject> leave;
    std::vector<Ref<TableCard>> cards;
    std::vector<Ref<SceneObject>> rewards;

    std::unique_ptr<BattleDataProcessor> battle;
    std::optional<BattleCourse> course;
    int team = 0; ///< The player's own.
    bool isPlaying = false;
    bool hasChanged = false;
    double pauseEnd = 0;
};
