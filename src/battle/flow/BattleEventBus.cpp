/*
 * Backs the typed templates of the header with one untyped dispatcher, kept in a scene-bound
 * singleton component so that the listeners of one battle don't carry over into the next. Both
 * functions check for a running battle before they touch that component.
 */
#include "battle/flow/BattleEventBus.h"

#include "app/EventDispatcherBase.h"
#include "app/Main.h"
#include "engine/core/Reflect.h"

/// Holds the listeners for as long as the battle's scene exists.
class CardBattleEventDispatcher : public SingletonComponent<CardBattleEventDispatcher> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

    EventDispatcherBase coreEventDispatcher;
};

REFLECT(CardBattleEventDispatcher, Component) {}

void BattleEventBus::DispatchUntyped(int eventId, const Any& payload) {
    if (!Main::IsInCardBattle()) return;
    CardBattleEventDispatcher::Instance()->coreEventDispatcher.Dispatch(eventId, payload);
}

void BattleEventBus::AddUntypedListener(int eventId, Callback<const Any&> listener) {
    if (!Main::IsInCardBattle()) return;
    CardBattleEventDispatcher::Instance()->coreEventDispatcher.AddListener(eventId, std::move(listener));
}
