#pragma once

#include "battle/net/BattleProgress.h"
#include "battle/net/IBattleDataProcessor.h"
#include "battle/net/state/StateReader.h"
#include "engine/core/Object.h"

class BattleListener;
struct BattleState;

/// Mirrors a battle from the messages that a derived class brings, and turns its changes into events and
/// turns. Only the newest processor hears of changes.
///
/// A message that can't be read, or whose changes a listener refuses, is dropped before the error leaves:
/// nothing reads on in its middle.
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
    /// The next message that waits, read up to its first operation; none while none waits. Asked for whenever
    /// the last one is applied.
    virtual std::optional<StateReader> TakeMessage() = 0;
    /// A message was dropped: the state lacks something until the next full state.
    virtual void OnMessageDropped() {}

    enum class Operations { Changes, FullStates };
    /// Applies the next operations of this kind, up to one of the other kind. Returns whether there were any.
    virtual bool Step(Operations kind);
    /// Whether anything waits to be applied.
    bool HasMessage();
    /// Forgets what is left of the message that is being applied.
    void DropMessage() { message.reset(); }

    std::shared_ptr<BattleState> state; ///< None before the first full state.
    BattleProgress progress{events};

private:
    template <class F>
    auto ReadMessage(F operation);

    std::optional<StateReader> message;
    std::vector<std::unique_ptr<BattleListener>> listeners;
};
