#pragma once

#include "battle/flow/BattleConfig.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/net/IBattleDataProcessor.h"

#include <deque>

class BalloonTextController;
class BattleHUD;
class CardCastingController;
class CardLayerController;

/// What the phases of a battle share. CardBattleController fills it in and handles its callbacks.
struct BattleContext {
    BattleConfig& config;
    IBattleDataProcessor& battle;
    CardLayerController& cards;
    BattleHUD& hud;
    CardCastingController& casting;
    BalloonTextController& balloon;

    Callback<> onGameOver;
    Callback<> loadNextScene;
    /// Leaves a recording that has ended without a result.
    Callback<> leave;

    PlayerPhase phase = PlayerPhase::None;
    /// Changes that the hands and the HUD still have to show. The phases wait for them.
    std::deque<SyncActionInfo> syncActions;
    /// Whether the player has pressed "ready".
    bool hasFinishedInput = false;

    // The turns being played. These lists belong to the processor, so they are emptied in place.
    std::shared_ptr<TurnList> turns = std::make_shared<TurnList>();
    std::shared_ptr<DamageList> curseTurns = std::make_shared<DamageList>();

    /// Whether cards are moving or changes still have to be shown.
    bool IsBusy() const;
    /// Lets the player pick all cards that the server hasn't disabled, or none if it isn't time to pick.
    void SyncPlayableCards() const;
};
