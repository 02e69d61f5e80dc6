#pragma once

#include "battle/flow/BattleEventId.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

/// How pieces of a battle talk that don't know each other. Listeners are called in the order in which they
/// came, until their owners end or the battle's scene does. Outside that scene nothing is heard and nobody
/// listens.
///
///     BattleEventBus::AddListener(BattleEventId::OnSetVexoHP, this, &HpBar::OnHp);
///     BattleEventBus::Dispatch(BattleEventId::OnSetVexoHP, FighterHpInfo{id, 120, 0});
namespace BattleEventBus {

void Dispatch(BattleEventId event, const Any& payload = {});

void AddListener(BattleEventId event, Callback<const Any&> listener);
template <class Owner, class F>
void AddListener(BattleEventId event, Owner* owner, F operation) {
    AddListener(event, Callback<const Any&>(owner, std::move(operation)));
}

} // namespace BattleEventBus
