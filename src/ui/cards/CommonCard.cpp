/*
 * Shows a card by activating one of its faces and letting CardFace fill it, and moves the card's
 * picture during and after a drag. SetInfo chooses the face from the kind of card and `skinSize`.
 * The movement has three states, which OnFrame reads: `isDragging` makes the picture follow the
 * finger, otherwise a positive `moveFactor` makes it glide back, and else it rests. BeginDrag,
 * AutoReturn and StopMoving switch between these states, and both kinds of movement share
 * `dragPos`.
 */
#include "ui/cards/CommonCard.h"

#include "app/audio/IAudioService.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "localization/LocText.h"
#include "ui/cards/CardFace.h"
#include "ui/cards/CardLayout.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>
#include <cmath>

REFLECT(CommonCard, Component) {
    FIELDS(rootTransform, layoutLayers, minReadableHeight);
}

void CommonCard::SetInfo(std::shared_ptr<const ICardInfo> card) {
    cardInfo = std::move(card);
    if (CardUtils::IsDummyCard(cardInfo.get()) || CardUtils::IsActionItemCard(cardInfo.get()))
        return ShowCardBack();
    const auto* ability = dynamic_cast<const AbilityCardData*>(cardInfo.get());
    if (!ability || !CardUtils::IsAbilityCard(ability)) return Log::Error("Unhandle this card");
    const bool isSmall = skinSize == CardSkinSize::Small;
    CardLayout& face = ActivateFace(isSmall ? CardLayoutKind::AbilitySmall : CardLayoutKind::AbilityNormal);
    CardFace(*ability).ShowOn(face, isSmall);
}

void CommonCard::ForceAbilityInfo(const AbilityCardInfo& info) {
    // The face is the normal one for both skin sizes; the size is only passed on to ShowOn.
    CardLayout& face = ActivateFace(CardLayoutKind::AbilityNormal);
    CardFace(info).ShowOn(face, skinSize == CardSkinSize::Small);
}

void CommonCard::ShowCardBack() {
    const DefaultAssets& assets = UIHelper::Assets();
    const bool isSmall = skinSize == CardSkinSize::Small;
    CardLayout& face = ActivateFace(isSmall ? CardLayoutKind::DummySmall : CardLayoutKind::DummyNormal);
    face.SetSprite(isSmall ? assets.cardBackSmallSprite : assets.cardBackNormalSprite);
}

CardLayout& CommonCard::ActivateFace(CardLayoutKind kind) {
    // `at` throws std::out_of_range if the layout lists too few faces for this kind.
    const Ref<CardLayout>& wanted = layoutLayers.at(static_cast<std::size_t>(kind));
    for (const Ref<CardLayout>& layer : layoutLayers) layer->holder->GetObject()->SetActive(layer == wanted);
    return *wanted;
}

std::string CommonCard::BuildFinalDescription(const AbilityCardInfo& info, int level) {
    std::string text = LocText::Get("locid.card.desc." + info.abilityId,
                                    info.description.empty() ? LocText::COPY_KEY : info.description);
    constexpr float growthPerLevel = 1.05f;
    const float growth = std::pow(growthPerLevel, static_cast<float>(level - 1));
    // "{p0}" stands for the first parameter, and "{p0^l}" for its value at this level.
    for (std::size_t i = 0; i < info.descParams.size(); ++i) {
        const int value = info.descParams[i];
        // The cast cuts off the fraction. At level 3 the growth is 1.05 * 1.05 = 1.1025, so a
        // parameter of 40 gives 44 (from 44.1). At level 1 the growth is 1.
        const int grown = static_cast<int>(growth * static_cast<float>(value));
        // The brace stays open here and is closed in each search, so "{p1}" can't match the start
        // of "{p10}".
        const std::string mark = "{p" + std::to_string(i);
        text = Letters::Replace(std::move(text), mark + "}", std::to_string(value));
        text = Letters::Replace(std::move(text), mark + "^l}", std::to_string(grown));
    }
    return text;
}

std::string CommonCard::GetCardId() const {
    return cardInfo ? cardInfo->uniqueId : "";
}

void CommonCard::SetSkinSize(CardSkinSize size, bool resizes) {
    skinSize = size;
    if (!resizes) return;
    const bool isSmall = size == CardSkinSize::Small;
    ResizeByHeight(isSmall ? GameConstants::CardSmallHeight : GameConstants::CardBaseHeight);
}

void CommonCard::ResizeByHeight(float height) {
    // The width is three quarters of the height: 400 gives 300 by 400. The content isn't laid out
    // anew but scaled from its design height.
    GetRectTransform()->SetSize({0.75f * height, height});
    const float scale = height / GameConstants::CardBaseDesignHeight;
    rootTransform->SetLocalScale({scale, scale});
    // This covers inactive faces too, so the description is already right when ActivateFace
    // switches to one of them. A height equal to the limit still shows it.
    for (const Ref<CardLayout>& layer : layoutLayers)
        CommonExtensions::SetActive(layer->descText, height >= minReadableHeight);
}

void CommonCard::SetBigSize() {
    ResizeByHeight(GameConstants::CardBigHeight);
}
void CommonCard::DockAsHolder() {
    // Only the height is read; ResizeByHeight then sets the width to match it.
    ResizeByHeight(GetRectTransform()->GetSize().y);
}

bool CommonCard::IsDisableState() const {
    // The answer comes from the card's data. SyncDisableState changes the display only, so it has
    // no effect here.
    return cardInfo && cardInfo->isDisabled;
}

void CommonCard::SyncDisableState(bool isDisabled) {
    for (const Ref<CardLayout>& layer : layoutLayers) {
        if (layer->holder->GetObject()->IsActive()) layer->SetDisable(isDisabled);
    }
}

void CommonCard::SetVisible(bool isVisible) {
    rootTransform->GetObject()->SetActive(isVisible);
}

Vec2 CommonCard::ToWorld(Vec2 pixel) const {
    const Canvas* canvas = Canvas::Of(GetObject());
    return canvas ? canvas->ScreenToWorld(pixel) : pixel;
}

void CommonCard::BeginDrag(float x, float y) {
    StopRoutines();
    dragPos = ToWorld({x, y});
    // OnFrame tests this flag first, so a glide that was under way no longer moves the picture.
    isDragging = true;
}

void CommonCard::DragTo(float x, float y) {
    dragPos = ToWorld({x, y});
    // The picture jumps to the finger here. FollowFinger therefore only has a distance to cover
    // between BeginDrag and the first DragTo.
    rootTransform->SetPosition(dragPos);
}

void CommonCard::CancelDrag(bool resetsNow) {
    // This must precede AutoReturn, which takes the current position as the start of the glide.
    // From zero, the glide has no way to go.
    if (resetsNow) rootTransform->SetAnchoredPosition({});
    AutoReturn();
}

void CommonCard::AutoReturn() {
    StopRoutines();
    isDragging = false;
    dragPos = rootTransform->GetAnchoredPosition();
    // Longer ways get a lower speed, so they take more time. From 300 units away the speed is 10 -
    // 3 = 7 and the glide lasts 1/7 second; from 600 units on it is 4, which makes 1/4 second.
    moveSpeed = std::clamp(10 - dragPos.Length() / 100, 4.0f, 10.0f);
    moveFactor = 1;
}

void CommonCard::Reset() {
    if (!rootTransform) return;
    StopMoving();
    rootTransform->SetAnchoredPosition({});
}

void CommonCard::StopMoving() {
    StopRoutines();
    isDragging = false;
    moveFactor = -1;
}

void CommonCard::OnPotentialDrag(const PointerEvent& event) {
    // If a button handles the press, it already shows an effect and plays a sound.
    if (event.pressed && event.pressed->GetComponent<Selectable>()) return;
    // Other code sets the scale of the card and its picture, so only the faces inside shrink.
    Transform* faces = rootTransform->GetObject()->GetChildren().front()->GetTransform();
    // Ends the animation of an earlier press, which would otherwise go on changing the same scale.
    Tween::StopAll(faces);
    faces->SetLocalScale({0.95f, 0.95f});
    Tween::ScaleTo(faces, {1, 1}, 0.2f).Ease(Ease::OutBack).Unscaled();
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound("UI/Click");
}

void CommonCard::OnFrame() {
    if (isDragging) {
        FollowFinger();
    } else if (moveFactor > 0) {
        GlideBack();
    }
}

void CommonCard::FollowFinger() {
    constexpr float pixelsPerSecond = 4000;
    const Vec2 way = dragPos - rootTransform->GetPosition();
    const float step = pixelsPerSecond * Clock::UnscaledDelta();
    // With a step of 40 and 100 left to go, the share is 0.4; with 30 left it is 1, so the picture
    // never overshoots. The comparison also avoids a division by zero once the picture has
    // arrived.
    const float share = way.Length() <= step ? 1 : step / way.Length();
    rootTransform->SetPosition(rootTransform->GetPosition() + way * share);
}

void CommonCard::GlideBack() {
    moveFactor -= Clock::Delta() * moveSpeed;
    // The negative value ends the glide for OnFrame, while the `max` below still puts the picture
    // at exactly zero in this last step.
    if (moveFactor <= 0) moveFactor = -1;
    rootTransform->SetAnchoredPosition(dragPos * std::max(moveFactor, 0.0f));
}
