/*
 * Animates the enlarged copy of the focused card. A single card view is created on the first frame
 * and reused, and each command from the event bus is dispatched by its type to one of the Play
 * overloads. Showing moves the card to its target and then adds the ability's explanation;
 * dismissing fades it and ends by hiding it. They share `animation`, so showing or hiding stops
 * whatever is still running.
 */
#include "battle/hud/cards/CardTransitionController.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/cards/CardBattleCardDescription.h"
#include "config/ViewNames.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/cards/ICardInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(CardTransitionController, Component) {}

void CardTransitionController::OnFirstFrame() {
    card = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, GetObject());
    card->SetBigSize();
    canvasGroup = card->GetObject()->AddComponent<CanvasGroup>();
    // The pointer has to reach the hand through this card, since FindCardAt finds nothing where
    // something else covers a card.
    canvasGroup->blocksPointer = false;
    cardDescription = UIHelper::New<CardBattleCardDescription>(
        ViewNames::Components::CardBattleCardDescription, card->GetObject());
    // Hiding touches both the card and its description, so it has to wait until they exist.
    Play(CardHideMotion());
    BattleEventBus::AddListener(BattleEventId::FocusingCard, this, [this](const CardMotion& motion) {
        std::visit([this](const auto& one) { Play(one); }, motion);
    });
}

bool CardTransitionController::IsShown() const {
    return card->GetObject()->IsActive();
}

void CardTransitionController::Play(const CardMotionParams& motion) {
    animation.Stop();
    // Has to be read before the card is activated, or it would always be true.
    const bool wasShown = IsShown();
    card->GetObject()->SetActive(true);
    // An interrupted fade may have left the card partly transparent.
    canvasGroup->SetAlpha(1);
    cardDescription->GetObject()->SetActive(false);
    card->SetInfo(motion.cardInfo);
    // A card that is still visible glides on from where it is, so sliding along the hand doesn't
    // make it jump back down.
    if (!wasShown) {
        card->GetTransform()->SetPosition(motion.initPosition);
        card->GetTransform()->SetLocalScale({motion.initScale, motion.initScale});
    }
    animation = TweenSequence(this)
                    .Join(Tween::MoveTo(card, GetTargetOnScreen(motion), motion.duration))
                    .Join(Tween::ScaleTo(card, {motion.targetScale, motion.targetScale}, motion.duration))
                    .Unscaled()
                    .Late()
                    .Then(this, &CardTransitionController::ShowDescription);
}

Vec2 CardTransitionController::GetTargetOnScreen(const CardMotionParams& motion) const {
    const Rect screen = GetRectTransform()->GetWorldRect();
    const Vec2 cardSize = card->GetRectTransform()->GetSize() * GetTransform()->GetScale();
    // Limits the centre so that the whole card fits. If a card 200 wide grows to 1.3, half of it
    // is 130, so on a screen from 0 to 1000 a target of 950 becomes 870.
    const Vec2 halfSize = cardSize * (motion.targetScale / 2);
    const Vec2 min = screen.Min() + halfSize;
    const Vec2 max = screen.Max() - halfSize;
    const Vec2 target = motion.targetPosition;
    // If the card is larger than the screen, `max` is below `min`, which std::clamp doesn't allow.
    return {std::clamp(target.x, min.x, std::max(min.x, max.x)),
            std::clamp(target.y, min.y, std::max(min.y, max.y))};
}

void CardTransitionController::Play(const CardDismissMotion&) {
    if (!IsShown()) return;
    // This also applies to a second dismissal during the fade.
    if (animation.IsRunning()) return Play(CardHideMotion()); // a moving card vanishes at once
    constexpr float seconds = 0.25f;
    cardDescription->GetObject()->SetActive(false);
    // Ending with a hide makes IsShown false again, so the next card starts from its place in the
    // hand.
    animation = TweenSequence(this)
                    .Join(Tween::FadeTo(canvasGroup, 0, seconds))
                    .Join(Tween::MoveBy(card, {0, -133}, seconds))
                    .Join(Tween::ScaleTo(card, {0.667f, 0.667f}, seconds))
                    .Unscaled()
                    .Late()
                    .Then(this, [this] { Play(CardHideMotion()); });
}

void CardTransitionController::Play(const CardHideMotion&) {
    // Otherwise a running animation could go on to ShowDescription, or hide a card that is shown
    // later.
    animation.Stop();
    card->GetObject()->SetActive(false);
    cardDescription->GetObject()->SetActive(false);
}

void CardTransitionController::ShowDescription() {
    const auto& info = card->GetCardInfo();
    if (!CardUtils::IsAbilityCard(info.get())) return;
    const auto* ability = Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(info->cardSprite);
    if (!ability || ability->tips.IsEmpty()) return;
    cardDescription->Show(ability->tips);
    // The explanation goes to the side with more room, or to the right if the card is near the middle.
    const bool isOnTheRight = card->GetRectTransform()->GetAnchoredPosition().x < 100;
    // The flag is about the explanation, not the card. At x = 50, its upper left corner is placed
    // 16 units to the right of the card's upper right corner; at x = 150, everything is mirrored.
    const Vec2 cardCorner = {isOnTheRight ? 1.f : 0.f, 1};
    constexpr float gap = 16;
    RectTransform& rect = *cardDescription->GetRectTransform();
    rect.SetPivot({isOnTheRight ? 0.f : 1.f, 1});
    rect.SetAnchors(cardCorner, cardCorner);
    rect.SetAnchoredPosition({isOnTheRight ? gap : -gap, 0});
}
