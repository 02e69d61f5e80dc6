#include "ui/widgets/CommonCard.h"

#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "config/AssetGroups.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/CardLayout.h"

#include <algorithm>
#include <cmath>

REFLECT(CommonCard, Component) {
    FIELDS(rootTransform, layoutLayers, readableHeight);
}

/// What is written on the front of a card.
struct CommonCard::Face {
    std::string abilityId;
    std::string iconId;
    int energy = 0;
    int attack = 0;
    int defense = 0;
    const AbilityCardInfo* info = nullptr;
    int level = 1;
    bool isDisabled = false;
};

namespace {

ISpriteSheetCache::SpritePtr FindSprite(std::string_view sheet, const std::string& name) {
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    return sheets ? sheets->GetSprite(sheet, name) : nullptr;
}

/// "beast" for "beast-horn-02". Cards without a class look like those of the water.
std::string ClassOf(const std::string& abilityId) {
    const std::string word = abilityId.substr(0, abilityId.find('-'));
    const auto one = ParseEnum<CharacterClass>(word);
    return one && one != CharacterClass::none ? word : "aquatic";
}

/// The content knows plates for the classes that battles know.
std::string PlateOf(const std::string& abilityId) {
    const std::string word = ClassOf(abilityId);
    const bool hasOwn = word != "aquatic" && std::ranges::count(AbilityCardData::Classes, word) > 0;
    return "card-decorate-icon/card-stats-bg-" + (hasOwn ? word : "aqua");
}

/// A key, so that it follows the language, or the card's English name.
std::string NameOfCard(const std::string& abilityId, const AbilityCardInfo* info) {
    const std::string key = "locid.card.name." + abilityId;
    return info && !LocText::Has(key) ? info->cardName : key;
}

void Replace(std::string& text, const std::string& mark, const std::string& with) {
    for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at + with.size()))
        text.replace(at, mark.size(), with);
}

} // namespace

void CommonCard::SetInfo(std::shared_ptr<const ICardInfo> card) {
    cardInfo = std::move(card);
    if (CardUtils::IsDummyCard(cardInfo.get()) || CardUtils::IsActionItemCard(cardInfo.get()))
        return ShowCardBack();
    const auto* ability = dynamic_cast<const AbilityCardData*>(cardInfo.get());
    if (!ability || !CardUtils::IsAbilityCard(ability)) return Log::Error("Unhandle this card");
    ShowFace(skinSize == CardSkinSize::Normal ? CardLayoutKind::AbilityNormal : CardLayoutKind::AbilitySmall,
             {ability->cardSprite, ability->cardSymbol, ability->energy, ability->attackStats,
              ability->defenseStats, ability->baseAbilityCardInfo, ability->fighterLevel,
              ability->isDisabled});
}

void CommonCard::ForceAbilityInfo(const AbilityCardInfo& info) {
    ShowFace(CardLayoutKind::AbilityNormal, {info.abilityId, info.iconId, info.defaultEnergy,
                                             info.defaultAttack, info.defaultDefense, &info, 1, false});
}

void CommonCard::ShowFace(CardLayoutKind kind, const Face& face) {
    SwitchOn(kind)
        .SetDisable(face.isDisabled)
        .SetSprite(FindArt(face.abilityId))
        .SetFrame(SpriteCatalogue::Get("cards/frame/" + ClassOf(face.abilityId)))
        .SetLv2(AbilityCardInfoDictionary::IsLv2Card(face.abilityId))
        .SetSymbol(FindSprite(AssetGroups::Common, "effect-icon/" + face.iconId))
        .SetStatsBG(FindSprite(AssetGroups::Common, PlateOf(face.abilityId)))
        .SetNameText(NameOfCard(face.abilityId, face.info))
        .SetEnergyText(std::to_string(face.energy))
        .SetAttackText(face.attack < 0 ? "?" : std::to_string(face.attack))
        .SetDefenseText(std::to_string(face.defense))
        .SetDescText(face.info ? BuildFinalDescription(*face.info, face.level) : "");
}

void CommonCard::ShowCardBack() {
    const DefaultAssets& assets = UIHelper::Assets();
    const bool isSmall = skinSize == CardSkinSize::Small;
    SwitchOn(isSmall ? CardLayoutKind::DummySmall : CardLayoutKind::DummyNormal)
        .SetSprite(isSmall ? assets.cardBackSmallSprite : assets.cardBackNormalSprite);
}

CardLayout& CommonCard::SwitchOn(CardLayoutKind kind) {
    const Ref<CardLayout>& wanted = layoutLayers.at(static_cast<std::size_t>(kind));
    for (const Ref<CardLayout>& layer : layoutLayers) layer->holder->GetObject()->SetActive(layer == wanted);
    return *wanted;
}

/// An evolved part's card has the picture of the first one.
std::shared_ptr<const Sprite> CommonCard::FindArt(const std::string& abilityId) const {
    const std::string name = AbilityCardInfoDictionary::NormalizeCard(abilityId);
    if (skinSize == CardSkinSize::Small) return FindSprite(AssetGroups::CardSmall, name);
    const auto art = FindSprite("card-base-v2", name);
    return art ? art : FindSprite(AssetGroups::CardBase, name);
}

std::string CommonCard::BuildFinalDescription(const AbilityCardInfo& info, int level) {
    std::string text = LocText::Get("locid.card.desc." + info.abilityId,
                                    info.description.empty() ? LocText::COPY_KEY : info.description);
    const float growth = std::pow(1.05f, static_cast<float>(level - 1));
    for (std::size_t i = 0; i < info.descParams.size(); ++i) {
        const int value = info.descParams[i];
        const int grown = static_cast<int>(growth * static_cast<float>(value));
        const std::string mark = "{p" + std::to_string(i);
        Replace(text, mark + "}", std::to_string(value));
        Replace(text, mark + "^l}", std::to_string(grown));
    }
    return text;
}

std::string CommonCard::GetCardId() const {
    return cardInfo ? cardInfo->uniqueId : "";
}

void CommonCard::SetSkinSize(CardSkinSize size, bool resizes) {
    skinSize = size;
    if (resizes)
        ResizeByHeight(size == CardSkinSize::Small ? GameConstants::CardSmallHeight
                                                   : GameConstants::CardBaseHeight);
}

void CommonCard::ResizeByHeight(float height) {
    GetRectTransform()->SetSize({0.75f * height, height});
    const float scale = height / GameConstants::CardBaseDesignHeight;
    rootTransform->SetLocalScale({scale, scale});
    for (const Ref<CardLayout>& layer : layoutLayers)
        CommonExtensions::SetActive(layer->descText, height >= readableHeight);
}

void CommonCard::SetBigSize() {
    ResizeByHeight(GameConstants::CardBigHeight);
}
void CommonCard::DockAsHolder() {
    ResizeByHeight(GetRectTransform()->GetSize().y);
}

bool CommonCard::IsDisableState() const {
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
    isDragging = true;
}

void CommonCard::DragTo(float x, float y) {
    dragPos = ToWorld({x, y});
    rootTransform->SetPosition(dragPos);
}

void CommonCard::CancelDrag(bool resetsNow) {
    if (resetsNow) rootTransform->SetAnchoredPosition({});
    AutoReturn();
}

void CommonCard::AutoReturn() {
    StopRoutines();
    isDragging = false;
    dragPos = rootTransform->GetAnchoredPosition();
    moveSpeed = std::clamp(10 - dragPos.Length() / 100, 4.0f, 10.0f);
    moveFactor = 1;
}

void CommonCard::Reset() {
    if (!rootTransform) return;
    StopRoutines();
    isDragging = false;
    moveFactor = -1;
    rootTransform->SetAnchoredPosition({});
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
    const float share = way.Length() <= step ? 1 : step / way.Length();
    rootTransform->SetPosition(rootTransform->GetPosition() + way * share);
}

void CommonCard::GlideBack() {
    moveFactor -= Clock::Delta() * moveSpeed;
    if (moveFactor <= 0) moveFactor = -1;
    rootTransform->SetAnchoredPosition(dragPos * std::max(moveFactor, 0.0f));
}
