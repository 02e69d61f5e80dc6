/*
 * Builds a page of card views and part entries from fixed ids on its first frame. MakeCard turns
 * an ability id into card data, ShowCards puts such data into views of several sizes, and
 * ShowParts does the same for entries about parts. The cards made by the `add` helper also get a
 * CardDragSample, which passes pointer events on to the CommonCard on the same object: it raises
 * the card when a drag begins, and lowers it again once it is back in its place.
 */
#include "ui/demo/CardsSample.h"

#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Canvas.h"
#include "models/creatures/PartData.h"
#include "ui/cards/CardPartEntry.h"
#include "ui/cards/CommonCard.h"
#include "ui/cards/CommonPartEntry.h"
#include "ui/cards/NormalCard.h"
#include "ui/framework/UIHelper.h"

REFLECT(CardsSample, Component) {
    FIELDS(bigCards, normalCards, smallCards, parts, partCards);
}
REFLECT(CardDragSample, Component) {}

/// Creates a card with the default numbers of its ability, or of the basic one if the part is evolved.
static std::shared_ptr<AbilityCardData> MakeCard(const std::string& ability) {
    auto card = std::make_shared<AbilityCardData>("sample", "", ability);
    const auto* info = Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(
        AbilityCardInfoDictionary::NormalizeCard(ability));
    // For an id that the dictionary doesn't know, `info` is null and is linked as it is. Such a
    // card leaves here with its level but without the default energy, attack and defense.
    card->LinkAbilityCardInfo(info);
    card->fighterLevel = 3;
    if (!info) return card;
    card->energy = info->defaultEnergy;
    card->attackStats = info->defaultAttack;
    card->defenseStats = info->defaultDefense;
    return card;
}

void CardsSample::OnFirstFrame() {
    ShowCards();
    ShowParts();
}

void CardsSample::ShowCards() {
    const auto add = [](SceneObject* row, std::shared_ptr<const ICardInfo> card, CardSkinSize size) {
        auto* view = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, row);
        // It has to be on the same object as the view, because its handlers look the card up with
        // GetComponent.
        view->GetObject()->AddComponent<CardDragSample>();
        constexpr bool resizes = true;
        view->SetSkinSize(size, resizes);
        view->SetInfo(std::move(card));
        return view;
    };
    add(bigCards, MakeCard("beast-horn-02"), CardSkinSize::Normal)->SetBigSize();
    // Made without `add`, as it is a NormalCard and gets no drag component.
    auto* chosen = UIHelper::New<NormalCard>("Components/NormalCard", bigCards);
    chosen->SetInfo(MakeCard("dawn-mouth-16"));
    chosen->SetSelected(true);
    for (const auto& [row, size] :
         {std::pair(normalCards, CardSkinSize::Normal), std::pair(smallCards, CardSkinSize::Small)}) {
        for (const char* id : {"bird-tail-06", "aquatic-back-14", "dusk-horn-04", "plant-mouth-02"})
            add(row, MakeCard(id), size);
        // Made anew for each row, so the changes below touch no card of another view. They come
        // before `add`, which takes the card as const.
        const auto disabled = MakeCard("bug-back-08");
        disabled->isDisabled = true;
        disabled->attackStats = -1; // unknown, shown as "?"
        add(row, disabled, size);
        add(row, nullptr, size); // shows the back of a card
    }
}

// The first loop describes each part in a PartData, while the second passes just a card id and
// leaves the lookup to the entry.
void CardsSample::ShowParts() {
    const struct {
        CharacterClass characterClass;
        const char* type;
        const char* id;
    } shown[] = {
        {CharacterClass::plant, "horn", "sample-short"}, {CharacterClass::dawn, "back", "sample-long"},
        {CharacterClass::dusk, "mouth", "sample-short"}, {CharacterClass::aquatic, "eyes", "sample-short"},
        {CharacterClass::mech, "tail", "sample-long"},   {CharacterClass::reptile, "ears", "sample-short"}};
    for (const auto& [characterClass, type, id] : shown) {
        PartData part;
        part.characterClass = characterClass;
        part.type = type;
        part.partId = id;
        UIHelper::New<CommonPartEntry>("Components/CommonPartEntry", parts)->SetInfo(part);
    }
    for (const char* card : {"beast-horn-02", "bird-tail-06", "unknown"})
        UIHelper::New<CardPartEntry>("Components/CardPartEntry", partCards)->SetInfo(std::string(card));
}

void CardDragSample::OnBeginDrag(const PointerEvent& event) {
    auto* card = GetComponent<CommonCard>();
    UIHelper::SetTopLayer(card->GetRootTransform()->GetObject());
    card->BeginDrag(event.position.x, event.position.y);
}
void CardDragSample::OnDrag(const PointerEvent& event) {
    GetComponent<CommonCard>()->DragTo(event.position.x, event.position.y);
}
void CardDragSample::OnEndDrag(const PointerEvent&) {
    GetComponent<CommonCard>()->AutoReturn();
    // The card stays on top of the others until it is back. If it is caught on the way, this does nothing,
    // and the next release tries again.
    const auto lower = [this] {
        // The root is moved by the drag, and its resting place is the anchored position (0, 0).
        const RectTransform* root = GetComponent<CommonCard>()->GetRootTransform();
        const bool isBack = root->GetAnchoredPosition() == Vec2();
        if (isBack) CommonExtensions::RemoveComponent<Canvas>(root);
    };
    // The position is checked once, so the delay has to be long enough for the card's return. A
    // card still at (0, 5), say, would keep its Canvas until a later release.
    Later::Call(0.3, {this, lower});
}
