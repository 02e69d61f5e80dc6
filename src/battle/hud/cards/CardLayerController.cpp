/*
 * Keeps one state per card and moves the card's view between the hands, the dismissal popup, the
 * picks and the casting area. Updates from the server are queued by QueueCardMove and carried out
 * by OnFrame one at a time, while casting, clean-up and the player's actions call MoveCardToState
 * directly. That method takes a view from CardFactory when a card enters a visible place and gives
 * it back when the card leaves the screen. Init must follow OnCreated, which would otherwise
 * overwrite the holders that Init adds.
 */
#include "battle/hud/cards/CardLayerController.h"

#include "app/audio/IAudioService.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleConfig.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/CardFactory.h"
#include "battle/hud/cards/CardPickingController.h"
#include "battle/hud/cards/DismissCardPopup.h"
#include "battle/hud/cards/HandController.h"
#include "battle/net/RustBattleState.h"
#include "config/SoundNames.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "localization/LocText.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

using Place = CardLayerController::CardStateType;

REFLECT(CardLayerController, Component) {
    FIELDS(picking, preCasting, casting, hands);
}

namespace {

/// The height of cards in each place.
constexpr float cardHeights[] = {180, 180, 104, 120, 180, 180};

// In seconds. It applies to queued moves only, so that cards drawn together appear one after
// another.
constexpr float pauseBetweenMoves = 0.1f;

/// Animates the card's size from `scaleBefore` to its current scale.
void GrowFrom(Vec2 scaleBefore, RectTransform& picture) {
    constexpr float seconds = 0.2f;
    const Vec2 scale = picture.GetLocalScale();
    picture.SetLocalScale(scaleBefore);
    Tween::ScaleTo(&picture, scale, seconds);
}

} // namespace

void CardLayerController::OnCreated() {
    using namespace BattleEventId;
    // In the order of CardStateType. Init adds the hands and the popup for dismissals.
    cardHolders = {nullptr, nullptr, nullptr, picking, preCasting, casting.Get()};
    BattleEventBus::AddListener(OnTryPickCardResponse, this, &CardLayerController::OnPickAnswered);
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, &CardLayerController::OnDismissSubmitted);
    BattleEventBus::AddListener(OnStartCastingCards, this,
                                [this](const TurnList& turns) { MoveTurnCards(turns, Place::Casting); });
    BattleEventBus::AddListener(OnEndCastingCards, this,
                                [this](const TurnList& turns) { MoveTurnCards(turns, Place::Pile); });
    // When the phase changes, cards that were chosen for dismissal but not submitted go back to
    // the hand.
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, &CardLayerController::EndDismissing);
}

void CardLayerController::Init(const BattleConfig& config, const RustBattleState& battle) {
    std::map<std::string, std::string> customGenes;
    for (int i = 0; i < battle.TotalFighters(); ++i) {
        const FighterInfo fighter = *battle.GetFighterIndex(i);
        if (!fighter.customGenes.empty()) customGenes[fighter.id] = fighter.customGenes;
    }
    isWatching = config.IsWatching();
    const int ownTeam = config.mainViewTeam;
    casting->leftTeam = ownTeam;
    const auto createHand = [&](int team, const char* layout) {
        // The place depends on the team's number, not on whose view it is, and must agree with
        // GetHandOf.
        const Place place = team == 0 ? Place::HandFirst : Place::HandSecond;
        if (SceneObject* hand = CreateHolder(place, layout))
            Inside<HandController>(*hand).Setup(team, team == ownTeam, customGenes);
    };
    const bool showsBothHands = config.isObserver || (config.isReplay && !config.isPvE);
    if (showsBothHands) {
        createHand(ownTeam, "Battle/HandController/HandController_DualFirst");
        // Teams are numbered 0 and 1, so this is the other one.
        createHand(1 - ownTeam, "Battle/HandController/HandController_DualSecond");
    } else {
        faceUpFlag = ownTeam; // opponents' picks are face down
        // the popup is created before the hand, so that it's drawn behind the hand
        if (SceneObject* popup = CreateHolder(Place::Dissmissing, "Battle/HandController/DismissCardPopup"))
            dismissing = popup->GetComponent<DismissCardPopup>();
        createHand(ownTeam, "Battle/HandController/HandController");
    }
    // Only this kind of holder needs the team and the genes; any other is used as it is.
    if (auto* picks = dynamic_cast<CardPickingController*>(picking.Get())) picks->Setup(ownTeam, customGenes);
}

void CardLayerController::Clear() {
    // An empty hand sends every card to the pile, which returns the views to the factory. This
    // must happen before the states that refer to them are dropped.
    NewRound({});
    allClientCardStates.Clear();
}

SceneObject* CardLayerController::CreateHolder(Place type, const std::string& layout) {
    SceneObject* holder = UIHelper::New(layout, hands);
    // If the layout can't be created, the slot stays null, and MoveCardToState treats the place as
    // one that isn't on screen.
    if (holder) cardHolders[static_cast<std::size_t>(type)] = holder->GetComponent<ICardHolder>();
    return holder;
}

// Moving cards

Place CardLayerController::GetHandOf(const HandCardState& card) {
    // Cards without data count as the first hand's, but MoveCardToState never shows them.
    return card.cardInfo && card.cardInfo->team != 0 ? Place::HandSecond : Place::HandFirst;
}

CardLayerController::HandCardState& CardLayerController::GetOrCreateCardState(const std::string& card) {
    CardPtr& state = allClientCardStates[card];
    if (!state) state = std::make_shared<HandCardState>(HandCardState{card, BattleCards::Find(card)});
    return *state;
}

bool CardLayerController::MoveCardToState(HandCardState& card, Place target) {
    // Makes repeated updates harmless: a card that is already there isn't animated again.
    if (card.stateType == target) return false;
    // The new place is stored before the view is prepared, because PrepareView reads the height
    // and the face-down rule from it.
    const Place before = std::exchange(card.stateType, target);
    std::optional<Vec2> lastScale; // empty if the card wasn't on screen
    if (card.cardView) {
        RectTransform* picture = card.cardView->GetRootTransform();
        Tween::StopAll(picture);
        // The position is taken wherever the animation was stopped, so the next one continues from
        // there. It outlives the view: a card that returns to the screen starts where it was last
        // recorded.
        card.lastPosition = picture->GetPosition();
        lastScale = picture->GetLocalScale();
    }
    // Null for places that aren't on screen.
    const auto index = static_cast<std::size_t>(target);
    ICardHolder* holder = index < cardHolders.size() ? cardHolders[index].Get() : nullptr;
    if (!holder || !card.cardInfo) {
        // The view goes back to the factory after its exit animation, so the card must forget it
        // at once.
        if (card.cardView) RemoveView(*card.cardView);
        card.cardView = nullptr;
        return false; // the next move needn't wait
    }

    PrepareView(card);
    const Vec2* start = card.lastPosition ? &*card.lastPosition : nullptr;
    holder->AddCard(*card.cardInfo, *card.cardView, start);
    // Comes last, because GrowFrom takes the card's scale at this moment as its goal. A card that
    // wasn't on screen has no earlier size to grow from.
    if (lastScale) GrowFrom(*lastScale, *card.cardView->GetRootTransform());
    // Choosing a card for dismissal and taking it back are silent.
    if (before != Place::Dissmissing && target != Place::Dissmissing)
        Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::CardFlip);
    return target != Place::Dissmissing;
}

void CardLayerController::PrepareView(HandCardState& card) {
    if (!card.cardView) card.cardView = CardFactory::Instance()->NewBaseCard(*GetObject());
    // A flag of -1 shows all picks. With a flag of 0, a card of team 1 is face down among the
    // picks, and turns face up when it moves on to another place, since this runs again for each
    // visible move.
    const bool isFaceDown =
        card.stateType == Place::Picking && faceUpFlag != -1 && card.cardInfo->team != faceUpFlag;
    card.cardView->SetSkinSize(CardSkinSize::Small, true);
    // The index is valid because MoveCardToState gets here only for places that have a holder.
    card.cardView->ResizeByHeight(cardHeights[static_cast<std::size_t>(card.stateType)]);
    // Without data, the card shows no face.
    card.cardView->SetInfo(isFaceDown ? nullptr : card.cardInfo);
    card.cardView->SyncDisableState(card.isDisabled);
}

/// Lets a visible card drop out of sight before it is returned to the factory.
void CardLayerController::RemoveView(CommonCard& view) {
    // The reference is checked again, because the view may be destroyed before the animation ends.
    const auto restock = [view = Ref(&view)] {
        if (view) CardFactory::Instance()->RestockObject(*view);
    };
    // Nobody would see a hidden card drop, so it is returned at once.
    if (!view.GetObject()->IsActiveInTree()) return restock();
    constexpr float seconds = 0.25f;
    view.StopMoving();
    // Outside its holder, the card is no longer arranged with the others while it falls.
    view.GetObject()->SetParent(GetObject());
    RectTransform* picture = view.GetRootTransform();
    Tween::MoveBy(picture, {0, -133}, seconds).Ease(Ease::InQuad);
    // Both animations take equally long, so the card is returned when the drop is complete as
    // well.
    Tween::ScaleTo(picture, {}, seconds).Ease(Ease::InQuad).Then(this, restock);
}

void CardLayerController::QueueCardMove(const std::string& card, Place target) {
    GetOrCreateCardState(card); // adds unknown cards to the list
    const CardPtr state = allClientCardStates.At(card);
    const auto pendingMove = std::ranges::find(pendingActions, state, &Move::card);
    // A card that hasn't been shown yet makes all its moves. Others go straight to their last place.
    if (state->stateType != Place::Unknown && pendingMove != pendingActions.end()) {
        // The move keeps its turn in the queue. If a card from the hand waits to go to the picks
        // and is then dropped, it goes straight to the pile.
        pendingMove->target = target;
    } else {
        pendingActions.push_back({.card = state, .target = target});
    }
}

void CardLayerController::OnFrame() {
    if (delay > 0) {
        delay -= Clock::Delta();
    } else if (!pendingActions.empty()) {
        const Move next = pendingActions.front();
        pendingActions.pop_front();
        // Moves that show nothing cause no pause, so the next one follows in the next frame.
        const bool isVisible = MoveCardToState(*next.card, next.target);
        if (isVisible) delay = pauseBetweenMoves;
    }
}

void CardLayerController::MoveTurnCards(const TurnList& turns, Place target) {
    for (const auto& turn : turns) {
        // Turns that don't come from a card have nothing to move.
        if (turn->cardTrackingInfo)
            MoveCardToState(GetOrCreateCardState(turn->cardTrackingInfo->uniqueId), target);
    }
}

// Updates from the server

void CardLayerController::OnDrawCard(const std::string& card) {
    // A new card enters the hand enabled. As in the two methods below, the server's update ends
    // the submission, so IsSubmiting no longer counts this card.
    HandCardState& state = GetOrCreateCardState(card);
    state.isSubmiting = false;
    state.isDisabled = false;
    QueueCardMove(card, GetHandOf(state));
}
void CardLayerController::OnPickCard(const std::string& card) {
    GetOrCreateCardState(card).isSubmiting = false;
    QueueCardMove(card, Place::Picking);
}
void CardLayerController::OnDropCard(const std::string& card) {
    GetOrCreateCardState(card).isSubmiting = false;
    QueueCardMove(card, Place::Pile);
}
void CardLayerController::OnDisableCard(const std::string& card, bool isDisabled) {
    HandCardState& state = GetOrCreateCardState(card);
    state.isDisabled = isDisabled;
    // A card without a view gets the stored value from PrepareView when it is shown.
    if (state.cardView) state.cardView->SyncDisableState(isDisabled);
}

void CardLayerController::CollectFinalCards(const TurnList& turns) {
    for (const auto& turn : turns) {
        // Cards that are already among the picks stay put, because MoveCardToState ignores a move
        // to the same place.
        if (turn->cardTrackingInfo) OnPickCard(turn->cardTrackingInfo->uniqueId);
    }
}

void CardLayerController::NewRound(const std::vector<CardDisableInfo>& handCards) {
    // Moves left from the previous round would otherwise play after the new hand is dealt.
    pendingActions.clear();
    requireDismissCards = 0;
    for (const auto& [id, card] : allClientCardStates) {
        card->isSubmiting = false;
        const bool isInHand = std::ranges::count(handCards, id, &CardDisableInfo::cardUniqueId) > 0;
        // These cards leave immediately, while the cards of the new hand are queued below and
        // arrive one by one.
        if (!isInHand) MoveCardToState(*card, Place::Pile);
    }
    for (const CardDisableInfo& card : handCards) {
        // Drawing must come before disabling, because OnDrawCard enables the card.
        OnDrawCard(card.cardUniqueId);
        OnDisableCard(card.cardUniqueId, card.isDisable);
    }
}

/// Cards of fallen fighters are hidden, so the player can't choose them. They are dismissed automatically,
/// before any others.
void CardLayerController::CheckMaxCardsInHandByTeam(int team) {
    int count = 0;
    std::vector<std::string> cardsOfFallen;
    for (const auto& [id, card] : allClientCardStates) {
        // Cards whose move to the hand is still queued aren't counted, so this gives the full
        // number only after the queue has been worked off.
        if (!card->cardInfo || !card->cardView || card->cardInfo->team != team || !card->IsInHand()) continue;
        ++count;
        if (!card->cardView->GetObject()->IsActiveInTree()) cardsOfFallen.push_back(id);
    }
    // With 3 cards too many and 1 hidden card, the hidden one is dismissed here and the player has
    // to choose 2. With 3 hidden cards and a surplus of 1, only the first hidden one goes.
    const int surplus = std::max(count - GameConstants::HandCardMax, 0);
    cardsOfFallen.resize(std::min(cardsOfFallen.size(), static_cast<std::size_t>(surplus)));
    if (!cardsOfFallen.empty()) BattleEventBus::Dispatch(BattleEventId::OnSubmitDissmissCards, cardsOfFallen);
    // Assigned after the dispatch, because OnDismissSubmitted listens to that event and resets the
    // number to 0.
    requireDismissCards = surplus - static_cast<int>(cardsOfFallen.size());
    if (requireDismissCards > 0)
        BattleEventBus::Dispatch(BattleEventId::OnBeginDissmissCards, requireDismissCards);
}

// The player's actions

bool CardLayerController::IsSubmiting() const {
    return std::ranges::any_of(allClientCardStates, [](const auto& entry) {
        const HandCardState& card = *entry.second;
        // A submitted card in the hand waits for the answer to a pick, and one in the pile for a
        // confirmed dismissal. An accepted card among the picks isn't counted, so the player can
        // pick the next one before the server's update arrives.
        return card.isSubmiting && (card.IsInHand() || card.stateType == Place::Pile);
    });
}

std::vector<std::string> CardLayerController::CollectCardToUndoByVexoId(const std::string& fighterId) const {
    std::vector<std::string> cards;
    for (const auto& [id, card] : allClientCardStates) {
        const bool isOfFighter = card->cardInfo && card->cardInfo->vexoId == fighterId;
        // A pick that the server hasn't confirmed yet can't be undone, so it is left out.
        const bool isPicked = card->stateType == Place::Picking && !card->isSubmiting;
        if (isOfFighter && isPicked) cards.push_back(id);
    }
    return cards;
}

bool CardLayerController::IsPlayable(const HandCardState& card) const {
    return std::ranges::count(playableUniqueCardIds, card.cardUniqueId) > 0;
}

CardLayerController::CardPtr CardLayerController::FindCardAt(Vec2 pixel) const {
    if (!CanvasGroup::AllowsPointer(GetObject())) return nullptr;
    const std::vector<SceneObject*> hits = EventSystem::HitAll(pixel);
    // If the first object hit isn't part of this layer, something else lies over the cards. If
    // nothing was hit, the search goes on, because it relies on the cards' rectangles.
    const bool isCovered = !hits.empty() && !hits.front()->IsBelow(GetObject());
    if (isCovered) return nullptr;
    const Vec2 point = Canvas::Of(GetObject())->ScreenToWorld(pixel);
    // Overlapping cards are siblings, and a later sibling is in front.
    const auto getDepth = [](const CardPtr& one) { return one->cardView->GetObject()->GetSiblingIndex(); };
    CardPtr topCard;
    for (const auto& [id, card] : allClientCardStates) {
        // Skips cards without a view and those in hidden hands.
        if (!card->cardView || !card->cardView->GetObject()->IsActiveInTree()) continue;
        if (!card->cardView->GetRectTransform()->Contains(point)) continue;
        if (!topCard || getDepth(card) >= getDepth(topCard)) topCard = card;
    }
    return topCard;
}

void CardLayerController::RequestPick(HandCardState& card) {
    // Spectators get no message, since they have nothing to play.
    if (isWatching) return;
    if (IsSubmiting()) return ShowRefusal(LocText::Get("locid.battle.refused.busy"));
    if (card.isDisabled) return ShowRefusal(LocText::Get("locid.battle.refused.action"));
    if (!IsPlayable(card)) return ShowRefusal(LocText::Get("locid.battle.refused.wait"));
    // Set before the dispatch, because OnPickAnswered ignores answers for cards that aren't
    // waiting for one, even if the answer comes during the call.
    card.isSubmiting = true;
    BattleEventBus::Dispatch(BattleEventId::OnTryPickCard, card.cardUniqueId);
}

void CardLayerController::OnPickAnswered(const PickCardResponse& answer) {
    HandCardState& card = GetOrCreateCardState(answer.uniqueCardId);
    // The card no longer waits if a server update or a new round has settled it in the meantime.
    if (!card.isSubmiting) return;
    if (answer.errorMsg) {
        card.isSubmiting = false;
        ShowRefusal(*answer.errorMsg);
    } else {
        // The card moves without waiting in the queue, but stays marked as submitted until
        // OnPickCard confirms it.
        MoveCardToState(card, Place::Picking);
    }
}

void CardLayerController::ShowRefusal(const std::string& reason) {
    ToastHelper::Show(reason);
    Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::ForbiddenClick);
}

void CardLayerController::MoveToDismissing(HandCardState& card) {
    const auto chosenCount = std::ranges::count_if(allClientCardStates, [](const auto& entry) {
        return entry.second->IsBeingDismissed() && entry.second->cardView;
    });
    // If 2 cards must go, a third choice is ignored until one of the chosen cards is taken back.
    // Outside a dismissal the number is 0, so no card moves.
    if (chosenCount < requireDismissCards) MoveCardToState(card, Place::Dissmissing);
}

void CardLayerController::OnDismissSubmitted(const std::vector<std::string>& cards) {
    for (const std::string& id : cards) {
        HandCardState& card = GetOrCreateCardState(id);
        // Cards that have left the hand in the meantime, for example to be cast, stay where they
        // are.
        if (!card.IsBeingDismissed() && !card.IsInHand()) continue;
        MoveCardToState(card, Place::Pile);
        card.isSubmiting = true; // until the server confirms it, see OnDropCard
    }
    requireDismissCards = 0;
}

void CardLayerController::SetDismissTime(int seconds) {
    if (IsDismissing()) dismissing->SetRemainTime(seconds);
}

void CardLayerController::EndDismissing() {
    // There is no popup when both hands are shown.
    if (dismissing) dismissing->Abort();
    requireDismissCards = 0;
    for (const auto& [id, card] : allClientCardStates) {
        // Submitted cards are already in the pile, so only choices that weren't submitted return.
        if (card->IsBeingDismissed()) ReturnToHand(*card);
    }
}
