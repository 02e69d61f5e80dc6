#pragma once

#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <vector>

/// A function together with the object that owns it. Calling it does nothing once the owner is destroyed. Two
/// callbacks are equal if they have the same owner and member function, or if one is a copy of the other. If
/// a function has an owner, it may also take no parameters, and then ignores the arguments.
///
///     Callback<int> picked(this, &ShopView::OnPicked);
///     Callback<int> changed(this, [this](int index) { Show(index); });
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    /// A function without an owner, which is always called.
    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Callback> && std::is_invocable_v<F&, Args...>)
        Callback(F&& operation)
        : call(std::make_shared<Function<std::decay_t<F>>>(std::forward<F>(operation))) {}

    template <class Owner, class F>
    requires std::is_base_of_v<Object, Owner> Callback(Owner* owner, F operation)
        : life(owner ? owner->GetLife() : LifeHandle())
        , hasOwner(true) {
        if constexpr (std::is_member_function_pointer_v<F>) {
            call = std::make_shared<Member<Owner, F>>(owner, operation);
        } else {
            call = std::make_shared<Function<F>>(std::move(operation));
        }
    }

    explicit operator bool() const { return call && (!hasOwner || life.IsAlive()); }

    void operator()(Args... args) const {
        if (!*this) return;
        const std::shared_ptr<Call> running = call; // a copy, since the call may replace this callback
        running->Run(args...);
    }

    bool operator==(const Callback& other) const {
        return call == other.call || (call && other.call && life == other.life && call->Equals(*other.call));
    }
    bool operator==(std::nullptr_t) const { return !*this; }

    /// Whether the two are equal, or have the same owner and come from the same lambda expression, whatever
    /// it has captured.
    bool IsSameOperation(const Callback& other) const {
        return *this == other ||
               (call && other.call && life == other.life && call->IsSameLambda(*other.call));
    }

private:
    struct Call {
        virtual ~Call() = default;
        virtual void Run(Args... args) = 0;
        virtual bool Equals(const Call&) const { return false; }
        virtual bool IsSameLambda(const Call&) const { return false; }
    };

    /// Whether F is an instance of a class template, such as std::function. Unlike the type of a lambda, such
    /// a type doesn't identify the function.
    template <class F>
    struct IsTemplate : std::false_type {};
    template <template <class...> class F, class... Params>
    struct IsTemplate<F<Params...>> : std::true_type {};

    template <class F>
    struct Function final : Call {
        explicit Function(F f)
            : function(std::move(f)) {}
        void Run(Args... args) override {
            if constexpr (std::is_invocable_v<F&, Args...>) {
                std::invoke(function, args...);
            } else {
                std::invoke(function);
            }
        }
        bool IsSameLambda(const Call& other) const override {
            return std::is_class_v<F> && !IsTemplate<F>::value && typeid(*this) == typeid(other);
        }
        F function;
    };

    template <class Owner, class F>
    struct Member final : Call {
        Member(Owner* o, F f)
            : owner(o)
            , function(f) {}
        void Run(Args... args) override {
            if constexpr (std::is_invocable_v<F, Owner*, Args...>) {
                std::invoke(function, owner, args...);
            } else {
                std::invoke(function, owner);
            }
        }
        bool Equals(const Call& other) const override {
            if (typeid(*this) != typeid(other)) return false;
            const auto& same = static_cast<const Member&>(other);
            return owner == same.owner && function == same.function;
        }
        Owner* owner;
        F function;
    };

    std::shared_ptr<Call> call;
    LifeHandle life;
    bool hasOwner = false;
};

/// An event that others can listen to. Raising it calls the listeners that it has at that moment, in the
/// order in which they were added. If one throws, that is logged and the others are still called. A listener
/// may add and remove listeners, destroy their owners, and even destroy the event itself.
///
/// Clear keeps the listeners that a layout has bound.
template <class... Args>
class Event {
public:
    using Listener = Callback<Args...>;

    void Add(Listener listener) { Append({std::move(listener), nullptr}); }
    template <class Owner, class F>
    void Add(Owner* owner, F operation) {
        Add(Listener(owner, std::move(operation)));
    }

    /// Adds a listener, and removes an equal one. Here, lambdas are equal if they have the same owner and
    /// come from the same line of code. So if several objects run that line, pass an owner; otherwise, they'd
    /// replace each other's listeners.
    void Set(Listener listener) {
        RemoveLast([&](const Listener& other) { return other.IsSameOperation(listener); });
        Add(std::move(listener));
    }
    template <class Owner, class F>
    void Set(Owner* owner, F operation) {
        Set(Listener(owner, std::move(operation)));
    }

    /// Removes the last listener that is equal and wasn't bound by a layout.
    void Remove(const Listener& listener) {
        RemoveLast([&](const Listener& other) { return other == listener; });
    }
    template <class Owner, class F>
    void Remove(Owner* owner, F operation) {
        Remove(Listener(owner, std::move(operation)));
    }

    void Clear() {
        if (entries) std::erase_if(WritableEntries(), [](const Entry& entry) { return !entry.binding; });
    }

    /// Adds a listener that a layout binds. `binding` describes it, so that copies of the object can be bound
    /// the same way.
    void AddFromLayout(Listener listener, std::shared_ptr<const void> binding) {
        Append({std::move(listener), std::move(binding)});
    }
    std::vector<std::shared_ptr<const void>> GetBindings() const {
        std::vector<std::shared_ptr<const void>> found;
        if (!entries) return found;
        for (const Entry& entry : *entries) {
            if (entry.binding) found.push_back(entry.binding);
        }
        return found;
    }

    bool IsEmpty() const {
        return !entries || std::none_of(entries->begin(), entries->end(),
                                        [](const Entry& e) { return bool(e.listener); });
    }

    void operator()(Args... args) const {
        const std::shared_ptr<const Entries> called = entries;
        if (!called) return;
        for (const Entry& entry : *called) {
            try {
                entry.listener(args...);
            } catch (...) {
                Log::Exception("An event listener failed");
            }
        }
    }

private:
    struct Entry {
        Listener listener;
        std::shared_ptr<const void> binding;
    };
    using Entries = std::vector<Entry>;

    template <class Test>
    void RemoveLast(Test test) {
        if (!entries) return;
        const auto found = std::find_if(entries->rbegin(), entries->rend(), [&](const Entry& entry) {
            return !entry.binding && test(entry.listener);
        });
        if (found == entries->rend()) return;
        const auto index = std::distance(entries->begin(), found.base()) - 1;
        Entries& list = WritableEntries();
        list.erase(list.begin() + index);
    }

    void Append(Entry entry) {
        Entries& list = WritableEntries();
        // Before the list grows, remove listeners whose owners are destroyed. Otherwise, a long-lived event
        // would collect them.
        if (list.size() == list.capacity()) std::erase_if(list, [](const Entry& e) { return !e.listener; });
        list.push_back(std::move(entry));
    }

    /// Returns the list for writing. If a call is iterating over it, replaces it with a copy first.
    Entries& WritableEntries() {
        if (!entries) {
            entries = std::make_shared<Entries>();
        } else if (entries.use_count() > 1) {
            entries = std::make_shared<Entries>(*entries);
        }
        return *entries;
    }

    std::shared_ptr<Entries> entries;
};
