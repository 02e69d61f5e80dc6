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
    auto& sheet = *CommonExtensions::GetOrAddComponent<Canvas>(&view);
    sheet.SetSortingOrder(1);
    sheet.SetSortsItself(isRaised);
}

void CardPointerInput::OnFirstFrame() {
    cards = GetComponent<CardLayerController>();
}

void CardPointerInput::OnFrame() {
    // The server may have taken the card away from under the finger, or time is up.
    if (leaving && !leaving->IsLeaving()) leaving = nullptr;
    if (focused && (!focused->IsInHand() || !focused->cardView || (dragged && !CanDrag()))) LoseFocus();
    // A replay stands still, or something opens over the battle.
    if (Clock::Scale() == 0 || EventSystem::IsPaused()) return LoseFocus();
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
            if (dragged) Follow(touch.position); // also when the window changes its size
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

void CardPointerInput::Focus(const CardState& card, Vec2 pixel) {
    if (focused == card) return;
    EndDrag();
    focusPlace = pixel;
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
        CardMotion(CardMotionParams{
            .cardInfo = focused->cardInfo,
            .initPosition = view.GetRootTransform()->GetPosition(),
            .targetPosition = view.GetTransform()->GetPosition() + Vec2{0, wayUp * unit},
            .initScale = view.GetRectTransform()->GetSize().y / GameConstants::CardBigHeight}));
    if (cards->IsPlayable(*focused) && !cards->IsDismissing())
        BattleEventBus::Dispatch(BattleEventId::OnInputingGainFocusCard, focused->cardInfo->vexoId);
}

void CardPointerInput::LoseFocus() {
    leaving = nullptr;
    if (!focused) return;
    EndDrag();
    const CardState card = std::exchange(focused, nullptr);
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardDismissMotion()));
    BattleEventBus::Dispatch(BattleEventId::OnInputingLostFocusCard, card->cardInfo->vexoId);
}

bool CardPointerInput::CanDrag() const {
    return cards->IsPlayable(*focused) || cards->IsDismissing();
}

bool CardPointerInput::IsPulledOut(Vec2 pixel) const {
    // What is thrown away goes to the middle of the screen, from wherever it lies.
    const float steepness = cards->IsDismissing() ? 0.25f : 0.4f;
    const float least = steepness / 20; // of the screen's height: no hand is quite steady
    const Vec2 way = pixel - focusPlace;
    const bool isSteep = way.y > steepness * std::abs(way.x) + least * Stage::GetSize().y;
    return CanDrag() && (isSteep || IsOverField(pixel));
}

/// All above the hand. Who slips off a card beside it, or leaves the window, plays nothing.
bool CardPointerInput::IsOverField(Vec2 pixel) const {
    const Vec2 size = Stage::GetSize();
    const CommonCard& view = *focused->cardView;
    return Rect{0, 0, size.x, size.y}.Contains(pixel) &&
           Canvas::Of(view.GetObject())->ScreenToWorld(pixel).y >
               view.GetRectTransform()->GetWorldRect().Max().y;
}

void CardPointerInput::BeginDrag(Vec2 pixel) {
    BattleEventBus::Dispatch(BattleEventId::FocusingCard, CardMotion(CardHideMotion()));
    dragged = focused->cardView;
    const Affine toScreen = Canvas::Of(dragged->GetObject())->GetWorldToScreen();
    gap = toScreen * dragged->GetRootTransform()->GetPosition() - pixel;
    dragged->BeginDrag(pixel.x, pixel.y);
    SetRaised(*dragged, true);
    Follow(pixel);
}

/// It moves as the finger does, and meanwhile comes under it.
void CardPointerInput::Follow(Vec2 pixel) {
    constexpr float gapsPerSecond = 15;
    gap = gap * std::max(1 - gapsPerSecond * Clock::UnscaledDelta(), 0.f);
    dragged->DragTo(pixel.x + gap.x, pixel.y + gap.y);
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
    if (card && card->IsInHand()) return Focus(card, pixel);
    LoseFocus();
    if (card && card->IsLeaving()) leaving = card;
}

void CardPointerInput::OnPointerDrag(Vec2 pixel) {
    const CardState card = cards->FindCardAt(pixel);
    const bool isOverHand = card && card->IsInHand();
    if (leaving) {
        if (card == leaving) return;
        focused = std::exchange(leaving, nullptr); // dragged back
        focusPlace = pixel;
        cards->ReturnToHand(*focused);
        BeginDrag(pixel);
    } else if (isOverHand && card != focused && !(focused && IsPulledOut(pixel))) {
        Focus(card, pixel);
    } else if (isOverHand && card == focused) {
        if (!dragged) return;
        EndDrag(); // it came back
        ShowFocus();
    } else if (dragged) {
        Follow(pixel);
    } else if (focused && IsPulledOut(pixel)) {
        BeginDrag(pixel);
    }
}

void CardPointerInput::OnPointerUp(Vec2 pixel) {
    const CardState card = focused;
    const bool isPlayed = card && IsOverField(pixel);
    LoseFocus();
    if (!card) {
        const CardState under = cards->FindCardAt(pixel);
        if (under && under->IsLeaving()) cards->ReturnToHand(*under);
    } else if (isPlayed && cards->IsDismissing()) {
        cards->MoveToDismissing(*card);
    } else if (isPlayed) {
        cards->RequestPick(*card);
    }
}
