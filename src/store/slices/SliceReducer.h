#pragma once

#include "engine/data/JsonRecord.h"
#include "store/StoreState.h"
#include "store/actions/StoreActionType.h"
#include "store/slices/Reducers.h"
#include "store/slices/StoredSlices.h"

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

/// What all reducers have in common: the name, removing and restoring the slice, and starting anew with
/// another player. Each adds what server answers make of its slice (LoginStateReducer is an example) and has
/// a line in Reducers.cpp and a selector in StoreState, which its own file defines with SLICE:
///
///     class PlayerStatReducer final : public SliceReducer<PlayerStatReducer, PlayerStatData> {
///     public:
///         static constexpr const char* key = "-playerStat.json";
///
///     private:
///         Value Next(const Value& old, StoreAction& action) override;
///     };
///
///     SLICE(PlayerStatReducer, GetPlayerStat);
///
///     PlayerStatReducer::Value PlayerStatReducer::Next(const Value& old, StoreAction& action) {
///         if (!action.Is(StoreActionType::GetPlayerStats)) return old;
///         const auto next = Parse(action.answer);
///         if (!next) return old;
///         next->updatedAt = Date::Now();
///         return next;
///     }
template <class Self, class Data>
class SliceReducer : public StateSliceReducer {
public:
    using Model = Data;
    using Value = std::shared_ptr<const Model>;

    // A reducer may declare these anew.
    /// What belongs to the player. It starts empty when another one signs in.
    static constexpr bool isPersonal = true;
    /// Comes back after a restart, if it was stored. Other slices always start from their defaults.
    static constexpr bool isRestored = true;

    /// The slice's name, under which it is also stored. Stays what it was at the first call.
    static const std::string& Name() {
        static const std::string name = StoredSlices::NameOf(Self::key);
        return name;
    }

    SliceReducer()
        : StateSliceReducer(Name(), std::make_shared<Model>()) {}

    Slice Reduce(const Slice& old, StoreAction& action) override {
        if (action.Is(StoreActionType::Nothing)) return old;
        if (Self::isPersonal && action.playerChanged) {
            StoredSlices::Delete(name);
            return defaultValues;
        }
        if (Self::isPersonal && action.isOfEarlierPlayer) return old;
        if (action.Is(StoreActionType::RemoveData))
            return action.Get<std::string>("stateName") == name ? defaultValues : old;
        const Value value = std::static_pointer_cast<const Model>(old);
        if (action.Is(StoreActionType::RestoreData)) {
            const Any* text = Self::isRestored ? action.parameters.Find(name) : nullptr;
            return text ? Restore(value, text->Get<std::string>()) : old;
        }
        return action.error ? NextAfterError(value, action) : Next(value, action);
    }

    std::string ToText(const ResponseData& value) const override {
        return JsonRecord::ToText(static_cast<const Model&>(value));
    }

protected:
    /// The slice's next value after an action of its own that has succeeded; `old` itself after any other,
    /// and when the answer says nothing that it can use.
    virtual Value Next(const Value& old, StoreAction& action) = 0;
    /// After one that has failed.
    virtual Value NextAfterError(const Value& old, StoreAction&) { return old; }

    /// The value from its stored form; `old` when that can't be read.
    virtual Value Restore(const Value& old, const std::string& text) {
        const auto stored = Parse(text);
        return stored ? stored : old;
    }

    /// An answer, or the stored form, as a new value, still to be changed; none when there is none or it
    /// can't be read. What it leaves out is as in `known`.
    static std::shared_ptr<Model> Parse(const JsonRecord::Source auto& from, const Model& known = Model()) {
        auto read = std::make_shared<Model>(known);
        return JsonRecord::Fill(*read, from) ? read : nullptr;
    }
};

/// For records in a slice, of which an answer may tell only what has changed or what its list shows: the rest
/// stays as it is known. None when there is none in the answer.
template <class Record>
std::optional<Record> ReadUpdated(const Record* known, const Json& update) {
    std::optional<Record> record(known ? *known : Record());
    if (!JsonRecord::Fill(*record, update)) record.reset();
    return record;
}

template <class Reducer>
ReducerPtr MakeReducer() {
    return std::make_unique<Reducer>();
}

template <class Reducer>
std::shared_ptr<const typename Reducer::Model> StoreState::Get() const {
    auto slice = std::dynamic_pointer_cast<const typename Reducer::Model>(GetState(Reducer::Name()));
    if (!slice) throw std::logic_error("the store has no slice " + Reducer::Name());
    return slice;
}

/// Once in a reducer's own file, so that no other has to compile it: what Reducers.cpp and StoreState
/// declare.
#define SLICE(Reducer, Selector)                                                                             \
    template ReducerPtr MakeReducer<Reducer>();                                                              \
    std::shared_ptr<const Reducer::Model> StoreState::Selector() const {                                     \
        return Get<Reducer>();                                                                               \
    }                                                                                                        \
    static_assert(true)
