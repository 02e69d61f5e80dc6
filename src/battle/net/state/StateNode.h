#pragma once

#include "battle/net/state/StateValue.h"

/// A part of the state with fields. Its class is the table of them: a line for each, with the number by which
/// the server knows it. All else follows from that.
///
///     struct StatsState final : StateNode<StatsState> {
///         STATE_FIELD(0, int, Hp);
///         STATE_FIELD(1, int, Speed);
///     };
///     StatsState::OnUpdateHp({this, &Panel::OnHp}); // of all nodes of the class
///     void OnHp(int now, int before, const StatsState& stats);
///
/// A listener still finds the old value in the field.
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
    /// A line of the table.
    template <int number, class T>
    struct Field {
        static constexpr int Number = number;
        using Type = T;
        using Value = StateValue<T>;

        /// Everybody who hears of it, in whatever node.
        static std::vector<Listener<Value>>& Listeners() {
            static std::vector<Listener<Value>> listeners;
            return listeners;
        }

        Value Self::*member;
    };
    template <int number>
    using FieldNumber = std::integral_constant<int, number>;
};

/// Makes the field, and an operation that adds a listener to it. Its result is the listener's place.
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
