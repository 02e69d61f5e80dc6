/*
 * Shows one Vexo, and lets the player choose between the basic and the evolved card of a part.
 * Show stores the Vexo and OnFillData fills all widgets from it, again if the store gets other
 * genes later. `normalCards` and `lv2Cards` are parallel: the same index, called slot, is the same
 * part. The choice is stored only in the cards' selected state, from which GetSelectedCards and
 * GetPartOptions read it. Show resets it, so SetSelectedParts has to be called after Show.
 */
#include "roster/HomeVexoDetailView.h"

#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesDecoder.h"
#include "store/GameServerAPI.h"
#include "ui/cards/CommonPartEntry.h"
#include "ui/cards/NormalCard.h"
#include "ui/creatures/GuildVexoBadge.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"

#include <algorithm>

REFLECT(HomeVexoDetailView, BaseUIView) {
    FIELDS(content, avatar, gxpBar, guildVexo, idText, hpText, speedText, skillText, moraleText, partEntries,
           normalCards, lv2Cards);
}

void HomeVexoDetailView::OnFirstFrame() {
    Follow<GenesData>(this, &HomeVexoDetailView::OnGenesChanged);
}

void HomeVexoDetailView::OnBeforeShow(const VexoData& data) {
    // Data without genes is treated like no Vexo, which leaves the panel empty.
    Show(data.genes.empty() ? std::nullopt : std::optional(data));
}

static std::string FindKnownGenes(const std::optional<VexoData>& vexo) {
    return vexo ? GameServerAPI::Store()->GetGenes()->GetVexoGenes(vexo->id) : "";
}

void HomeVexoDetailView::Show(const std::optional<VexoData>& shown) {
    GetObject()->SetActive(true);
    vexo = shown;
    isChoosing = false;
    OnFillData();
    // The cards are reused for each Vexo, so they may still be selected from the previous one.
    for (const auto* cards : {&normalCards, &lv2Cards}) {
        for (const Ref<NormalCard>& card : *cards) card->SetSelected(false);
    }
}

void HomeVexoDetailView::OnGenesChanged() {
    // If the caller passed other genes than those in the store, keep the caller's.
    if (!vexo || vexo->genes != knownGenes || FindKnownGenes(vexo) == knownGenes) return;
    // Only reached if the shown genes are the ones the store had before, and it has others now.
    vexo = GameServerAPI::Store()->GetGenes()->GetVexoData(vexo->id);
    // Fills the widgets without going through Show, so the player's choice of cards is kept.
    OnFillData();
}

void HomeVexoDetailView::OnFillData() {
    // Has to be updated with every fill, since OnGenesChanged compares it with the store to notice
    // new genes.
    knownGenes = FindKnownGenes(vexo);
    content->SetActive(vexo.has_value());
    if (!vexo) return;
    FillParts();
    // The list reports its selection whenever it's loaded, which mustn't restart the figure's animation.
    const std::string id = std::to_string(vexo->id);
    // Both the ID and the genes have to match, since the genes of the same Vexo can change.
    // Without genes, the figure is always set again.
    const bool isShownAlready =
        !vexo->genes.empty() && avatar->GetVexoId() == id && avatar->GetGenesStr() == vexo->genes;
    constexpr bool isPlaying = true;
    if (!isShownAlready) avatar->SetData(*vexo, isPlaying);
    gxpBar->Setup(vexo->id);
    guildVexo->Setup(vexo->id);
    idText->SetText("#" + id);
    CommonExtensions::SetText(hpText, vexo->hp);
    CommonExtensions::SetText(speedText, vexo->speed);
    CommonExtensions::SetText(skillText, vexo->skill);
    CommonExtensions::SetText(moraleText, vexo->morale);
}

// `i` counts all parts, but `slot` only those with a card. If the parts 2 to 5 have abilities,
// they get the slots 0 to 3. `lv2Cards` needs at least as many elements as `normalCards`, because
// only the latter's size is checked.
void HomeVexoDetailView::FillParts() {
    const std::vector<PartData>& parts = vexo->GetLooks().parts;
    std::size_t slot = 0;
    for (std::size_t i = 0; i < partEntries.size(); ++i) {
        // Entries beyond the Vexo's parts are hidden.
        partEntries[i]->GetObject()->SetActive(i < parts.size());
        if (i >= parts.size()) continue;
        partEntries[i]->SetInfo(parts[i]);
        if (!parts[i].IsAbility() || slot == normalCards.size()) continue;
        FillSlot(slot, parts[i]);
        ++slot;
    }
}

void HomeVexoDetailView::FillSlot(std::size_t slot, const PartData& part) {
    auto* abilities = Locator<AbilityCardInfoDictionary>::Instance();
    PartData basicPart = part;
    constexpr int basicLevel = 1;
    constexpr int evolvedLevel = 2;
    const bool isEvolved = part.level == evolvedLevel;
    if (isEvolved) {
        basicPart.level = basicLevel;
        // Undoes the evolution in the copy, to find the ability of the basic card: a value of
        // EvolvedPartOffset + 3 becomes 3. `part` stays as it is for the card of level 2.
        basicPart.partValue -= GenesDecoder::EvolvedPartOffset;
    }
    if (const auto* info = abilities->GetCardInfo(basicPart.GetAbilityId()))
        normalCards[slot]->ForceAbilityInfo(*info);
    normalCards[slot]->onClicked.Set(this, [this, slot] { ChooseCard(slot, basicLevel); });
    // Null if the part isn't evolved or the dictionary doesn't know its ability. Either way, the
    // second card is hidden.
    const auto* level2Info = isEvolved ? abilities->GetCardInfo(part.GetAbilityId()) : nullptr;
    // The card itself may keep the ability of an earlier Vexo, so FindAbility checks whether this
    // parent is active.
    lv2Cards[slot]->GetObject()->GetParent()->SetActive(level2Info);
    if (level2Info) lv2Cards[slot]->ForceAbilityInfo(*level2Info);
    lv2Cards[slot]->onClicked.Set(this, [this, slot] { ChooseCard(slot, evolvedLevel); });
}

void HomeVexoDetailView::ChooseCard(std::size_t slot, int level) {
    // While the Vexo is only being viewed, clicks don't select anything.
    if (!isChoosing) return;
    // Sets both cards of the slot, so that exactly one is selected.
    normalCards[slot]->SetSelected(level == 1);
    lv2Cards[slot]->SetSelected(level == 2);
}

/// Returns the ability of a visible card, or an empty string.
static std::string FindAbility(const NormalCard& card) {
    const auto* info = card.GetAbilityCardInfo();
    return info && card.GetObject()->GetParent()->IsActive() ? info->abilityId : "";
}

// The result has one element for each slot, in order. It's an empty string if the slot shows no
// ability.
std::vector<std::string> HomeVexoDetailView::GetSelectedCards() const {
    std::vector<std::string> selected;
    for (std::size_t i = 0; i < normalCards.size(); ++i) {
        const std::string level2Ability = FindAbility(*lv2Cards[i]);
        // The evolved card counts only if it's visible and selected. In all other cases the basic
        // one is returned, even if it isn't selected.
        const bool isLevel2 = !level2Ability.empty() && lv2Cards[i]->IsSelected();
        selected.push_back(isLevel2 ? level2Ability : FindAbility(*normalCards[i]));
    }
    return selected;
}

void HomeVexoDetailView::SetSelectedParts(const std::vector<std::string>& abilityIds) {
    isChoosing = true;
    const auto isChosen = [&](const NormalCard& card) {
        return std::ranges::count(abilityIds, FindAbility(card)) > 0;
    };
    // If nothing has been chosen yet, the basic cards are used.
    for (const Ref<NormalCard>& card : normalCards) card->SetSelected(abilityIds.empty() || isChosen(*card));
    // A hidden card has an empty ability, which would match an empty string in `abilityIds`, such
    // as GetSelectedCards can return.
    for (const Ref<NormalCard>& card : lv2Cards)
        card->SetSelected(!FindAbility(*card).empty() && isChosen(*card));
}

// Needs a call of SetSelectedParts first. After Show alone, no basic card is selected, so each
// part that has one would be reported as evolved.
PartOptions HomeVexoDetailView::GetPartOptions() const {
    PartOptions options;
    for (const auto& [name, option] :
         {std::pair("-mouth-", &options.mouth), std::pair("-horn-", &options.horn),
          std::pair("-back-", &options.back), std::pair("-tail-", &options.tail)}) {
        // The ability's ID contains the type of its part, with a hyphen on both sides. If no basic
        // card matches, the option is 0.
        const auto basicCard = std::ranges::find_if(normalCards, [&](const Ref<NormalCard>& card) {
            return FindAbility(*card).find(name) != std::string::npos;
        });
        // One card of each part is selected: the basic one or that of level 2.
        const bool isEvolved = basicCard != normalCards.end() && !(*basicCard)->IsSelected();
        *option = isEvolved ? 1 : 0;
    }
    return options;
}
