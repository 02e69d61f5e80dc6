#include "battle/hud/cards/HandController.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/HandCardGroup.h"
#include "config/SoundNames.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/cards/CommonCard.h"

#include <algorithm>

REFLECT(HandController, Component) {
    FIELDS(sampleHandCardGroup, groupHolder, deckDealSlot, spareWidth);
    OPTIONAL(energyText);
}

void HandController::OnCreated() {
    using namespace BattleEventId;
    sampleHandCardGroup->GetObject()->SetActive(false);
    BattleEventBus::AddListener(OnUpdateSpeedOrder, this, &HandController::OnSpeedOrder);
    BattleEventBus::AddListener(OnSetVexoHP, this, [this](const FighterHpInfo& info) {
        const bool isFallen = info.hp <= 0 && info.lastStandTurns <= 0;
        const bool isNews = isFallen ? fallen.insert(info.vexoId).second : fallen.erase(info.vexoId) > 0;
        if (isNews) RelayoutGroups();
    });
    BattleEventBus::AddListener(OnBeginDissmissCards, this, [this] { SetWide(true); });
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this] { SetWide(false); });
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, [this] { SetWide(false); });
    BattleEventBus::AddListener(OnUpdateEnergy, this, [this](const TeamValueInfo& info) {
        if (info.teamNo != teamIdx || !energyText) return;
        energyText->SetText(std::to_string(info.value));
        if (info.value > std::exchange(energy, info.value))
            Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::BattleEnergy);
    });
}

void HandController::Setup(int team, bool ally, GenesMap customGenes) {
    teamIdx = team;
    isAlly = ally;
    customGenesMap = std::move(customGenes);
}

void HandController::AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) {
    view.GetObject()->SetParent(GetOrCreateGroup(card.vexoId).GetCardContainer(), false);
    view.GetRootTransform()->SetPosition(from ? *from : deckDealSlot->GetTransform()->GetPosition());
    view.AutoReturn();
    RelayoutGroups();
}

/// Cards leave without a word, and the others close the gap.
void HandController::OnFrame() {
    int count = 0;
    for (const auto& group : groups) count += group->GetCardCount();
    if (count < std::exchange(shownCards, count)) RelayoutGroups();
}

HandCardGroup& HandController::GetOrCreateGroup(const std::string& fighterId) {
    const auto known = std::ranges::find_if(
        groups, [&](const Ref<HandCardGroup>& group) { return group->GetGroupId() == fighterId; });
    if (known != groups.end()) return **known;
    auto* group = sampleHandCardGroup->GetObject()->Copy(groupHolder)->GetComponent<HandCardGroup>();
    group->GetObject()->SetActive(true);
    const auto genes = customGenesMap.find(fighterId);
    group->Setup(fighterId, genes == customGenesMap.end() ? "" : genes->second, isAlly);
    groups.emplace_back(group);
    return *group;
}

void HandController::SetWide(bool isWide) {
    const float more = isWide ? spareWidth : 0;
    RectTransform& rect = *groupHolder->GetRectTransform();
    rect.SetSizeDelta(rect.GetSizeDelta() + Vec2(more - std::exchange(widening, more), 0));
    RelayoutGroups();
}

int HandController::GetOrder(const std::string& fighterId) const {
    const auto found = std::ranges::find(speedOrder, fighterId);
    return found == speedOrder.end() ? 0 : static_cast<int>(found - speedOrder.begin()) + 1;
}

void HandController::OnSpeedOrder(const std::vector<FighterInfo>& fighters) {
    if (fighters.empty()) return;
    speedOrder.clear();
    for (const FighterInfo& fighter : fighters) speedOrder.push_back(fighter.id);
    RelayoutGroups();
}

int HandController::CountShown(const HandCardGroup& group) const {
    return fallen.contains(group.GetGroupId()) ? 0 : group.GetCardCount();
}

/// Each group gets a tenth of the width, and of the rest what its cards need.
void HandController::RelayoutGroups() {
    std::ranges::stable_sort(groups, {}, [&](const Ref<HandCardGroup>& group) {
        const int order = GetOrder(group->GetGroupId());
        return order > 0 ? order : std::numeric_limits<int>::max(); // who has no place yet comes last
    });
    int cards = 0;
    int shown = 0;
    for (const auto& group : groups) {
        const int count = CountShown(*group);
        group->GetObject()->SetActive(count > 0);
        group->SetOrder(GetOrder(group->GetGroupId()));
        cards += count;
        shown += count > 0;
    }
    constexpr float least = 0.1f;
    constexpr float gap = 10;
    const float width = groupHolder->GetRectTransform()->GetSize().x;
    float x = 0;
    for (const auto& group : groups) {
        const int count = CountShown(*group);
        if (count == 0) continue;
        const float part = static_cast<float>(count) / static_cast<float>(cards);
        const float share = part * (1 - least * static_cast<float>(shown)) + least;
        group->AlignTo(x + share / 2, width * share - gap);
        x += share;
    }
}
