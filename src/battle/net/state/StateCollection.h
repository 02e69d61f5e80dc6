#pragma once

#include "battle/net/state/StateValue.h"

#include <stdexcept>

/// The common base of lists and maps. Unlike a field's listeners, theirs belong to one object and are
/// destroyed with it.
template <class Self, class T>
class StateCollection : public IStateCollection {
    static_assert(std::is_same_v<T, bool> || std::is_same_v<T, int> || IsStateNode<T>,
                  "StateList can only contain IState elements.");

public:
    using Element = StateValue<T>;
    using UpdateListener = Callback<const Element& /*now*/, const Element& /*before*/, int, const Self&>;
    using AddListener = Callback<const Element&, int /*index*/, const Self&>;
    using RemoveListener = AddListener;

    // These return the listener's index among those of its kind.
    std::size_t OnUpdate(UpdateListener listener) { return Append(updateListeners, std::move(listener)); }
    std::size_t OnAdd(AddListener listener) { return Append(addListeners, std::move(listener)); }
    std::size_t OnRemove(RemoveListener listener) { return Append(removeListeners, std::move(listener)); }

    std::shared_ptr<IStateNode> MakeNested(int) const final {
        if constexpr (IsStateNode<T>) {
            return std::make_shared<T>();
        } else {
            return nullptr;
        }
    }

protected:
    static std::shared_ptr<IStateNode> ToNode(const Element& element) {
        if constexpr (IsStateNode<T>) {
            return element;
        } else {
            throw std::domain_error("a change path goes through a plain value");
        }
    }

    std::vector<UpdateListener> updateListeners;
    std::vector<AddListener> addListeners;
    std::vector<RemoveListener> removeListeners;

private:
    template <class Listener>
    static std::size_t Append(std::vector<Listener>& listeners, Listener listener) {
        listeners.push_back(std::move(listener));
        return listeners.size() - 1;
    }
};
