#pragma once

#include "engine/core/Object.h"

/// An Object, or a reference to one. std::derived_from can't test this: it needs a complete type, and the
/// type of a lambda is incomplete while its body is compiled.
template <class T>
concept AnyObject = requires(const std::remove_reference_t<T>* object) {
    static_cast<const Object*>(object);
};

/// The common base of the promises of Routine and Task. If a coroutine is a member function of an Object, or
/// its first parameter is a reference to one, it ends with that object instead of being resumed.
class MemberPromise {
public:
    MemberPromise() = default;
    /// The compiler passes the coroutine's `this` and its parameters.
    template <AnyObject First, class... Others>
    explicit MemberPromise(const First& first, const Others&...)
        : owner(first.GetLife()) {}

    bool IsOwnerGone() const { return !owner.IsEmpty() && !owner.IsAlive(); }

private:
    LifeHandle owner;
};
