#pragma once

#include "models/ResponseData.h"
#include "store/StoreAction.h"

#include <string>

/// Defines one slice of the state: its name, its default value, how it is saved, and how actions change it.
/// Derive from SliceReducer, which implements the common parts.
class StateSliceReducer {
public:
    StateSliceReducer(std::string name, Slice defaultValues)
        : name(std::move(name))
        , defaultValues(std::move(defaultValues)) {}
    virtual ~StateSliceReducer() = default;

    /// Returns the slice's next value: `old` itself if nothing has changed, or else a new object. Called for
    /// every action, so it should quickly skip those that don't concern it. May set the action's error.
    virtual Slice Reduce(const Slice& old, StoreAction& action) = 0;

    /// Converts a value of the slice to JSON, from which it can be restored.
    virtual std::string ToText(const ResponseData& value) const = 0;

    const std::string name;
    const Slice defaultValues;
};
