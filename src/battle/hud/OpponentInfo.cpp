/*
 * Listens for changes to the number of cards in a hand and writes the count of one team, whose
 * number the layout can set, ignoring events of other teams.
 */
#include "battle/hud/OpponentInfo.h"

#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(OpponentInfo, Component) {
    FIELDS(teamNo, handCardCountText);
}

void OpponentInfo::OnCreated() {
    const auto showCount = [this](const TeamValueInfo& info) {
        if (info.teamNo == teamNo) handCardCountText->SetText(std::to_string(info.value));
    };
    BattleEventBus::AddListener(BattleEventId::OnUpdateActiveCardCount, this, showCount);
}
