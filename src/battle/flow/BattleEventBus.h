#pragma once

#include "battle/flow/BattleEventId.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

/// Connects parts of a battle that don't know each other. Listeners are called in the order in which they
/// were added, until their owners or the battle's scene are destroyed. Outside that scene, both functions do
/// nothing. A payload of the wrong type doesn't compile; listeners that don't need it may leave it out.
///
///     BattleEventBus::AddListener(BattleEventId::OnSetVexoHP, this, &HpBar::OnHp);
///     BattleEventBus::Dispatch(BattleEventId::OnSetVexoHP, FighterHpInfo{id, 120, 0});
namespace BattleEventBus {

void DispatchUntyped(int eventId, const Any& payload);
void AddUntypedListener(int eventId, Callback<const Any&> listener);

template <class... Payload>
void Dispatch(BattleEvent<Payload...> event, const std::type_identity_t<Payload>&... payload) {
    DispatchUntyped(event.id, Any(payload...));
}

template <class... Payload, class Owner, class F>
void AddListener(BattleEvent<Payload...> event, Owner* owner, F operation) {
    const Callback<const Payload&...> listener(owner, std::move(operation));
    const auto unpack = [listener]([[maybe_unused]] const Any& payload) {
        listener(*payload.As<Payload>()...);
    };
    AddUntypedListener(event.id, {owner, unpack});
}

} // namespace BattleEventBus
