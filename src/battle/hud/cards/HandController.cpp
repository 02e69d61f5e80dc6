/*
 * Lays out a team's cards in groups, one per fighter, and keeps them in step with the battle's
 * events. AddCard finds or creates the fighter's group, while events change the speed order, the
 * fallen fighters or the hand's width. These paths end in RelayoutGroups, which sorts the groups,
 * hides those with nothing to show and hands out places through AlignGroups. Setup has to come
 * before the first card, since a group takes its genes and side only when it is created.
 */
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
        // A fighter with 0 HP but last stand turns left still counts as standing, so its cards
        // stay.
        const bool isFallen = info.hp <= 0 && info.lastStandTurns <= 0;
        // An unchanged state stops here, because a relayout restarts the groups' glides.
        if (isFallen == fallenFighters.contains(info.vexoId)) return;
        if (isFallen) {
            fallenFighters.insert(info.vexoId);
        } else {
            fallenFighters.erase(info.vexoId);
        }
        RelayoutGroups();
    });
    BattleEventBus::AddListener(OnBeginDissmissCards, this, [this] { SetWide(true); });
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this] { SetWide(false); });
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, [this] { SetWide(false); });
    BattleEventBus::AddListener(OnUpdateEnergy, this, [this](const TeamValueInfo& info) {
        if (info.teamNo != teamIdx || !energyText) return;
        energyText->SetText(std::to_string(info.value));
        const int energyBefore = std::exchange(lastEnergy, info.value);
        // Only a gain makes a sound, such as from 2 to 4; spending energy is silent.
        if (info.value > energyBefore)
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
    // This is a world position, so it has to be set after the change of parent.
    view.GetRootTransform()->SetPosition(from ? *from : deckDealSlot->GetTransform()->GetPosition());
    view.AutoReturn();
    RelayoutGroups();
}

/// Notices cards that have left the hand, so that the others can close the gap.
void HandController::OnFrame() {
    int count = 0;
    for (const auto& group : groups) count += group->GetCardCount();
    const int countBefore = std::exchange(lastCardCount, count);
    // Only a drop matters here, as AddCard has already made room for new cards.
    if (count < countBefore) RelayoutGroups();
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
    const float widthBefore = std::exchange(extraWidth, isWide ? spareWidth : 0);
    RectTransform& rect = *groupHolder->GetRectTransform();
    // Only the difference is added, so repeated calls don't add up. With a spare width of 200, two
    // calls with true add 200 and then 0, and false takes the 200 away again.
    rect.SetSizeDelta(rect.GetSizeDelta() + Vec2(extraWidth - widthBefore, 0));
    RelayoutGroups();
}

int HandController::GetOrder(const std::string& fighterId) const {
    const auto found = std::ranges::find(speedOrder, fighterId);
    // Ranks start at 1, so that 0 can stand for a fighter that is missing from the order.
    return found == speedOrder.end() ? 0 : static_cast<int>(found - speedOrder.begin()) + 1;
}

void HandController::OnSpeedOrder(const std::vector<FighterInfo>& fighters) {
    // An empty list keeps the last known order.
    if (fighters.empty()) return;
    speedOrder.clear();
    for (const FighterInfo& fighter : fighters) speedOrder.push_back(fighter.id);
    RelayoutGroups();
}

int HandController::CountVisibleCards(const HandCardGroup& group) const {
    return fallenFighters.contains(group.GetGroupId()) ? 0 : group.GetCardCount();
}

void HandController::RelayoutGroups() {
    // The sort is stable, so groups without a rank, which share one key, keep their order among
    // themselves.
    std::ranges::stable_sort(groups, {}, [&](const Ref<HandCardGroup>& group) {
        const int order = GetOrder(group->GetGroupId());
        return order > 0 ? order : std::numeric_limits<int>::max(); // fighters without a rank come last
    });
    for (const auto& group : groups) {
        group->GetObject()->SetActive(CountVisibleCards(*group) > 0);
        group->SetOrder(GetOrder(group->GetGroupId()));
    }
    AlignGroups();
}

/// Each group gets a tenth of the width, and a share of the rest in proportion to its number of cards.
void HandController::AlignGroups() {
    int allCards = 0;
    int visibleGroups = 0;
    for (const auto& group : groups) {
        const int cards = CountVisibleCards(*group);
        allCards += cards;
        if (cards > 0) ++visibleGroups;
    }
    constexpr float minShare = 0.1f;
    constexpr float gap = 10;
    const float width = groupHolder->GetRectTransform()->GetSize().x;
    // What is left once each visible group has its tenth. Two groups with 3 and 1 cards leave 0.8,
    // so they get 0.75 * 0.8 + 0.1 = 0.7 and 0.25 * 0.8 + 0.1 = 0.3, which add up to 1.
    const float sharedByCards = 1 - minShare * static_cast<float>(visibleGroups);
    float x = 0; // like `share`, a part of the whole width
    for (const auto& group : groups) {
        const int cards = CountVisibleCards(*group);
        // This also keeps the division below from running when there are no cards at all.
        if (cards == 0) continue;
        const float partOfCards = static_cast<float>(cards) / static_cast<float>(allCards);
        const float share = partOfCards * sharedByCards + minShare;
        // The anchor is the group's centre. In a hand 1000 wide, shares of 0.7 and 0.3 give
        // centres at 0.35 and 0.85 and widths of 690 and 290.
        group->AlignTo(x + share / 2, width * share - gap);
        x += share;
    }
}
