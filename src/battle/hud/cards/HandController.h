#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "battle/net/FighterInfo.h"
#include "engine/core/Component.h"

#include <map>
#include <set>
#include <string>
#include <vector>

class HandCardGroup;
class Label;

/// A team's hand. The cards are grouped by fighter, and the fastest fighter's group comes first.
class HandController : public Component, public ICardHolder {
public:
    /// By fighter id, for fighters whose genes come with the battle.
    using GenesMap = std::map<std::string, std::string>;

    void Setup(int team, bool isAlly, GenesMap customGenes);
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnResized() override { RelayoutGroups(); }

private:
    friend Reflection;

    HandCardGroup& GetOrCreateGroup(const std::string& fighterId);
    int GetOrder(const std::string& fighterId) const;
    int CountVisibleCards(const HandCardGroup& group) const;
    void OnSpeedOrder(const std::vector<FighterInfo>& fighters);
    /// Widens the hand while cards have to be dismissed, because the ready button next to it is hidden then.
    void SetWide(bool isWide);
    void RelayoutGroups();
    void AlignGroups();

    Ref<HandCardGroup> sampleHandCardGroup; ///< the template, which is inactive
    Ref<SceneObject> groupHolder;
    Ref<SceneObject> deckDealSlot; ///< where new cards start
    Ref<Label> energyText;         ///< optional; some layouts show the energy elsewhere

    std::vector<Ref<HandCardGroup>> groups;
    std::vector<std::string> speedOrder;
    std::set<std::string> fallenFighters; ///< their cards can't be played and are hidden
    GenesMap customGenesMap;
    float spareWidth = 0; ///< how much SetWide widens the hand
    float extraWidth = 0;
    int lastCardCount = 0;
    int teamIdx = 0;
    int lastEnergy = 0;
    bool isAlly = true;
};
