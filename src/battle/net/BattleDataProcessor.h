#pragma once

#include "battle/net/BattleProgress.h"
#include "battle/net/IBattleDataProcessor.h"
#include "battle/net/state/StateReader.h"
#include "engine/core/Object.h"

class BattleListener;
struct BattleState;

/// Mirrors a battle's state from the messages that a derived class supplies, and turns its changes into
/// events and turns. If there are several processors, only the newest gets changes.
///
/// If a message can't be read, or a listener throws, the rest of the message is dropped and the exception
/// reaches the caller.
class BattleDataProcessor : public Object, public IBattleDataProcessor {
public:
    BattleDataProcessor();
    ~BattleDataProcessor() override;

    bool IsFullStateNext() override;
    std::shared_ptr<RustBattleState> LoadFullState() override;
    void Advance() override { Step(Operations::Changes); }

    std::shared_ptr<RustBattleState> CurrentBattleData() const override { return progress.battle; }
    const BattleCards& GetCards() const override { return progress.cards; }
    int LastRoundIndex() const override { return progress.lastRoundIndex; }
    int GetResultStatus() const override;
    std::shared_ptr<TurnList> PendingTurnsInRound() const override { return progress.record.turns; }
    std::shared_ptr<DamageList> PendingCurseTurns() const override { return progress.record.curseTurns; }
    std::optional<BattleGameInfo> TakeNextBattleGameInfo() override;

protected:
    /// Returns the next queued message, positioned at its first operation, or nothing if the queue is empty.
    /// Called once the previous message has been applied.
    virtual std::optional<StateReader> TakeMessage() = 0;
    /// Called if a message was dropped. The state is then incomplete until the next full state.
    virtual void OnMessageDropped() {}

    enum class Operations { Changes, FullStates };
    /// Applies the next operations of this kind, up to one of the other kind. Returns whether there were any.
    virtual bool Step(Operations kind);
    /// Whether there are operations left to be applied. Takes the next message if necessary.
    bool HasMessage();
    /// Drops the rest of the current message.
    void DropMessage() { message.reset(); }

    std::shared_ptr<BattleState> state; ///< Null before the first full state
    BattleProgress progress{events};

private:
    template <class F>
    auto ReadMessage(F operation);

    std::optional<StateReader> message;
    std::vector<std::unique_ptr<BattleListener>> listeners;
};
