/*
 * Builds sample cards from the ability dictionary, without a battle. ShowClass clears the hand,
 * fills its groups with twelve small cards, fans them out and lets ShowLongestCards replace the
 * two big ones. MakeCard supplies the data for both, with the default energy, attack and defense
 * of the ability. The hand needs at least three child groups in the layout.
 */
#include "battle/hud/demo/HandSample.h"

#include "app/constants/CharacterClass.h"
#include "app/kit/Locator.h"
#include "battle/hud/cards/CardBattleCardDescription.h"
#include "battle/hud/cards/CardFan.h"
#include "config/ViewNames.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Input.h"
#include "models/creatures/GenesDecoder.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(HandSample, Component) {
    FIELDS(hand, focus);
}

static std::shared_ptr<AbilityCardData> MakeCard(const std::string& ability) {
    auto card = std::make_shared<AbilityCardData>("sample", "", ability);
    const AbilityCardInfo& info = *Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(
        AbilityCardInfoDictionary::NormalizeCard(ability));
    card->LinkAbilityCardInfo(&info);
    card->energy = info.defaultEnergy;
    card->attackStats = info.defaultAttack;
    card->defenseStats = info.defaultDefense;
    return card;
}

void HandSample::OnFrame() {
    // The enum value none marks the end, so the step after the last class leads back to 0.
    if (Input::WasPressed(Key::Right)) ShowClass((currentClass + 1) % static_cast<int>(CharacterClass::none));
}

void HandSample::ShowClass(int index) {
    currentClass = index;
    const std::string_view name = NameOf(static_cast<CharacterClass>(index));
    std::vector<std::string> abilities;
    for (const char* part : {"horn", "back", "tail", "mouth"}) {
        // Three numbers for each of four parts make 12 abilities. The number is padded to two
        // digits, so 2 ends the name as 02.
        for (const int number : {2, 4, 6 + GenesDecoder::EvolvedPartOffset})
            abilities.push_back(fmt::format("{}-{}-{:02}", name, part, number));
    }
    constexpr std::size_t cardsPerGroup = 4;
    for (SceneObject* group : hand->GetChildren()) group->DestroyChildren();
    for (std::size_t i = 0; i < abilities.size(); ++i) {
        // Cards 0 to 3 go to group 0, 4 to 7 to group 1 and 8 to 11 to group 2, so the first group
        // holds three horns and a back.
        SceneObject* group = hand->GetChildren()[i / cardsPerGroup];
        auto* view = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, group);
        view->SetSkinSize(CardSkinSize::Small, false);
        view->ResizeByHeight(180);
        const auto card = MakeCard(abilities[i]);
        card->isDisabled = i % 5 == 4; // every fifth, to show that look, too
        view->SetInfo(card);
    }
    constexpr float cardWidth = 135;
    // This has to wait until the views exist, because it arranges the cards a group has at that
    // moment.
    for (const SceneObject* group : hand->GetChildren())
        CardFan::Arrange(*group, group->GetRectTransform()->GetSize().x - cardWidth, cardWidth);
    ShowLongestCards(name);
}

/// Shows the two cards of the class with the longest descriptions.
void HandSample::ShowLongestCards(std::string_view name) const {
    focus->DestroyChildren();
    auto infos = Locator<AbilityCardInfoDictionary>::Instance()->GetAll();
    // This works on a local list of pointers, so the dictionary keeps its entries and their order.
    std::erase_if(infos, [&](const auto* info) { return !info->abilityId.starts_with(name); });
    std::ranges::sort(infos, std::greater(), [](const auto* info) { return info->description.size(); });
    // The class needs at least two entries, since at() throws otherwise.
    for (const AbilityCardInfo* info : {infos.at(0), infos.at(1)}) {
        auto* view = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, focus);
        view->SetBigSize();
        view->SetInfo(MakeCard(info->abilityId));
        auto* tips = UIHelper::New<CardBattleCardDescription>(
            ViewNames::Components::CardBattleCardDescription, view->GetObject());
        tips->Show(info->tips);
        tips->GetRectTransform()->SetAnchors({1, 1}, {1, 1});
        tips->GetRectTransform()->SetAnchoredPosition({16, 0});
    }
}
