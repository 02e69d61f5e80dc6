#pragma once

#include "engine/core/Object.h"

#include <memory>
#include <utility>

/// Where start-up publishes the services that others know only by their interface: one place for each type.
///
///     Locator<IAudioService>::Set(AudioManager::Instance());
///     if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySound(SoundNames::CardFlip);
template <class T>
class Locator {
public:
    /// Publishes a service that somebody else owns, such as a component. It reads as none once it is gone.
    static void Set(Ref<T> service) {
        owned.reset();
        known = std::move(service);
    }
    /// Publishes a service and keeps it.
    static void Set(std::shared_ptr<T> service) {
        known = nullptr;
        owned = std::move(service);
    }
    static void Set(std::nullptr_t) { Set(Ref<T>()); }

    /// None while nobody has set it.
    static T* Instance() { return owned ? owned.get() : known.Get(); }

private:
    static inline std::shared_ptr<T> owned;
    static inline Ref<T> known;
};
