#pragma once

#include "engine/core/Object.h"

/// An Object, or a reference to one. std::derived_from can't be asked about a lambda that is being compiled.
template <class T>
concept AnyObject = requires(const std::remove_reference_t<T>* object) {
    static_cast<const Object*>(object);
};

/// What the promises of Routine and Task have in common: a coroutine that is a member function of an Object,
/// or whose first parameter is a reference to one, never goes on after the object's end. It is dropped then.
class MemberPromise {
public:
    MemberPromise() = default;
    /// The compiler hands over `this` and the parameters.
    template <AnyObject First, class... Others>
    explicit MemberPromise(const First& first, const Others&...)
        : owner(first.GetLife()) {}

    bool IsOwnerGone() const { return !owner.IsEmpty() && !owner.IsAlive(); }

private:
    LifeHandle owner;
};
