#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// Describes classes; see Reflect.h. A class declares `friend Reflection;` to describe private members.
struct Reflection;

/// A type's name as it is written in code.
std::string ReadableName(const std::type_info& type);

/// Thrown on access through a Ref that is null. The frame step, event or routine that called the code logs
/// it, and the game continues.
class NullRefError : public std::logic_error {
public:
    explicit NullRefError(const std::type_info& type);
};

/// Remembers whether an object still exists, even after its memory has been freed. Reference-counted: the
/// object and its LifeHandles share it.
class AliveFlag {
public:
    void AddReference() { ++references; }
    void RemoveReference() {
        if (--references == 0) delete this;
    }

    bool alive = true;

private:
    int references = 1;
};

/// Tells whether an object still exists. For an empty handle, IsAlive returns false.
class LifeHandle {
public:
    LifeHandle() = default;
    explicit LifeHandle(AliveFlag* shared)
        : life(shared) {
        if (life) life->AddReference();
    }
    LifeHandle(const LifeHandle& other)
        : LifeHandle(other.life) {}
    LifeHandle(LifeHandle&& other) noexcept
        : life(std::exchange(other.life, nullptr)) {}
    LifeHandle& operator=(LifeHandle other) noexcept {
        std::swap(life, other.life);
        return *this;
    }
    ~LifeHandle() {
        if (life) life->RemoveReference();
    }

    bool IsAlive() const { return life && life->alive; }
    bool IsEmpty() const { return !life; }
    bool operator==(const LifeHandle& other) const = default;

private:
    AliveFlag* life = nullptr;
};

/// Base class of everything that a Ref can refer to or a Callback can belong to: scene objects, components,
/// and services that listen to events. Main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsDestroyed() const { return isDestroyed; }
    LifeHandle GetLife() const;

protected:
    /// From this call on, every Ref to the object is null and none of its callbacks is called, although its
    /// memory isn't freed yet.
    void EndLife();

private:
    mutable AliveFlag* life = nullptr;
    bool isDestroyed = false;
};

/// A reference that becomes null when its object is destroyed. T may also be an interface that the object's
/// class implements. Throws if the target isn't an Object.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to)
        : object(to)
        , life(LifeOf(to)) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : Ref(other.Get()) {}

    T* Get() const { return life.IsAlive() ? object : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const {
        if (!life.IsAlive()) throw NullRefError(typeid(T));
        return object;
    }
    T& operator*() const { return *operator->(); }

    /// Whether the reference was set to an object, even if that has been destroyed since.
    bool WasSet() const { return object; }

private:
    static LifeHandle LifeOf(T* to) {
        if (!to) return {};
        if constexpr (std::is_base_of_v<Object, T>) {
            return to->GetLife();
        } else {
            const auto* known = dynamic_cast<const Object*>(to);
            if (!known)
                throw std::logic_error(ReadableName(typeid(*to)) +
                                       " isn't an Object, so a Ref can't track it");
            return known->GetLife();
        }
    }

    T* object = nullptr;
    LifeHandle life;
};
