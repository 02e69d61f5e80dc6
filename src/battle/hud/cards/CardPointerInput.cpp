#include "battle/hud/cards/CardPointerInput.h"

#include "app/audio/IAudioService.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "battle/flow/BattleEventBus.h"
#include "config/SoundNames.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Input.h"
#include "ui/cards/CommonCard.h"

#include <algorithm>
#include <cmath>

REFLECT(CardPointerInput, Component) {}

/// Over all that lies around it, whatever holds it.
static void SetRaised(const CommonCard& view, bool isRaised) {
    auto* canvas = CommonExtensions::GetOrAddComponent<Canvas>(&view);
    canvas->SetSortingOrder(1);
    canvas->SetSortsItself(isRaised);
}

void CardPointerInput::OnFirstFrame() {
    cardLayer = GetComponent<CardLayerController>();
}

void CardPointerInput::OnFrame() {
    // The server may have taken the card away from under the finger, or time is up.
    if (cardToReturn && !cardToReturn->IsBeingDismissed()) cardToReturn = nullptr;
    if (focused && !CanKeepFocus()) LoseFocus();
    // A replay stands still, or something opens over the battle.
    if (Clock::Scale() == 0 || EventSystem::IsPaused()) return LoseFocus();
    for (const Input::Touch& touch : Input::GetTouches()) {
        if (fingerId != -1 && touch.finger != fingerId) continue;
        switch (touch.phase) {
        case Input::Touch::Phase::Began:
            fingerId = touch.finger;
            OnPointerDown(touch.position);
            break;
        case Input::Touch::Phase::Moved:
            OnPointerDrag(touch.position);
            break;
        case Input::Touch::Phase::Resting:
            if (draggedView) Follow(touch.position); // also when the window changes its size
            break;
        case Input::Touch::Phase::Ended:
            fingerId = -1;
            OnPointerUp(touch.position);
            break;
        }
        return;
    }
    fingerId = -1;
    LoseFocus(); // the finger is gone, whoever took it
}

void CardPointerInput::Focus(const CardState& card, Vec2 pixel) {
    if (focused == card) return;
    EndDrag();
    focusStart = pixel;
    if (focused) { // The finger slides over the hand. A card that is pressed is heard by itself.
        BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, focused->cardInfo->vexoId);
        Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::NormalClick);
    }
    focused = card;
    ShowFocusedCard();
}

void CardPointerInput::ShowFocusedCard() const {
    constexpr float heightAboveHand = 360; // It stands on the hand, so that the finger hides nothing.
    const CommonCard& view = *focused->cardView;
    const float canvasScale = Canvas::Of(view.GetObject())->GetTransform()->GetScale().y;
    const CardMotionParams motion = {
        .cardInfo = focused->cardInfo,
        .initPosition = view.GetRootTransform()->GetPosition(),
        .targetPosition = view.GetTransform()->GetPosition() + Vec2{0, heightAboveHand * canvasScale},
        .initScale = view.GetRectTransform()->GetSize().y / GameConstants::CardBigHeight};
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(motion));
    if (cardLayer->IsPlayable(*focused) && !cardLayer->IsDismissing())
        BattleEventBus::Dispatch(BattleEventId::OnInputingGainFocusCard, focused->cardInfo->vexoId);
}

void CardPointerInput::LoseFocus() {
    cardToReturn = nullptr;
    if (!focused) return;
    EndDrag();
    const CardState card = std::exchange(focused, nullptr);
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardDismissMotion()));
    BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, card->cardInfo->vexoId);
}

bool CardPointerInput::CanKeepFocus() const {
    const bool isDragForbidden = draggedView && !CanDrag();
    return focused->IsInHand() && focused->cardView && !isDragForbidden;
}

bool CardPointerInput::CanDrag() const {
    return cardLayer->IsPlayable(*focused) || cardLayer->IsDismissing();
}

bool CardPointerInput::IsPulledOut(Vec2 pixel) const {
    // What is thrown away goes to the middle of the screen, from wherever it lies.
    const float minSlope = cardLayer->IsDismissing() ? 0.25f : 0.4f;
    const float minRise = minSlope / 20 * Stage::GetSize().y; // no hand is quite steady
    const Vec2 way = pixel - focusStart;
    const bool isUpwards = way.y > minSlope * std::abs(way.x) + minRise;
    return CanDrag() && (isUpwards || IsOverField(pixel));
}

/// All above the hand. Who slips off a card beside it, or leaves the window, plays nothing.
bool CardPointerInput::IsOverField(Vec2 pixel) const {
    const Vec2 size = Stage::GetSize();
    const bool isInWindow = Rect{0, 0, size.x, size.y}.Contains(pixel);
    const CommonCard& view = *focused->cardView;
    const float fingerY = Canvas::Of(view.GetObject())->ScreenToWorld(pixel).y;
    const float handTop = view.GetRectTransform()->GetWorldRect().Max().y;
    return isInWindow && fingerY > handTop;
}

void CardPointerInput::BeginDrag(Vec2 pixel) {
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardHideMotion()));
    draggedView = focused->cardView;
    const Affine toScreen = Canvas::Of(draggedView->GetObject())->GetWorldToScreen();
    dragOffset = toScreen * draggedView->GetRootTransform()->GetPosition() - pixel;
    draggedView->BeginDrag(pixel.x, pixel.y);
    SetRaised(*draggedView, true);
    Follow(pixel);
}

/// It moves as the finger does, and meanwhile comes under it.
void CardPointerInput::Follow(Vec2 pixel) {
    constexpr float sharePerSecond = 15;
    dragOffset = dragOffset * std::max(1 - sharePerSecond * Clock::UnscaledDelta(), 0.f);
    draggedView->DragTo(pixel.x + dragOffset.x, pixel.y + dragOffset.y);
}

void CardPointerInput::EndDrag() {
    const Ref<CommonCard> view = std::exchange(draggedView, nullptr);
    if (!view) return;
    SetRaised(*view, false);
    // Whoever took it away from under the finger moves it now.
    if (focused && focused->cardView == view) view->CancelDrag(false);
}

void CardPointerInput::OnPointerDown(Vec2 pixel) {
    const CardState card = cardLayer->FindCardAt(pixel);
    if (card && card->IsInHand()) return Focus(card, pixel);
    LoseFocus();
    if (card && card->IsBeingDismissed()) cardToReturn = card;
}

void CardPointerInput::OnPointerDrag(Vec2 pixel) {
    const CardState card = cardLayer->FindCardAt(pixel);
    if (cardToReturn) {
        if (card != cardToReturn) DragBackToHand(pixel);
        return;
    }
    const bool isOverHand = card && card->IsInHand();
    const bool isPulledOut = focused && IsPulledOut(pixel);
    if (isOverHand && card == focused) {
        if (!draggedView) return;
        EndDrag(); // it came back
        ShowFocusedCard();
    } else if (isOverHand && !isPulledOut) {
        Focus(card, pixel);
    } else if (draggedView) {
        Follow(pixel);
    } else if (isPulledOut) {
        BeginDrag(pixel);
    }
}

void CardPointerInput::DragBackToHand(Vec2 pixel) {
    focused = cardToReturn;
    cardToReturn = nullptr;
    focusStart = pixel;
    cardLayer->ReturnToHand(*focused);
    BeginDrag(pixel);
}

void CardPointerInput::OnPointerUp(Vec2 pixel) {
    const CardState card = focused;
    const bool isPlayed = card && IsOverField(pixel);
    LoseFocus();
    if (!card) {
        const CardState under = cardLayer->FindCardAt(pixel);
        if (under && under->IsBeingDismissed()) cardLayer->ReturnToHand(*under);
    } else if (isPlayed && cardLayer->IsDismissing()) {
        cardLayer->MoveToDismissing(*card);
    } else if (isPlayed) {
        cardLayer->RequestPick(*card);
    }
}
