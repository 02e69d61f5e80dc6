#pragma once

#include "battle/hud/cards/CardMotion.h"
#include "battle/hud/cards/PendingCardHolder.h"
#include "battle/net/BattleCards.h"
#include "battle/net/TurnResult.h"
#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"

#include <array>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class DismissCardPopup;
class RustBattleState;
struct BattleConfig;
struct PickCardResponse;

/// Knows where each card of the battle is on screen, and moves it as the server says. Cards move one after
/// another, so several new ones fly in one by one. What the player does with cards is sent over the
/// BattleEventBus, and the responses arrive here.
class CardLayerController : public Component {
public:
    /// Where a card can be. All places except Pile and Unknown have a holder.
    enum class CardStateType {
        HandFirst, ///< the first team's hand
        HandSecond,
        Dissmissing, ///< chosen for dismissal, but not submitted yet
        Picking,     ///< picked for the round
        PreCasting,
        Casting,
        Pile, ///< discarded and no longer on screen
        Unknown
    };

    /// Creates the holders for this battle. Only observers and PvP replays see both hands.
    void Init(const BattleConfig& config, const RustBattleState& battle);
    /// Removes all cards.
    void Clear();

    /// Whether cards are still moving. The battle waits for them.
    bool IsBusy() const { return !pendingActions.empty() || delay > 0; }
    /// Whether the server still has to confirm something that the player did with a card.
    bool IsSubmiting() const;

    // Updates from the server. `card` is a card's unique id.
    void OnDrawCard(const std::string& card);
    void OnPickCard(const std::string& card);
    void OnDropCard(const std::string& card);
    void OnDisableCard(const std::string& card, bool isDisabled);

    // Rounds
    /// Starts a round with these cards in the hands. Removes all others, and ignores pending responses.
    void NewRound(const std::vector<CardDisableInfo>& handCards);
    /// If this hand has too many cards, asks the player to dismiss some.
    void CheckMaxCardsInHandByTeam(int team);
    /// Shows how many seconds are left for dismissing cards.
    void SetDismissTime(int seconds);
    /// Time is up: cards that were chosen but not submitted return to the hand.
    void EndDismissing();
    /// Shows all cards that are played in these turns as picked, even if the client missed some of the picks.
    void CollectFinalCards(const TurnList& turns);

    /// Sets which cards the player can pick now. All others can't be picked.
    void SetPlayableUniqueCardIds(std::vector<std::string> cards) {
        playableUniqueCardIds = std::move(cards);
    }
    /// Returns the cards that this fighter has picked, if the server has confirmed them.
    std::vector<std::string> CollectCardToUndoByVexoId(const std::string& fighterId) const;

    // For CardPointerInput
    struct HandCardState {
        std::string cardUniqueId;
        std::shared_ptr<BattleCardInfo> cardInfo;
        CardStateType stateType = CardStateType::Unknown;
        Ref<CommonCard> cardView;
        bool isSubmiting = false;         ///< whether an action of the player awaits the server's response
        bool isDisabled = false;          ///< whether the server currently forbids playing the card
        std::optional<Vec2> lastPosition; ///< where the card was last seen, in world coordinates

        bool IsInHand() const {
            return stateType == CardStateType::HandFirst || stateType == CardStateType::HandSecond;
        }
        /// Whether the player has chosen the card for dismissal, but not submitted that yet.
        bool IsBeingDismissed() const { return stateType == CardStateType::Dissmissing; }
    };
    using CardPtr = std::shared_ptr<HandCardState>;

    /// Returns the frontmost card whose place is at this screen position, or null if there is none or
    /// something else covers it.
    CardPtr FindCardAt(Vec2 pixel) const;
    bool IsPlayable(const HandCardState& card) const;
    /// Asks the server to pick the card, or tells the player why it can't be picked.
    void RequestPick(HandCardState& card);
    /// Moves the card from the hand to those chosen for dismissal, unless enough have been chosen.
    void MoveToDismissing(HandCardState& card);
    void ReturnToHand(HandCardState& card) { MoveCardToState(card, GetHandOf(card)); }
    bool IsDismissing() const { return requireDismissCards > 0; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    struct Move {
        CardPtr card;
        CardStateType target;
    };

    static CardStateType GetHandOf(const HandCardState& card);
    HandCardState& GetOrCreateCardState(const std::string& card);
    void QueueCardMove(const std::string& card, CardStateType target);
    /// Returns whether the movement is visible, so that the next card has to wait.
    bool MoveCardToState(HandCardState& card, CardStateType target);
    /// Creates the card's view if necessary, and adapts it to the card's current place.
    void PrepareView(HandCardState& card);
    void RemoveView(CommonCard& view);
    void MoveTurnCards(const TurnList& turns, CardStateType target);

    void OnPickAnswered(const PickCardResponse& answer);
    static void ShowRefusal(const std::string& reason);
    void OnDismissSubmitted(const std::vector<std::string>& cards);

    SceneObject* CreateHolder(CardStateType type, const std::string& layout);

    OrderedMap<std::string, CardPtr> allClientCardStates;
    Ref<ICardHolder> picking;
    Ref<ICardHolder> preCasting;
    Ref<CastingCardHolder> casting;
    Ref<SceneObject> hands;           ///< the parent of the holders that Init creates
    Ref<DismissCardPopup> dismissing; ///< null for observers and PvP replays
    /// By CardStateType; null if a place has no holder.
    std::array<Ref<ICardHolder>, 6> cardHolders;
    std::deque<Move> pendingActions;
    float delay = 0; ///< seconds until the next move
    std::vector<std::string> playableUniqueCardIds;
    int requireDismissCards = 0;
    bool isWatching = false;
    int faceUpFlag = -1; ///< the team whose picked cards are face up; -1 for both
};
