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

/// Knows where on screen each card of the battle is, and moves it as the server says: one after another, so
/// that several dealt at once fly in one by one. What the player does with the cards goes out over the
/// BattleEventBus; the answers come back here.
class CardLayerController : public Component {
public:
    /// The places of a card. All but the last two are holders, which lie below CardHolders or where the scene
    /// has them.
    enum class CardStateType {
        HandFirst, ///< of the first team
        HandSecond,
        Dissmissing, ///< chosen to be thrown away
        Picking,     ///< picked for the round
        PreCasting,
        Casting,
        Pile, ///< off the screen
        Unknown
    };

    /// Makes the places for this battle: one hand for a player, two for who watches.
    void Init(const BattleConfig& config, const RustBattleState& battle);
    /// Puts all cards away and forgets them.
    void Clear();

    /// Cards still move: nobody goes on before they lie.
    bool IsBusy() const { return !pendingActions.empty() || delay > 0; }
    /// The server hasn't answered what the player did with a card of his hand.
    bool IsSubmiting() const;

    // What the server says. Cards go by their unique ids.
    void OnDrawCard(const std::string& card);
    void OnPickCard(const std::string& card);
    void OnDropCard(const std::string& card);
    void OnDisableCard(const std::string& card, bool isDisabled);

    // A round
    /// Begins one with these hands: all other cards are put away, and nothing is waited for any more.
    void NewRound(const std::vector<CardDisableInfo>& handCards);
    /// Asks the player to throw cards away when there are too many in this hand.
    void CheckMaxCardsInHandByTeam(int team);
    /// How long he can still do so.
    void SetDismissTime(int seconds);
    /// Time is up: what was to be thrown away returns.
    void EndDismissing();
    /// The cards that are played, also those that nobody saw being picked.
    void CollectFinalCards(const TurnList& turns);

    /// The only cards that the player can pick now.
    void SetPlayableUniqueCardIds(std::vector<std::string> cards) {
        playableUniqueCardIds = std::move(cards);
    }
    /// Those that this fighter has picked, and the server has taken.
    std::vector<std::string> CollectCardToUndoByVexoId(const std::string& fighterId) const;

    // For the CardPointerInput
    struct HandCardState {
        std::string cardUniqueId;
        std::shared_ptr<BattleCardInfo> cardInfo;
        CardStateType stateType = CardStateType::Unknown;
        Ref<CommonCard> cardView;
        bool isSubmiting = false;         ///< The server hasn't answered what the player did with it.
        bool isDisabled = false;          ///< The server lets nobody play it.
        std::optional<Vec2> lastPosition; ///< Where it was seen last, in the world.

        bool IsInHand() const {
            return stateType == CardStateType::HandFirst || stateType == CardStateType::HandSecond;
        }
        /// The player has chosen it to be thrown away, and may still think better of it.
        bool IsBeingDismissed() const { return stateType == CardStateType::Dissmissing; }
    };
    using CardState = std::shared_ptr<HandCardState>;

    /// The card whose place is under a point of the screen, the one in front. None where something else
    /// covers it.
    CardState FindCardAt(Vec2 pixel) const;
    bool IsPlayable(const HandCardState& card) const;
    /// Tells the player why not, where he can't.
    void RequestPick(HandCardState& card);
    /// Between a hand and the popup of those that go.
    void MoveToDismissing(HandCardState& card);
    void ReturnToHand(HandCardState& card) { MoveCardToState(card, GetHandOf(card)); }
    bool IsDismissing() const { return requireDismissCards > 0; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    struct Move {
        CardState card;
        CardStateType target;
    };

    static CardStateType GetHandOf(const HandCardState& card);
    HandCardState& GetOrCreateCardState(const std::string& card);
    void QueueCardMove(const std::string& card, CardStateType target);
    /// Whether there is something to be seen of it, so that the next one waits.
    bool MoveCardToState(HandCardState& card, CardStateType target);
    /// Makes the card's view, if it has none, look as its place wants it.
    void PrepareView(HandCardState& card);
    void RemoveView(CommonCard& view);
    void MoveTurnCards(const TurnList& turns, CardStateType target);

    void OnPickAnswered(const PickCardResponse& answer);
    static void ShowRefusal(const std::string& reason);
    void OnDismissSubmitted(const std::vector<std::string>& cards);

    SceneObject* CreateHolder(CardStateType type, const std::string& layout);

    OrderedMap<std::string, CardState> allClientCardStates;
    Ref<ICardHolder> picking;
    Ref<ICardHolder> preCasting;
    Ref<CastingCardHolder> casting;
    Ref<SceneObject> hands;           ///< where Init makes the others
    Ref<DismissCardPopup> dismissing; ///< for players only
    /// By CardStateType; some are none.
    std::array<Ref<ICardHolder>, 6> cardHolders;
    std::deque<Move> pendingActions;
    float delay = 0; ///< seconds until the next move
    std::vector<std::string> playableUniqueCardIds;
    int requireDismissCards = 0;
    bool isWatching = false;
    int faceUpFlag = -1; ///< Whose picked cards can be seen: a team's, or with -1 all.
};
