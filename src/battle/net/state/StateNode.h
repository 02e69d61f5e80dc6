#pragma once

#include "battle/net/state/StateValue.h"

/// A part of the mirrored state with named fields. Each class lists its fields, with the numbers that the
/// server uses for them:
///
///     struct StatsState final : StateNode<StatsState> {
///         STATE_FIELD(0, int, Hp);
///         STATE_FIELD(1, int, Speed);
///     };
///     StatsState::OnUpdateHp({this, &Panel::OnHp}); // for all StatsState objects
///     void OnHp(int now, int before, const StatsState& stats);
///
/// While a listener runs, the field still has its old value.
template <class Node>
class StateNode : public IStateNode {
public:
    using Self = Node;
    template <class T>
    using Listener = Callback<const T& /*now*/, const T& /*before*/, const Self& /*container*/>;

    static std::shared_ptr<Self> Deserialize(StateReader& reader, const StatePath& path = StatePath::Root);
    static void CleanStateListeners();

    void ReplaceAt(StateReader& reader, bool shouldNotify) final;
    std::shared_ptr<IStateNode> Nested(int index) final;
    std::shared_ptr<IStateNode> MakeNested(int index) const final;

protected:
    /// Describes one of the fields.
    template <int number, class T>
    struct Field {
        static constexpr int Number = number;
        using Type = T;
        using Value = StateValue<T>;

        /// The field's listeners, which are shared by all objects of the class.
        static std::vector<Listener<Value>>& Listeners() {
            static std::vector<Listener<Value>> listeners;
            return listeners;
        }

        Value Self::*member;
    };
    template <int number>
    using FieldNumber = std::integral_constant<int, number>;
};

/// Defines a field, and a function that adds a listener to it and returns the listener's index.
#define STATE_FIELD(number, Type, Name)                                                                      \
    static constexpr Field<number, Type> GetField(FieldNumber<number>) {                                     \
        return {&Self::Name};                                                                                \
    }                                                                                                        \
    static std::size_t OnUpdate##Name(Listener<StateValue<Type>> listener) {                                 \
        auto& listeners = Field<number, Type>::Listeners();                                                  \
        listeners.push_back(std::move(listener));                                                            \
        return listeners.size() - 1;                                                                         \
    }                                                                                                        \
    StateValue<Type> Name {}
