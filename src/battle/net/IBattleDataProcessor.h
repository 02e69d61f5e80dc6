#pragma once

#include "battle/net/BattleEvents.h"
#include "battle/net/TurnResult.h"
#include "models/battle/BattleGameInfo.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class BattleCards;
class RustBattleState;

/// A battle that is played, watched or replayed, as the game's screens see it. They get it as
/// Locator<IBattleDataProcessor>. The phases of the battle call it once per frame:
///
///     if (battle.IsFullStateNext()) ... // the round is over: play its turns, then call LoadFullState()
///     else if (battle.IsCaughtUp()) ... // the player picks cards
///     else battle.Advance();
class IBattleDataProcessor {
public:
    virtual ~IBattleDataProcessor() = default;

    /// Whether all changes of the round have been applied. Also true if the battle has a result and nothing
    /// is left to apply.
    virtual bool IsFullStateNext() = 0;
    /// Starts the next round with its full state. Returns null and changes nothing if that hasn't arrived.
    virtual std::shared_ptr<RustBattleState> LoadFullState() = 0;
    /// Applies the changes that have arrived, up to the next full state.
    virtual void Advance() = 0;
    /// Whether all changes have been applied and the players can pick cards. Always false in replays and
    /// watched battles, which take no input.
    virtual bool IsCaughtUp() { return false; }
    /// Whether nothing more will arrive, because a recording is over.
    virtual bool HasEnded() { return false; }

    /// Null before the first full state.
    virtual std::shared_ptr<RustBattleState> CurrentBattleData() const = 0;
    virtual const BattleCards& GetCards() const = 0;
    virtual int LastRoundIndex() const = 0;
    /// 0 or 1 for the winning team, 2 for a draw, SceneWon if another scene follows. NoResult while the
    /// battle is running or its last turn isn't complete.
    virtual int GetResultStatus() const = 0;
    static constexpr int SceneWon = 8;
    static constexpr int NoResult = -1;

    // What happened in the round. The processor keeps using these lists, so clear them in place.
    virtual std::shared_ptr<TurnList> PendingTurnsInRound() const = 0;
    virtual std::shared_ptr<DamageList> PendingCurseTurns() const = 0;

    BattleEvents events;

    virtual bool IsPlayerReady(int /*team*/) const { return true; }
    /// The number of cards in the hand when the round began, as sent by the server.
    virtual int GetActiveCardCount(int /*team*/) const { return 0; }
    /// The number of cards that were left in the hand after the last round.
    virtual int GetRemainingHandCount(int /*team*/) const { return 0; }
    /// When the round stops accepting input, in Unix milliseconds; -1 if it doesn't.
    virtual std::int64_t ExpireInputTime() const { return -1; }

    // The player's inputs. There's room for only one: others are dropped until CanSubmitInput returns true.
    virtual bool CanSubmitInput() const { return false; }
    /// Whether an input hasn't been answered yet, or a requested round hasn't arrived.
    virtual bool OwesAnswer() const { return false; }
    virtual void SubmitCard(const std::string& /*uniqueId*/) {}
    virtual void CastArtifact(int /*artifactId*/, int /*targetFighterId*/) {}
    virtual void Discard(const std::vector<std::string>& /*uniqueIds*/) {}
    virtual void UndoCards(const std::vector<std::string>& /*uniqueIds*/) {}
    virtual void SubmitRoundReady() {}
    virtual void SolveCaptcha(int /*result*/) {}
    /// Whether the player's surrender has been sent to the server.
    virtual bool HasSurrendered() const { return false; }

    // For battles with several scenes
    virtual void RequestNextScene() {}
    /// 1 if the next scene's header has arrived, 0 if not, -1 if the battle has only one scene.
    virtual int HasNextBattleGameInfo() const { return -1; }
    /// Returns the next scene's header. Also resets the result and the round's number.
    virtual std::optional<BattleGameInfo> TakeNextBattleGameInfo() = 0;
};
