#pragma once

#include "engine/data/JsonRecord.h"
#include "store/StateSliceReducer.h"
#include "store/actions/StoreActionType.h"
#include "store/slices/StoredSlices.h"

#include <memory>
#include <optional>
#include <string>

/// What all reducers have in common: the name, removing and restoring the slice, and starting anew with
/// another player. Each adds what server answers make of its slice (LoginStateReducer is an example) and has
/// a line in Reducers.cpp and a selector in StoreState:
///
///     class PlayerStatReducer final : public SliceReducer<PlayerStatReducer, PlayerStatData> {
///     public:
///         static constexpr const char* key = "-playerStat.json";
///
///     private:
///         Value Next(const Value& old, StoreAction& action) override;
///     };
///
///     PlayerStatReducer::Value PlayerStatReducer::Next(const Value& old, StoreAction& action) {
///         if (!action.Is(StoreActionType::GetPlayerStats)) return old;
///         const auto next = Parse(action.response);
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
        if (Self::isPersonal && action.isOtherPlayer) {
            StoredSlices::Delete(name);
            return defaultValues;
        }
        if (Self::isPersonal && action.isOfEarlierPlayer) return old;
        const Value value = std::static_pointer_cast<const Model>(old);
        if (action.Is(StoreActionType::RemoveData))
            return action.GetText("stateName") == name ? defaultValues : old;
        if (!action.Is(StoreActionType::RestoreData)) return Next(value, action);
        const Any* text = Self::isRestored ? action.parameters.Find(name) : nullptr;
        return text ? Restore(value, text->Get<std::string>()) : old;
    }

    std::string ToText(const ResponseData& value) const override {
        return JsonRecord::ToText(static_cast<const Model&>(value));
    }

protected:
    /// The slice's next value after an action of its own; `old` itself after any other, and when the request
    /// failed.
    virtual Value Next(const Value& old, StoreAction& action) = 0;

    /// The value from its stored form; `old` when that can't be read.
    virtual Value Restore(const Value& old, const std::string& text) {
        const auto stored = Parse(text);
        return stored ? stored : old;
    }

    /// An answer as a new value, still to be changed; none when there is no answer or it can't be read.
    static std::shared_ptr<Model> Parse(const std::optional<std::string>& text) {
        auto read = std::make_shared<Model>();
        return text && JsonRecord::Fill(*read, *text) ? read : nullptr;
    }
};
