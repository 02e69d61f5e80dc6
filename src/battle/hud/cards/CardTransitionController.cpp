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
    canvasGroup->blocksPointer = false;
    cardDescription = UIHelper::New<CardBattleCardDescription>(
        ViewNames::Components::CardBattleCardDescription, card->GetObject());
    Play(CardHideMotion());
    BattleEventBus::AddListener(BattleEventId::FocusingCard, this, [this](const CardMotion& motion) {
        std::visit([this](const auto& one) { Play(one); }, motion);
    });
}

bool CardTransitionController::IsShown() const {
    return card->GetObject()->IsActive();
}

void CardTransitionController::Play(const CardMotionParams& motion) {
    playing.Stop();
    const bool wasShown = IsShown();
    card->GetObject()->SetActive(true);
    canvasGroup->SetAlpha(1);
    cardDescription->GetObject()->SetActive(false);
    card->SetInfo(motion.cardInfo);
    if (!wasShown) {
        card->GetTransform()->SetPosition(motion.initPosition);
        card->GetTransform()->SetLocalScale({motion.initScale, motion.initScale});
    }
    playing = TweenSequence(this)
                  .Join(Tween::MoveTo(card, KeepOnScreen(motion), motion.duration))
                  .Join(Tween::ScaleTo(card, {motion.targetScale, motion.targetScale}, motion.duration))
                  .Unscaled()
                  .Late()
                  .Then(this, &CardTransitionController::ShowDescription);
}

Vec2 CardTransitionController::KeepOnScreen(const CardMotionParams& motion) const {
    const Rect screen = GetRectTransform()->GetWorldRect();
    const Vec2 half =
        card->GetRectTransform()->GetSize() * GetTransform()->GetScale() * (motion.targetScale / 2);
    const Vec2 least = screen.Min() + half;
    const Vec2 most = screen.Max() - half;
    const Vec2 place = motion.targetPosition;
    return {std::clamp(place.x, least.x, std::max(least.x, most.x)),
            std::clamp(place.y, least.y, std::max(least.y, most.y))};
}

void CardTransitionController::Play(const CardDismissMotion&) {
    if (!IsShown()) return;
    if (playing.IsRunning()) return Play(CardHideMotion());
    constexpr float seconds = 0.25f;
    cardDescription->GetObject()->SetActive(false);
    playing = TweenSequence(this)
                  .Join(Tween::FadeTo(canvasGroup, 0, seconds))
                  .Join(Tween::MoveBy(card, {0, -133}, seconds))
                  .Join(Tween::ScaleTo(card, {0.667f, 0.667f}, seconds))
                  .Unscaled()
                  .Late()
                  .Then(this, [this] { Play(CardHideMotion()); });
}

void CardTransitionController::Play(const CardHideMotion&) {
    playing.Stop();
    card->GetObject()->SetActive(false);
    cardDescription->GetObject()->SetActive(false);
}

void CardTransitionController::ShowDescription() {
    const auto& info = card->GetCardInfo();
    const AbilityCardInfo* ability =
        CardUtils::IsAbilityCard(info.get())
            ? Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(info->cardSprite)
            : nullptr;
    if (!ability || ability->tips.IsEmpty()) return;
    cardDescription->Show(ability->tips);
    // On the side where there is more room
    const bool isLeft = card->GetRectTransform()->GetAnchoredPosition().x < 100;
    RectTransform& place = *cardDescription->GetRectTransform();
    place.SetPivot({isLeft ? 0.f : 1.f, 1});
    place.SetAnchors({isLeft ? 1.f : 0.f, 1}, {isLeft ? 1.f : 0.f, 1});
    constexpr float gap = 16;
    place.SetAnchoredPosition({isLeft ? gap : -gap, 0});
}
