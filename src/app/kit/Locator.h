#pragma once

#include "engine/core/Object.h"

#include <memory>
#include <utility>

/// Finds a service by its interface. Only one service can be published for each interface:
///
///     Locator<IAudioService>::Set(AudioManager::Instance());
///     if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::CardFlip);
template <class T>
class Locator {
public:
    /// Publishes a service without owning it. Once the service is destroyed, Instance returns null.
    static void Set(Ref<T> service) {
        owned.reset();
        known = std::move(service);
    }
    /// Publishes a service and keeps it alive.
    static void Set(std::shared_ptr<T> service) {
        known = nullptr;
        owned = std::move(service);
    }
    static void Set(std::nullptr_t) { Set(Ref<T>()); }

    /// Null if no service has been published.
    static T* Instance() { return owned ? owned.get() : known.Get(); }

private:
    static inline std::shared_ptr<T> owned;
    static inline Ref<T> known;
};
