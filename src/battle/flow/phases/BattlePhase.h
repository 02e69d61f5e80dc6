#pragma once

#include "battle/flow/BattleContext.h"
#include "engine/core/Object.h"

#include <memory>
#include <optional>

/// What happens in a battle during one PlayerPhase.
class BattlePhase : public Object {
public:
    static std::unique_ptr<BattlePhase> Create(PlayerPhase phase, BattleContext& context);

    virtual void OnEnter() {}
    /// Called once per frame. Returns the next phase, or its own to continue.
    virtual PlayerPhase OnUpdate() = 0;
    /// How many seconds the server may currently be silent; empty if nothing is expected from it.
    virtual std::optional<double> GetServerTimeout() const { return std::nullopt; }

protected:
    explicit BattlePhase(BattleContext& context)
        : context(context)
        , config(context.config)
        , battle(context.battle) {}

    /// If the server has sent the whole round, takes over its turns and returns the next phase.
    std::optional<PlayerPhase> TryTakeRound();
    /// Returns the timeout in seconds for messages that the server should send at once.
    double GetDefaultTimeout() const;
    /// Timeout for messages that depend on how long other players think.
    static constexpr double longTimeout = 180;

    BattleContext& context;
    BattleConfig& config;
    IBattleDataProcessor& battle;

private:
    // One for each file with phases
    static std::unique_ptr<BattlePhase> CreateRoundPhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreateTurnPhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreateScenePhase(PlayerPhase phase, BattleContext& context);
    static std::unique_ptr<BattlePhase> CreatePlayground(BattleContext& context);
};
