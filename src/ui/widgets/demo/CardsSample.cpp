/*
 * Fills a scene with cards, prices, rewards, parts and class checkboxes, so that their widgets can
 * be seen with ordinary and unusual values. OnFirstFrame runs the three Show methods, which create
 * views below the objects assigned to the fields. Each card also gets a CardDragSample, which puts
 * it on top during a drag and lets it return afterwards.
 */
#include "ui/widgets/demo/CardsSample.h"

#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Canvas.h"
#include "models/creatures/PartData.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/BalloonTextController.h"
#include "ui/widgets/CardPartEntry.h"
#include "ui/widgets/ClassCheckbox.h"
#include "ui/widgets/CommonCard.h"
#include "ui/widgets/CommonPartEntry.h"
#include "ui/widgets/CurrencyView.h"
#include "ui/widgets/RewardItemView.h"

REFLECT(CardsSample, Component) {
    FIELDS(bigCards, normalCards, smallCards, prices, rewards, parts, partCards, classes, balloon);
    METHODS(OnChosen);
}
REFLECT(CardDragSample, Component) {}

/// With an ability's numbers, whatever its level.
static std::shared_ptr<AbilityCardData> MakeCard(const std::string& ability) {
    auto card = std::make_shared<AbilityCardData>("sample", "", ability);
    // The lookup uses the normalized name, while the card keeps the name as it was given.
    const auto* info = Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(
        AbilityCardInfoDictionary::NormalizeCard(ability));
    card->LinkAbilityCardInfo(info);
    card->fighterLevel = 3;
    // An ability that the dictionary doesn't have still gives a card, which keeps the energy,
    // attack and defense it was created with.
    if (!info) return card;
    card->energy = info->defaultEnergy;
    card->attackStats = info->defaultAttack;
    card->defenseStats = info->defaultDefense;
    return card;
}

void CardsSample::OnFirstFrame() {
    UIManager::Instance(); // tips lie there
    ShowCards();
    ShowGoods();
    ShowParts();
    // Shown until OnChosen replaces it with the chosen index.
    balloon->SetText("10");
}

void CardsSample::OnChosen(int index) {
    balloon->SetText(std::to_string(index));
}

void CardsSample::ShowCards() {
    const auto add = [](SceneObject* row, std::shared_ptr<const ICardInfo> card, CardSkinSize size) {
        auto* view = UIHelper::New<CommonCard>("Components/CommonCard", row);
        // Must be on the same object as the CommonCard, since CardDragSample finds the card with
        // GetComponent.
        view->GetObject()->AddComponent<CardDragSample>();
        view->SetSkinSize(size, true);
        view->SetInfo(std::move(card));
        return view;
    };
    // Big cards have no skin size of their own here: they get the normal one in add, and are
    // enlarged afterwards.
    add(bigCards, MakeCard("beast-horn-02"), CardSkinSize::Normal)->SetBigSize();
    add(bigCards, MakeCard("dawn-mouth-16"), CardSkinSize::Normal)->SetBigSize();
    // Both rows get the same six cards: four ordinary ones, a disabled one and one without any
    // data.
    for (const auto& [row, size] :
         {std::pair(normalCards, CardSkinSize::Normal), std::pair(smallCards, CardSkinSize::Small)}) {
        for (const char* id : {"bird-tail-06", "aquatic-back-14", "dusk-horn-04", "plant-mouth-02"})
            add(row, MakeCard(id), size);
        // MakeCard returns a new object each time, so these changes affect no other card. They
        // must come after it, since it sets attackStats from the dictionary.
        const auto disabled = MakeCard("bug-back-08");
        disabled->isDisabled = true;
        disabled->attackStats = -1;
        add(row, disabled, size);
        // Tries the view without a card.
        add(row, nullptr, size);
    }
}

void CardsSample::ShowGoods() {
    // The amounts range from 0 to eight digits, to try short and long numbers in the same view.
    for (const CurrencyAmount& price :
         {CurrencyAmount{"gold", 9'999'999}, {"mvkx_in", 2500}, {"gem", 0}, {"zlt", 12'345'678}})
        UIHelper::New<CurrencyView>("Components/CurrencyView", prices)->Setup(price);
    // Covers four types of reward, a large amount, and an item with the id "unknown".
    for (const RewardInfo& reward : {RewardInfo{"currency", {"gold", 1200}},
                                     {"currency", {"mvkx", 2500}},
                                     {"artifact", {"plant", 1}},
                                     {"chest", {"gold_chest", 1}},
                                     {"item", {"ticket", 9'999'999}},
                                     {"item", {"unknown", 3}}})
        UIHelper::New<RewardItemView>("Components/RewardItemView", rewards)->Setup(reward);
}

void CardsSample::ShowParts() {
    // One name is much longer than the others, which shows how the entry copes with long text. C++
    // requires the named fields to be in the order in which PartData declares them.
    const PartData shown[] = {{.partId = "horn-thistle",
                               .characterClass = CharacterClass::plant,
                               .partValue = 2,
                               .type = "horn",
                               .name = "Thistle"},
                              {.partId = "back-lantern",
                               .characterClass = CharacterClass::dawn,
                               .partValue = 4,
                               .type = "back",
                               .name = "Lantern Frame of the Morning"},
                              {.partId = "mouth-hush",
                               .characterClass = CharacterClass::dusk,
                               .partValue = 6,
                               .type = "mouth",
                               .name = "Hush"},
                              {.partId = "eyes-gero",
                               .characterClass = CharacterClass::aquatic,
                               .partValue = 2,
                               .type = "eyes",
                               .name = "Gero"}};
    for (const PartData& part : shown)
        UIHelper::New<CommonPartEntry>("Components/CommonPartEntry", parts)->SetInfo(part);
    for (const char* card : {"beast-horn-02", "unknown"})
        UIHelper::New<CardPartEntry>("Components/CardPartEntry", partCards)->SetInfo(std::string(card));
    // Goes through the classes by number, up to and including none, so a class numbered above none
    // would be left out. The flag is true for even numbers, so both states appear side by side.
    for (int i = 0; i <= static_cast<int>(CharacterClass::none); ++i)
        UIHelper::New<ClassCheckbox>("Components/ClassCheckbox", classes)
            ->SetInfo(static_cast<CharacterClass>(i), i % 2 == 0);
}

void CardDragSample::OnBeginDrag(const PointerEvent& event) {
    auto* card = GetComponent<CommonCard>();
    // Keeps the card in front of the others while it moves. OnEndDrag removes the Canvas from this
    // same root object, so the two calls must stay a pair.
    UIHelper::SetTopLayer(card->GetRootTransform()->GetObject());
    card->BeginDrag(event.position.x, event.position.y);
}
void CardDragSample::OnDrag(const PointerEvent& event) {
    GetComponent<CommonCard>()->DragTo(event.position.x, event.position.y);
}
void CardDragSample::OnEndDrag(const PointerEvent&) {
    auto* card = GetComponent<CommonCard>();
    // Ends the top layer before the card returns, so that the next drag starts from the same state
    // as this one.
    CommonExtensions::RemoveComponent<Canvas>(card->GetRootTransform());
    card->AutoReturn();
}
