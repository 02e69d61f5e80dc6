/*
 * Passes the home's messages to a dispatcher that is held by a component of the home's scene. Emit
 * and AddListener turn to it only while the home is the active scene.
 */
#include "app/HomeEvents.h"

#include "app/EventDispatcherBase.h"
#include "app/Main.h"
#include "engine/core/Reflect.h"

/// Holds the listeners for as long as the home's scene exists.
class HomeEventDispatcher : public SingletonComponent<HomeEventDispatcher> {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

    EventDispatcherBase coreEventDispatcher;
};

REFLECT(HomeEventDispatcher, Component) {}

void HomeEvents::Emit(HomeEventId event, const Any& payload) {
    if (!Main::IsInHome()) return;
    HomeEventDispatcher::Instance()->coreEventDispatcher.Dispatch(static_cast<int>(event), payload);
}

void HomeEvents::AddListener(HomeEventId event, Callback<const Any&> listener) {
    if (!Main::IsInHome()) return;
    HomeEventDispatcher::Instance()->coreEventDispatcher.AddListener(static_cast<int>(event),
                                                                     std::move(listener));
}

void HomeEvents::RemoveListener(HomeEventId event, const Callback<const Any&>& listener) {
    // Asks for the dispatcher and not for the active scene, so that a listener can still be
    // removed when IsInHome is already false, for instance while the client quits.
    if (!HomeEventDispatcher::InstanceExists()) return;
    HomeEventDispatcher::Instance()->coreEventDispatcher.RemoveListener(static_cast<int>(event), listener);
}
