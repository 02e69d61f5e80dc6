#pragma once

#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"

#include <array>
#include <concepts>
#include <span>
#include <string_view>

/// How the instance of a singleton class is found or created.
enum class SingletonCreateMode {
    ExistsInScene,       ///< found in the scene
    LoadedFromResources, ///< created from a layout
    CreateOnNewObject,
};

/// One mode, or several to try in order: {ExistsInScene, CreateOnNewObject}.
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
    /// Whether the instance is destroyed with its scene, rather than when the client quits.
    bool destroyOnLoad = false;
    /// The layout to load, such as "views/BattleTexts".
    std::string_view resourcesLoadPath;
    /// Whether SetInstance may replace the instance.
    bool allowSetInstance = false;
};

/// The base class of components that exist only once. The first access creates the instance:
///
///     class GuildService : public SingletonComponent<GuildService> {
///     public:
///         static constexpr SingletonAttribute singleton{.destroyOnLoad = true}; // optional
///         ...
///     };
///     GuildService::Instance()->Refresh();
template <class T>
class SingletonComponent : public Component {
public:
    static constexpr SingletonAttribute singleton{};

    /// Null only if the instance can't be created, which is logged. The next access tries again.
    static Ref<T> Instance() {
        TouchInstance();
        return instance;
    }
    static void SetInstance(T* other);
    static bool InstanceExists() { return instance; }
    static void TouchInstance();
    /// Destroys the instance, together with its object if `withObject` is true.
    static void DestroyInstance(bool withObject = true);

protected:
    /// Destroys this component's object if another instance already exists, for example because a later scene
    /// contains one as well. Overrides must call this first.
    void OnCreated() override {
        if (instance && instance != this) GetObject()->Destroy();
    }
    /// The class's own set-up, called once for each instance.
    virtual void InitManager() {}

private:
    static inline Ref<T> instance;
};

namespace SingletonDetail {

/// Finds or creates the component. Logs an error and returns null if that fails.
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
