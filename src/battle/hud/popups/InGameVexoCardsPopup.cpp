/*
 * Fills the popup with one fighter's figure, stats and cards. OnBeforeShow looks up the abilities
 * once, because a Vexo's figure may be built from the same list that ShowCards displays. The id
 * decides between ShowChimera and ShowVexo, while stats and cards take the same path for both.
 * Without battle data the list is empty, and the name and stats are still filled in.
 */
#include "battle/hud/popups/InGameVexoCardsPopup.h"

#include "app/kit/Locator.h"
#include "app/util/CommonUtil.h"
#include "battle/net/IBattleDataProcessor.h"
#include "battle/net/RustBattleState.h"
#include "config/TextKeys.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SkeletonGraphic.h"
#include "localization/LocText.h"
#include "models/creatures/ChimeraData.h"
#include "models/creatures/FighterIdUtil.h"
#include "ui/cards/CommonCard.h"
#include "ui/figures/DynamicVexoFigure.h"

#include <algorithm>
#include <fmt/ranges.h>

REFLECT(InGameVexoCardsPopup, BaseUIView) {
    FIELDS(nameText, levelText, healthText, speedText, skillText, moraleText, dynamicVexoFigure,
           cardScrollRect, card);
}

/// Returns the sprite names of the fighter's cards.
static std::vector<std::string> FindAbilities(const std::string& fighterId) {
    const auto* battle = Locator<IBattleDataProcessor>::Instance();
    const auto state = battle ? battle->CurrentBattleData() : nullptr;
    std::vector<std::string> abilities;
    if (!state) return abilities;
    // An id that doesn't parse as a number is looked up as 0.
    for (const int packedId : state->GetFighterCardIds(NumberText::Parse<int>(fighterId).value_or(0)))
        abilities.push_back(BattleCardInfo::SpriteNameFromPackedId(packedId));
    return abilities;
}

/// Scales down chimeras that are taller than their frame.
static void FitIntoFrame(SkeletonGraphic* figure) {
    constexpr float maxHeight = 2.4f;
    const auto top = figure ? figure->GetSkeleton().FindPosition("@hp-bar") : std::nullopt;
    if (!top || top->y <= maxHeight) return;
    Transform* transform = figure->GetTransform();
    // A marker at a height of 3 gives the factor 2.4 / 3 = 0.8. It multiplies the present scale,
    // which keeps the figure's proportions.
    transform->SetLocalScale(transform->GetLocalScale() * (maxHeight / top->y));
}

void InGameVexoCardsPopup::OnBeforeShow(const FighterInfo& fighter) {
    const std::vector<std::string> abilities = FindAbilities(fighter.id);
    if (FighterIdUtil::IsNonPlayerId(fighter.id)) {
        ShowChimera(fighter.id);
    } else {
        ShowVexo(fighter, abilities);
    }
    ShowStats(fighter);
    ShowCards(abilities);
}

void InGameVexoCardsPopup::ShowChimera(const std::string& fighterId) {
    const auto* chimeras = Locator<ChimeraDataDictionary>::Instance();
    const std::string name = FighterIdUtil::GetChimeraName(fighterId);
    const auto* chimera = chimeras ? chimeras->GetById(name) : nullptr;
    // The alias is handed over along with the text key; it is empty if the dictionary or the entry
    // is missing.
    nameText->SetText(LocText::Get(TextKeys::Prefix::ChimeraName + name, chimera ? chimera->aliasName : ""));
    dynamicVexoFigure->SetData(fighterId);
    // This has to follow SetData, so that the new figure is the one measured.
    FitIntoFrame(dynamicVexoFigure->GetSkeleton());
}

void InGameVexoCardsPopup::ShowVexo(const FighterInfo& fighter, const std::vector<std::string>& abilities) {
    nameText->SetText("Vexo #" + fighter.id);
    // Without custom genes, the figure is described by the card sprite names, joined in the form
    // a,b,c.
    if (fighter.customGenes.empty()) {
        dynamicVexoFigure->SetData(fighter.id, fmt::format("{}", fmt::join(abilities, ",")));
    } else {
        dynamicVexoFigure->SetDataCustom(fighter.id, fighter.customGenes);
    }
}

void InGameVexoCardsPopup::ShowStats(const FighterInfo& fighter) {
    const bool isVexo = !FighterIdUtil::IsNonPlayerId(fighter.id);
    // A Vexo with level 0 is shown as level 1, while a chimera's 0 stays 0.
    const int level = isVexo ? std::max(fighter.characterLevel, 1) : fighter.characterLevel;
    levelText->SetText(LocText::Format("locid.shortlevel", {level}));
    healthText->SetText(std::to_string(fighter.baseHp));
    speedText->SetText(std::to_string(fighter.baseSpeed));
    skillText->SetText(std::to_string(fighter.baseSkill));
    moraleText->SetText(std::to_string(fighter.baseMorale));
}

void InGameVexoCardsPopup::ShowCards(const std::vector<std::string>& abilities) {
    const auto showCard = [](CommonCard& view, const std::string& ability) {
        constexpr float height = 410;
        view.ResizeByHeight(height);
        view.SetInfo(Locator<CardRegistry>::Instance()->GetDefaultCard(ability));
    };
    // The views are kept in poolCards for the next fighter, so showCard has to set whatever
    // depends on the ability.
    CommonUtil::ShowCachedViews<CommonCard>(card, abilities, poolCards, showCard);
    constexpr Vec2 topLeft = {0, 1};
    // The list may still be scrolled from the fighter shown before.
    cardScrollRect->SetValue(topLeft);
}
