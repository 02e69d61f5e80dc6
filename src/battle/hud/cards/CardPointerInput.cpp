#include "battle/hud/cards/CardPointerInput.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "battle/flow/BattleEventBus.h"
#include "config/SoundNames.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "ui/widgets/CommonCard.h"

#include <algorithm>

REFLECT(CardPointerInput, Component) {}

/// Over all that lies around it, whatever holds it.
static void SetRaised(const CommonCard& view, bool isRaised) {
    auto& sheet = *CommonExtensions::GetOrAddComponent<Canvas>(&view);
    sheet.SetSortingOrder(1);
    sheet.SetSortsItself(isRaised);
}

void CardPointerInput::OnFirstFrame() {
    cards = GetComponent<CardLayerController>();
}

void CardPointerInput::OnFrame() {
    // The server may have taken the card away from under the finger, or time is up.
    if (focused && (!focused->IsInHand() || !focused->cardView || (dragged && !CanDrag()))) LoseFocus();
    if (Clock::Scale() == 0) return LoseFocus(); // a replay stands still
    for (const Input::Touch& touch : Input::GetTouches()) {
        if (finger != -1 && touch.finger != finger) continue;
        switch (touch.phase) {
        case Input::Touch::Phase::Began:
            finger = touch.finger;
            OnPointerDown(touch.position);
            break;
        case Input::Touch::Phase::Moved:
            OnPointerDrag(touch.position);
            break;
        case Input::Touch::Phase::Resting:
            break;
        case Input::Touch::Phase::Ended:
            finger = -1;
            OnPointerUp(touch.position);
            break;
        }
        return;
    }
    finger = -1;
    LoseFocus(); // the finger is gone, whoever took it
}

void CardPointerInput::Focus(const CardState& card) {
    if (focused == card) return;
    EndDrag();
    if (focused) { // The finger slides over the hand. A card that is pressed is heard by itself.
        BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, focused->cardInfo->vexoId);
        Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::NormalClick);
    }
    focused = card;
    ShowFocus();
}

void CardPointerInput::ShowFocus() const {
    constexpr float wayUp = 360; // It stands on the hand, so that the finger hides nothing.
    const CommonCard& view = *focused->cardView;
    const float unit = Canvas::Of(view.GetObject())->GetTransform()->GetScale().y;
    BattleEventBus::Dispatch(
        BattleEventId::FocusingCard,
        CardMotion(
            CardMotionParams{.cardInfo = focused->cardInfo,
                             .initPosition = view.GetRootTransform()->GetPosition(),
                             .targetPosition = view.GetTransform()->GetPosition() + Vec2{0, wayUp * unit}}));
    if (cards->IsPlayable(*focused) && !cards->IsDismissing())
        BattleEventBus::Dispatch(BattleEventId::OnInputingGainFocusCard, focused->cardInfo->vexoId);
}

void CardPointerInput::LoseFocus() {
    if (!focused) return;
    EndDrag();
    const CardState card = std::exchange(focused, nullptr);
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardDismissMotion()));
    BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, card->cardInfo->vexoId);
}

bool CardPointerInput::CanDrag() const {
    return cards->IsPlayable(*focused) || cards->IsDismissing();
}

void CardPointerInput::BeginDrag(Vec2 pixel) {
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardHideMotion()));
    dragged = focused->cardView;
    dragged->BeginDrag(pixel.x, pixel.y);
    SetRaised(*dragged, true);
}

void CardPointerInput::EndDrag() {
    const Ref<CommonCard> view = std::exchange(dragged, nullptr);
    if (!view) return;
    SetRaised(*view, false);
    // Whoever took it away from under the finger moves it now.
    if (focused && focused->cardView == view) view->CancelDrag(false);
}

void CardPointerInput::OnPointerDown(Vec2 pixel) {
    const CardState card = cards->FindCardAt(pixel);
    if (card && card->IsInHand()) {
        Focus(card);
    } else {
        LoseFocus();
    }
}

void CardPointerInput::OnPointerDrag(Vec2 pixel) {
    if (!focused) return OnPointerDown(pixel);
    const CardState card = cards->FindCardAt(pixel);
    if (card && card->IsInHand()) {
        if (card != focused) return Focus(card);
        if (!dragged) return;
        EndDrag(); // it came back
        ShowFocus();
    } else if (CanDrag()) {
        dragged ? dragged->DragTo(pixel.x, pixel.y) : BeginDrag(pixel);
    }
}

void CardPointerInput::OnPointerUp(Vec2 pixel) {
    const CardState under = cards->FindCardAt(pixel);
    const CardState card = focused;
    LoseFocus();
    if (!card) {
        if (under && under->stateType == CardLayerController::CardStateType::Dissmissing)
            cards->ReturnToHand(*under);
        return;
    }
    const bool isBackInHand = under && under->IsInHand();
    if (isBackInHand || cards->IsSubmiting()) return;
    if (cards->IsDismissing()) {
        cards->MoveToDismissing(*card);
    } else {
        cards->RequestPick(*card);
    }
}
