#pragma once

#include "battle/hud/cards/CardMotion.h"
#include "battle/hud/cards/ICardHolder.h"
#include "battle/net/BattleCards.h"
#include "battle/net/TurnResult.h"
#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"

#include <array>
#include <deque>
#include <string>
#include <vector>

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
    void NewRound(const std::vector<CardDisableInfo>& hands);
    /// Asks the player to throw cards away when there are too many in this hand.
    void CheckMaxCardsInHandByTeam(int team);
    /// The cards that are played, also those that nobody saw being picked.
    void CollectFinalCards(const TurnList& turns);

    /// The only cards that the player can pick now.
    void SetPlayableUniqueCardIds(std::vector<std::string> cards) {
        playableUniqueCardIds = std::move(cards);
    }
    /// Those that this fighter has picked, and the server has taken.
    std::vector<std::string> CollectCardToUndoByVexoId(const std::string& fighterId) const;

    // The HUD's set-up
    /// Makes the holder from its template, in the place of the one before. None when there is no such
    /// template.
    SceneObject* SetCardHolderToLayer(CardStateType type, const std::string& templateName);
    /// Whose picked cards can be seen: a team's, or with -1 all.
    void SetPendingCardFaceUpFlag(int team) { faceUpFlag = team; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    struct HandCardState;
    struct Move {
        std::string card;
        CardStateType target;
    };

    OrderedMap<std::string, std::shared_ptr<HandCardState>> allClientCardStates;
    std::array<Ref<ICardHolder>, 6> cardHolders;
    std::deque<Move> pendingActions;
    float delay = 0; ///< seconds until the next move
    std::vector<std::string> playableUniqueCardIds;
    int requireDismissCards = 0;
    int faceUpFlag = -1;
};
