#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "battle/net/FighterInfo.h"
#include "engine/core/Component.h"

#include <map>
#include <string>
#include <vector>

class CardPickingSlot;
class LocalizedText;

/// What is picked for the round: a column for each fighter of both teams, the fastest first, with the cards
/// that it is going to play.
class CardPickingController : public Component, public ICardHolder {
public:
    void Setup(int allyTeam, std::map<std::string, std::string> customGenes);
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    CardPickingSlot& GetOrCreateSlot(const std::string& fighterId, int team);
    void ShowSpeedOrder(const std::vector<FighterInfo>& fighters);

    Ref<CardPickingSlot> sampleCardPickingSlot; ///< switched off
    Ref<SceneObject> slotHolder;
    Ref<SceneObject> nowhereCardSlot; ///< from where cards come that nobody saw before
    Ref<LocalizedText> roundText;

    std::map<std::string, Ref<CardPickingSlot>> pickingSlots; ///< by fighter
    int allyTeam = 0;
    std::map<std::string, std::string> customGenesMap;
};
