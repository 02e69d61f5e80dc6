#include "battle/net/state/BattleState.h"

#include "app/Main.h"
#include "battle/net/RushWrapper.h"

#include <utility>

namespace {

constexpr int fieldLimit = 16; // Higher than the field numbers of all classes

/// Calls `operation` with the field that has this number. Returns false if the class has no such field.
template <class Node, class F>
bool VisitField(int number, F operation) {
    // This is a `switch` over the field numbers. STATE_FIELD(3, …) declares a GetField whose parameter has
    // the type integral_constant<int, 3>, so all numbers are tried, and those without a GetField are skipped.
    const auto visit = [&](auto candidate) {
        if constexpr (requires { Node::GetField(candidate); }) {
            if (number == candidate) operation(Node::GetField(candidate));
            return number == candidate;
        } else {
            return false;
        }
    };
    const auto visitAny = [&]<int... candidates>(std::integer_sequence<int, candidates...>) {
        return (visit(std::integral_constant<int, candidates>()) || ...);
    };
    return visitAny(std::make_integer_sequence<int, fieldLimit>());
}

} // namespace

template <class Self>
std::shared_ptr<Self> StateNode<Self>::Deserialize(StateReader& reader, const StatePath& path) {
    auto node = std::make_shared<Self>();
    node->Path = path;
    reader.ReadLength();
    constexpr bool shouldNotify = false; // listeners learn only of changes
    for (int fieldsLeft = reader.ReadCount(); fieldsLeft > 0; fieldsLeft--)
        node->ReplaceAt(reader, shouldNotify);
    return node;
}

template <class Self>
void StateNode<Self>::ReplaceAt(StateReader& reader, bool shouldNotify) {
    const int tag = reader.ReadVarInt();
    const int number = tag >> 3; // the lower bits tell how the value is stored
    const bool isKnown = VisitField<Self>(number, [&]<class F>(F field) {
        auto& self = static_cast<Self&>(*this);
        auto value = ReadStateValue<typename F::Type>(reader, Path.Child(F::Number));
        // Listeners are called before the change, while the state still has the old value.
        if (shouldNotify) NotifyListeners(F::Listeners(), value, self.*field.member, self);
        self.*field.member = std::move(value);
    });
    if (!isKnown) reader.SkipValue(tag);
}

template <class Self>
std::shared_ptr<IStateNode> StateNode<Self>::Nested(int index) {
    std::shared_ptr<IStateNode> found;
    VisitField<Self>(index, [&]<class F>(F field) {
        if constexpr (IsStateNode<typename F::Type>) found = static_cast<Self&>(*this).*field.member;
    });
    return found;
}

template <class Self>
std::shared_ptr<IStateNode> StateNode<Self>::MakeNested(int index) const {
    std::shared_ptr<IStateNode> made;
    VisitField<Self>(index, [&]<class F>(F) {
        if constexpr (IsStateNode<typename F::Type>) made = std::make_shared<typename F::Type>();
    });
    return made;
}

template <class Self>
void StateNode<Self>::CleanStateListeners() {
    for (int i = 0; i < fieldLimit; i++) VisitField<Self>(i, []<class F>(F) { F::Listeners().clear(); });
}

template class StateNode<ArtifactState>;
template class StateNode<BattleState>;
template class StateNode<BonusesLevel>;
template class StateNode<BuffState>;
template class StateNode<CardState>;
template class StateNode<CurrentEffectState>;
template class StateNode<CursedState>;
template class StateNode<FighterState>;
template class StateNode<FighterVisual>;
template class StateNode<RoundState>;
template class StateNode<StatsState>;
template class StateNode<TeamState>;
template class StateNode<TurnState>;

template <class... Nodes>
static void CleanListeners() {
    (Nodes::CleanStateListeners(), ...);
}

void RushWrapper::CleanAllEvents() {
    CleanListeners<BattleState, BonusesLevel, BuffState, CardState, FighterState, RoundState, TeamState,
                   TurnState, StatsState, CurrentEffectState, ArtifactState, CursedState>();
}

namespace {

enum Operation { Whole, Replace, Add, Remove };

/// The part of the state that a change applies to.
struct Target {
    /// If the part doesn't exist, this is an empty substitute. It takes the change and is then discarded, so
    /// that the reader ends up at the next operation. Null if the part's type is unknown.
    std::shared_ptr<IStateNode> node;
    bool exists;
};

Target ReadTarget(const std::shared_ptr<BattleState>& root, StateReader& reader) {
    Target target{.node = root ? root : std::make_shared<BattleState>(), .exists = root != nullptr};
    for (int stepsLeft = reader.ReadVarUShort(); stepsLeft > 0; stepsLeft--) {
        const int step = reader.ReadVarUShort();
        if (!target.node) continue; // of unknown type, so the remaining steps are only skipped
        std::shared_ptr<IStateNode> next = target.node->Nested(step);
        if (!next) {
            target.exists = false;
            next = target.node->MakeNested(step); // a substitute, needed only to read the change
        }
        target.node = next;
    }
    return target;
}

void ApplyChange(const Target& target, StateReader& reader, int operation) {
    const auto collection = std::dynamic_pointer_cast<IStateCollection>(target.node);
    if (operation == Replace && target.node) {
        target.node->ReplaceAt(reader, target.exists);
    } else if (operation == Replace) { // in a node of unknown type
        const int tag = reader.ReadVarInt();
        reader.SkipValue(tag);
    } else if (!collection) {
        throw std::domain_error("a change to an unknown list");
    } else if (operation == Add) {
        collection->Add(reader, target.exists);
    } else {
        collection->Remove(reader, target.exists);
    }
}

} // namespace

bool StartsWithFullState(StateReader& reader) {
    return reader.PeekVarInt() == Whole;
}

bool ApplyStateOps(std::shared_ptr<BattleState>& root, StateReader& reader, bool fullStateOnly) {
    bool hasOperations = false;
    // Each call applies either full states or changes, and stops before the first operation of the other
    // kind.
    while (!reader.IsAtEnd() && StartsWithFullState(reader) == fullStateOnly) {
        const int operation = reader.ReadVarInt();
        if (operation == Whole) {
            Main::TrackingLog("BattleState.Deserialize");
            root = BattleState::Deserialize(reader);
        } else if (operation == Replace || operation == Add || operation == Remove) {
            const Target target = ReadTarget(root, reader);
            ApplyChange(target, reader, operation);
        } // all others are unknown and ignored
        hasOperations = true;
    }
    return hasOperations;
}
