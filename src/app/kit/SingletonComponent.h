#pragma once

#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"

#include <array>
#include <concepts>
#include <span>
#include <string_view>

/// Where the one instance of a singleton class comes from.
enum class SingletonCreateMode {
    ExistsInScene,       ///< an object that a scene brought along
    LoadedFromResources, ///< a layout
    CreateOnNewObject,
};

/// One of them, or several to try in order: {ExistsInScene, CreateOnNewObject}.
class SingletonCreateModes {
public:
    constexpr SingletonCreateModes(SingletonCreateMode first,
                                   std::same_as<SingletonCreateMode> auto... others)
        : all{first, others...}
        , count(1 + sizeof...(others)) {}

    constexpr std::span<const SingletonCreateMode> InOrder() const { return {all.data(), count}; }

private:
    std::array<SingletonCreateMode, 3> all;
    std::size_t count;
};

struct SingletonAttribute {
    SingletonCreateModes mode = SingletonCreateMode::CreateOnNewObject;
    /// Whether it ends with its scene rather than with the client.
    bool destroyOnLoad = false;
    /// The layout to load, such as "views/BattleTexts".
    std::string_view resourcesLoadPath;
    /// Whether SetInstance may put another one in its place.
    bool allowSetInstance = false;
};

/// The base of services that exist once and take part in the frames. The first access makes the instance:
///
///     class GuildService : public SingletonComponent<GuildService> {
///     public:
///         static constexpr SingletonAttribute singleton{.destroyOnLoad = true}; // may be left out
///         ...
///     };
///     GuildService::Instance()->Refresh();
template <class T>
class SingletonComponent : public Component {
public:
    static constexpr SingletonAttribute singleton{};

    /// None only when it can't be made, which is logged; the next access tries again.
    static Ref<T> Instance() {
        TouchInstance();
        return instance;
    }
    static void SetInstance(T* other);
    static bool InstanceExists() { return instance; }
    static void TouchInstance();
    /// With its whole object or without.
    static void DestroyInstance(bool withObject = true);

protected:
    /// Another one than the instance, such as one that a later scene brings along, destroys its object. Who
    /// overrides this calls it first.
    void OnCreated() override {
        if (instance && instance != this) GetObject()->Destroy();
    }
    /// The class's own set-up, once for each instance.
    virtual void InitManager() {}

private:
    static inline Ref<T> instance;
};

namespace SingletonDetail {

/// The component, or none after an error in the log.
Component* Create(const ClassType& type, const SingletonAttribute& attribute);

} // namespace SingletonDetail

template <class T>
void SingletonComponent<T>::TouchInstance() {
    if (instance) return;
    const ClassType& type = *TypeOf<T>().AsClass();
    instance = static_cast<T*>(SingletonDetail::Create(type, T::singleton));
    if (!instance) return;
    Log::Info("InitManager {}", type.name);
    static_cast<SingletonComponent*>(instance.Get())->InitManager();
}

template <class T>
void SingletonComponent<T>::SetInstance(T* other) {
    if (T::singleton.allowSetInstance) {
        instance = other;
    } else {
        Log::Error("{} is not allowed to set instances.  Please set the allowSetInstace flag to true to "
                   "enable this feature.",
                   TypeOf<T>().AsClass()->name);
    }
}

template <class T>
void SingletonComponent<T>::DestroyInstance(bool withObject) {
    if (!instance) return;
    if (withObject) {
        instance->GetObject()->DestroyNow();
    } else {
        SceneObject::DestroyNow(instance);
    }
}
