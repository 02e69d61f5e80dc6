#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// Describes classes; see Reflect.h. A class whose private members it needs says `friend Reflection;`.
struct Reflection;

/// A type's name as written in the code.
std::string ReadableName(const std::type_info& type);

/// Thrown when code reaches through a Ref whose object is gone. Whoever called into the game's code (a frame
/// step, an event, a routine) logs it and goes on.
class NoneError : public std::logic_error {
public:
    explicit NoneError(const std::type_info& type);
};

/// What is known of an object's existence. It outlives the object for as long as anybody asks.
class Life {
public:
    void AddReference() { ++references; }
    void RemoveReference() {
        if (--references == 0) delete this;
    }

    bool alive = true;

private:
    int references = 1;
};

/// A share in a Life, for those who must not call into the dead. An empty one counts as dead.
class LifeHandle {
public:
    LifeHandle() = default;
    explicit LifeHandle(Life* shared)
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
    Life* life = nullptr;
};

/// Anything that others may refer to or be called back on, and that can end before they do: scene objects,
/// components, and services that leave listeners behind. Main thread only.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsDestroyed() const { return isDestroyed; }
    LifeHandle GetLife() const;

protected:
    /// From here on every Ref reads as none and no callback arrives, though the memory is still there.
    void EndLife();

private:
    mutable Life* life = nullptr;
    bool isDestroyed = false;
};

/// A reference that reads as none once its object is destroyed. T may also be an interface that the object's
/// class implements; what is no Object at all is refused with an exception.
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
        if (!life.IsAlive()) throw NoneError(typeid(T));
        return object;
    }
    T& operator*() const { return *operator->(); }

    /// True for a reference that had an object, whether or not it still exists.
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
