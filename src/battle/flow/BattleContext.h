#pragma once

#include "battle/flow/BattleConfig.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/net/IBattleDataProcessor.h"

#include <deque>

class BalloonTextController;
class BattleHUD;
class CardCastingController;
class CardLayerController;

/// What the phases of a battle share. The CardBattleController fills it, and does what they ask for.
struct BattleContext {
    BattleConfig& config;
    IBattleDataProcessor& battle;
    CardLayerController& cards;
    BattleHUD& hud;
    CardCastingController& casting;
    BalloonTextController& balloon;

    Callback<> onGameOver;
    Callback<> loadNextScene;
    /// There is nothing more to see, and no result.
    Callback<> leave;

    PlayerPhase phase = PlayerPhase::None;
    /// What the hands and the HUD still have to show, before anybody goes on.
    std::deque<SyncActionInfo> syncActions;
    /// The player has said that he is ready.
    bool hasFinishedInput = false;

    // What is being acted out. The processor goes on with these very lists, so they are emptied in place.
    std::shared_ptr<TurnList> turns = std::make_shared<TurnList>();
    std::shared_ptr<DamageList> curseTurns = std::make_shared<DamageList>();

    /// Something still moves.
    bool IsBusy() const;
    /// Lets the player pick what he can pay for, while it is time to.
    void SyncPlayableCards() const;
};
