#pragma once

#include "models/ResponseData.h"
#include "store/StoreAction.h"

#include <string>

/// Owns one slice of the state: its name, its first value, its stored form, and how actions change it. Real
/// ones derive from SliceReducer, which does what they have in common.
class StateSliceReducer {
public:
    StateSliceReducer(std::string name, Slice defaultValues)
        : name(std::move(name))
        , defaultValues(std::move(defaultValues)) {}
    virtual ~StateSliceReducer() = default;

    /// The slice's next value: the old object itself when nothing changed, else a new one. Called for every
    /// action, so it decides quickly that one is none of its own. May set the action's error.
    virtual Slice Reduce(const Slice& old, StoreAction& action) = 0;

    /// A value of the slice as JSON; reading it back gives the same value.
    virtual std::string ToText(const ResponseData& value) const = 0;

    const std::string name;
    const Slice defaultValues;
};
