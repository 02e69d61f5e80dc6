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

/// Draws the card in front of everything around it, whatever holder it is in.
static void SetRaised(const CommonCard& view, bool isRaised) {
    auto* canvas = CommonExtensions::GetOrAddComponent<Canvas>(&view);
    canvas->SetSortingOrder(1);
    canvas->SetSortsItself(isRaised);
}

/// Shows, dismisses or hides the enlarged copy of the focused card.
static void MoveEnlargedCard(const CardMotion& motion) {
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, motion);
}

void CardPointerInput::OnFirstFrame() {
    cardLayer = GetComponent<CardLayerController>();
}

void CardPointerInput::OnFrame() {
    // The server may have removed the focused card, or the time for picking may be over.
    if (cardToReturn && !cardToReturn->IsBeingDismissed()) cardToReturn = nullptr;
    if (focused && !CanKeepFocus()) LoseFocus();
    // Cards don't react while a replay is paused or a view covers the battle.
    if (Clock::Scale() == 0 || EventSystem::IsPaused()) return LoseFocus();
    for (const Input::Touch& touch : Input::GetTouches()) {
        const bool isOtherFinger = fingerId != -1 && touch.finger != fingerId;
        if (isOtherFinger) continue;
        switch (touch.phase) {
        case Input::Touch::Phase::Began:
            fingerId = touch.finger;
            OnPointerDown(touch.position);
            break;
        case Input::Touch::Phase::Moved:
            OnPointerDrag(touch.position);
            break;
        case Input::Touch::Phase::Resting:
            if (draggedView) Follow(touch.position); // the window's size may have changed
            break;
        case Input::Touch::Phase::Ended:
            fingerId = -1;
            OnPointerUp(touch.position);
            break;
        }
        return;
    }
    fingerId = -1;
    LoseFocus(); // the finger is gone, even if its end was never reported
}

void CardPointerInput::Focus(const CardPtr& card, Vec2 pixel) {
    if (focused == card) return;
    EndDrag();
    focusStart = pixel;
    // The finger has slid from one card to the next. If a card is pressed instead, it plays its own click.
    if (focused) {
        BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, focused->cardInfo->vexoId);
        Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::NormalClick);
    }
    focused = card;
    ShowFocusedCard();
}

void CardPointerInput::ShowFocusedCard() const {
    constexpr float heightAboveHand = 360; // high enough that the finger doesn't cover the card
    const CommonCard& view = *focused->cardView;
    const float canvasScale = Canvas::Of(view.GetObject())->GetTransform()->GetScale().y;
    const CardMotionParams motion = {
        .cardInfo = focused->cardInfo,
        .initPosition = view.GetRootTransform()->GetPosition(),
        .targetPosition = view.GetTransform()->GetPosition() + Vec2{0, heightAboveHand * canvasScale},
        .initScale = view.GetRectTransform()->GetSize().y / GameConstants::CardBigHeight};
    MoveEnlargedCard(motion);
    if (cardLayer->IsPlayable(*focused) && !cardLayer->IsDismissing())
        BattleEventBus::Dispatch(BattleEventId::OnInputingGainFocusCard, focused->cardInfo->vexoId);
}

void CardPointerInput::LoseFocus() {
    cardToReturn = nullptr;
    if (!focused) return;
    EndDrag();
    const CardPtr card = std::exchange(focused, nullptr);
    MoveEnlargedCard(CardDismissMotion());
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
    // Cards to be dismissed are dragged to the middle of the screen, which may be more sideways than up.
    const float minSlope = cardLayer->IsDismissing() ? 0.25f : 0.4f;
    const float minRise = minSlope / 20 * Stage::GetSize().y; // ignores a trembling finger
    const Vec2 way = pixel - focusStart;
    const bool isUpwards = way.y > minSlope * std::abs(way.x) + minRise;
    return CanDrag() && (isUpwards || IsOverField(pixel));
}

/// Anywhere above the hand. Sliding off a card sideways, or out of the window, plays nothing.
bool CardPointerInput::IsOverField(Vec2 pixel) const {
    const Vec2 size = Stage::GetSize();
    const bool isInWindow = Rect{0, 0, size.x, size.y}.Contains(pixel);
    const CommonCard& view = *focused->cardView;
    const float fingerY = Canvas::Of(view.GetObject())->ScreenToWorld(pixel).y;
    const float handTop = view.GetRectTransform()->GetWorldRect().Max().y;
    return isInWindow && fingerY > handTop;
}

void CardPointerInput::BeginDrag(Vec2 pixel) {
    MoveEnlargedCard(CardHideMotion());
    draggedView = focused->cardView;
    const Affine toScreen = Canvas::Of(draggedView->GetObject())->GetWorldToScreen();
    dragOffset = toScreen * draggedView->GetRootTransform()->GetPosition() - pixel;
    draggedView->BeginDrag(pixel.x, pixel.y);
    SetRaised(*draggedView, true);
    Follow(pixel);
}

/// Moves the card with the finger, and closes the gap between them.
void CardPointerInput::Follow(Vec2 pixel) {
    constexpr float sharePerSecond = 15;
    dragOffset = dragOffset * std::max(1 - sharePerSecond * Clock::UnscaledDelta(), 0.f);
    draggedView->DragTo(pixel.x + dragOffset.x, pixel.y + dragOffset.y);
}

void CardPointerInput::EndDrag() {
    const Ref<CommonCard> view = std::exchange(draggedView, nullptr);
    if (!view) return;
    SetRaised(*view, false);
    // If the card has been moved to another place meanwhile, it is on its way there already.
    if (focused && focused->cardView == view) view->CancelDrag(false);
}

void CardPointerInput::OnPointerDown(Vec2 pixel) {
    const CardPtr card = cardLayer->FindCardAt(pixel);
    if (card && card->IsInHand()) return Focus(card, pixel);
    LoseFocus();
    if (card && card->IsBeingDismissed()) cardToReturn = card;
}

void CardPointerInput::OnPointerDrag(Vec2 pixel) {
    const CardPtr card = cardLayer->FindCardAt(pixel);
    if (cardToReturn) {
        if (card != cardToReturn) DragBackToHand(pixel);
        return;
    }
    // Sliding along the hand focuses one card after the other. If the finger moves up or out of the hand
    // instead, it drags the focused card, even across other cards.
    const bool isOverHand = card && card->IsInHand();
    const bool isPulledOut = focused && IsPulledOut(pixel);
    if (isOverHand && card == focused) {
        if (!draggedView) return;
        EndDrag(); // the card was dragged back to its place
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
    const CardPtr card = focused; // LoseFocus resets it
    const bool isPlayed = card && IsOverField(pixel);
    LoseFocus();
    if (!card) {
        const CardPtr under = cardLayer->FindCardAt(pixel);
        if (under && under->IsBeingDismissed()) cardLayer->ReturnToHand(*under);
    } else if (isPlayed && cardLayer->IsDismissing()) {
        cardLayer->MoveToDismissing(*card);
    } else if (isPlayed) {
        cardLayer->RequestPick(*card);
    }
}
