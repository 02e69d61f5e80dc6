#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"

#include <string>

/// The slices of a state by name. Copies share the slices.
class StateDictionary {
public:
    /// Null if there's no such slice.
    Slice GetState(const std::string& name) const {
        const Slice* slice = slices.Find(name);
        return slice ? *slice : nullptr;
    }
    void SetState(const std::string& name, Slice value) { slices[name] = std::move(value); }

    const OrderedMap<std::string, Slice>& GetSlices() const { return slices; }

private:
    OrderedMap<std::string, Slice> slices;
};
