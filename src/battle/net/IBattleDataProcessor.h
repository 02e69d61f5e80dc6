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

/// A battle as its screens know it, whether it is played, watched or replayed. They find it as
/// Locator<IBattleDataProcessor>. Whoever leads through the battle asks once a frame:
///
///     if (battle.IsFullStateNext()) ... // the round is over: play its turns, then battle.LoadFullState()
///     else if (battle.IsCaughtUp()) ... // the player picks cards
///     else battle.Advance();
class IBattleDataProcessor {
public:
    virtual ~IBattleDataProcessor() = default;

    /// All changes of the round are applied. Also true when the battle has a result and nothing is left.
    virtual bool IsFullStateNext() = 0;
    /// Begins the next round; none, and nothing changes, when there is none yet.
    virtual std::shared_ptr<RustBattleState> LoadFullState() = 0;
    /// Applies the changes that have come, up to the next full state.
    virtual void Advance() = 0;
    /// Nothing is left to apply, so that the round is open for input. Never where there is no input.
    virtual bool IsCaughtUp() { return false; }
    /// Nothing will come any more, as at the end of a recording.
    virtual bool HasEnded() { return false; }

    /// None before the first full state.
    virtual std::shared_ptr<RustBattleState> CurrentBattleData() const = 0;
    virtual const BattleCards& GetCards() const = 0;
    virtual int LastRoundIndex() const = 0;
    /// 0 or 1 for the team that won, 2 for a draw, SceneWon when another scene follows; -1 while the battle
    /// or the playing of its last turns goes on.
    virtual int GetResultStatus() const = 0;
    static constexpr int SceneWon = 8;
    static constexpr int NoResult = -1;

    // What the round came to. The processor goes on with these very lists.
    virtual std::shared_ptr<TurnList> PendingTurnsInRound() const = 0;
    virtual std::shared_ptr<DamageList> PendingCurseTurns() const = 0;

    BattleEvents events;

    virtual bool IsPlayerReady(int /*team*/) const { return true; }
    /// Cards in the hand when the round began, as the server told.
    virtual int GetActiveCardCount(int /*team*/) const { return 0; }
    /// Those of the last round that weren't played.
    virtual int GetRemainingHandCount(int /*team*/) const { return 0; }
    /// When the round closes for input, in Unix milliseconds; -1 for never.
    virtual std::int64_t ExpireInputTime() const { return -1; }

    // The player's own doing. One input waits at a time: others are dropped until CanSubmitInput.
    virtual bool CanSubmitInput() const { return false; }
    /// The server is to answer one, or to tell of a round that it was asked for.
    virtual bool OwesAnswer() const { return false; }
    virtual void SubmitCard(const std::string& /*uniqueId*/) {}
    virtual void CastArtifact(int /*artifactId*/, int /*targetFighterId*/) {}
    virtual void Discard(const std::vector<std::string>& /*uniqueIds*/) {}
    virtual void UndoCards(const std::vector<std::string>& /*uniqueIds*/) {}
    virtual void SubmitRoundReady() {}
    virtual void SolveCaptcha(int /*result*/) {}
    /// The player has given up, and the server was told so.
    virtual bool HasSurrendered() const { return false; }

    // Battles of several scenes
    virtual void RequestNextScene() {}
    /// -1 where there are none, else 1 once the next one is known.
    virtual int HasNextBattleGameInfo() const { return -1; }
    /// The next scene's header. The battle then has no result any more, and begins with round 0.
    virtual std::optional<BattleGameInfo> TakeNextBattleGameInfo() = 0;
};
