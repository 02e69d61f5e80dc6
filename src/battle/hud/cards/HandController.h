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

/// The cards that a team has in its hand. Each fighter's lie together, and the fastest fighter's first.
class HandController : public Component, public ICardHolder {
public:
    using GenesMap = std::map<std::string, std::string>; ///< by fighter, where a battle brings its own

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
    /// While cards are thrown away, there is no ready button beside them.
    void SetWide(bool isWide);
    void RelayoutGroups();
    void AlignGroups();

    Ref<HandCardGroup> sampleHandCardGroup; ///< switched off
    Ref<SceneObject> groupHolder;
    Ref<SceneObject> deckDealSlot; ///< where new cards come from
    Ref<Label> energyText;         ///< none where it is seen elsewhere

    std::vector<Ref<HandCardGroup>> groups;
    std::vector<std::string> speedOrder;
    std::set<std::string> fallenFighters; ///< Nobody plays their cards.
    GenesMap customGenesMap;
    float spareWidth = 0; ///< by which it can be wider then
    float extraWidth = 0;
    int lastCardCount = 0;
    int teamIdx = 0;
    int lastEnergy = 0;
    bool isAlly = true;
};
