#pragma once

#include "battle/flow/BattleContext.h"
#include "engine/core/Object.h"

#include <memory>
#include <optional>

/// What a battle does at one of its PlayerPhases.
class BattlePhase : public Object {
public:
    static std::unique_ptr<BattlePhase> Create(PlayerPhase phase, BattleContext& context);

    virtual void OnEnter() {}
    /// Once a frame. The result is the next phase, or this one.
    virtual PlayerPhase OnUpdate() = 0;
    /// How many seconds a silent server is borne right now. None while nobody waits for it.
    virtual std::optional<double> GetServerTimeout() const { return std::nullopt; }

protected:
    explicit BattlePhase(BattleContext& context)
        : context(context)
        , config(context.config)
        , battle(context.battle) {}

    /// What follows once the server has told the whole round; none before.
    std::optional<PlayerPhase> TryTakeRound();
    /// Seconds for which news may fail to come when they are due at once.
    double GetDefaultTimeout() const;
    /// The same while others think, and nobody knows how long they may.
    static constexpr double longTimeout = 180;

    BattleContext& context;
    BattleConfig& config;
    IBattleDataProcessor& battle;

private:
    // By the files in which they stand
    static std::unique_ptr<BattlePhase> CreateRoundPhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreateTurnPhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreateScenePhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreatePlayground(BattleContext& context);
};
