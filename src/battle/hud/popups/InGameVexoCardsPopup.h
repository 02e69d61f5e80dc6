/*
 * Declares a view bound to one FighterInfo, which it receives through OnBeforeShow. The private
 * helpers divide the content between them: some take the whole fighter, one takes just its id, and
 * the card list is passed on as plain ability strings.
 */
#pragma once

#include "battle/net/FighterInfo.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class CommonCard;
class DynamicVexoFigure;
class Label;
class ScrollView;

/// Shows a fighter of the running battle, with its stats and all its cards.
class InGameVexoCardsPopup : public ViewOf<FighterInfo> {
protected:
    void OnBeforeShow(const FighterInfo& fighter) override;

private:
    friend Reflection;

    void ShowChimera(const std::string& fighterId);
    void ShowVexo(const FighterInfo& fighter, const std::vector<std::string>& abilities);
    void ShowStats(const FighterInfo& fighter);
    void ShowCards(const std::vector<std::string>& abilities);

    Ref<Label> nameText;
    Ref<Label> levelText;
    Ref<Label> healthText;
    Ref<Label> speedText;
    Ref<Label> skillText;
    Ref<Label> moraleText;
    Ref<DynamicVexoFigure> dynamicVexoFigure;
    Ref<ScrollView> cardScrollRect;
    Ref<CommonCard> card; ///< the template for `poolCards`
    std::vector<Ref<CommonCard>> poolCards;
};
