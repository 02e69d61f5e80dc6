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

/// The common base of all reducers: names the slice, removes and restores it, and resets it for another
/// player. Each reducer only implements how actions change its slice. It also needs a line in Reducers.cpp, a
/// getter in StoreState, and SLICE in its own file, which defines that getter:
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

    // Reducers can redefine these two.
    /// Whether the slice belongs to the player. If so, it is reset when another player signs in.
    static constexpr bool isPersonal = true;
    /// Whether a saved slice is restored after a restart. If not, it always starts with its default value.
    static constexpr bool isRestored = true;

    /// The slice's name, under which it is also saved. It can contain the environment's name, so the
    /// environment must be set before the first call. Later changes have no effect.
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
    /// Returns the slice's next value after a successful action. Returns `old` itself if the action doesn't
    /// concern the slice, or if the answer can't be used.
    virtual Value Next(const Value& old, StoreAction& action) = 0;
    /// The same after a failed action.
    virtual Value NextAfterError(const Value& old, StoreAction&) { return old; }

    /// Restores the slice from its saved form. Returns `old` if that can't be read.
    virtual Value Restore(const Value& old, const std::string& text) {
        const auto stored = Parse(text);
        return stored ? stored : old;
    }

    /// Reads an answer or a saved slice. Fields that it doesn't contain are copied from `known`. Null if it
    /// can't be read.
    static std::shared_ptr<Model> Parse(const JsonRecord::Source auto& from, const Model& known = Model()) {
        auto read = std::make_shared<Model>(known);
        return JsonRecord::Fill(*read, from) ? read : nullptr;
    }
};

/// Reads a record from an answer that may contain only some of its fields. The others are copied from
/// `known`, which may be null. Empty if `update` isn't a record.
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

/// Defines what Reducers.cpp and StoreState declare for a reducer. Use it once, in the reducer's own .cpp
/// file, so that other files don't have to include the reducer.
#define SLICE(Reducer, Selector)                                                                             \
    template ReducerPtr MakeReducer<Reducer>();                                                              \
    std::shared_ptr<const Reducer::Model> StoreState::Selector() const {                                     \
        return Get<Reducer>();                                                                               \
    }                                                                                                        \
    static_assert(true)
