#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "battle/net/FighterInfo.h"
#include "engine/core/Component.h"

#include <map>
#include <string>
#include <vector>

class CardPickingSlot;
class LocalizedText;

/// The cards picked for this round: a column for each fighter of both teams, fastest first.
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

    Ref<CardPickingSlot> sampleCardPickingSlot; ///< the template, which is inactive
    Ref<SceneObject> slotHolder;
    Ref<SceneObject> nowhereCardSlot; ///< where cards start that haven't been on screen before
    Ref<LocalizedText> roundText;

    std::map<std::string, Ref<CardPickingSlot>> pickingSlots; ///< by fighter id
    int allyTeam = 0;
    std::map<std::string, std::string> customGenesMap;
};
