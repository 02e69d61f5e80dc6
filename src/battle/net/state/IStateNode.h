#pragma once

#include "battle/net/state/StatePath.h"

#include <memory>

class StateReader;

/// A part of the mirrored state that the server can change.
///
/// Listeners are called before a change is made, in the order in which they were added. If one throws, the
/// change isn't made, the remaining listeners aren't called, and the caller gets the exception.
class IStateNode {
public:
    virtual ~IStateNode() = default;

    /// Reads a new value for a field or a list entry, and sets it.
    virtual void ReplaceAt(StateReader& reader, bool shouldNotify) = 0;
    /// Returns the part in this field or entry; null if there is none.
    virtual std::shared_ptr<IStateNode> Nested(int index) = 0;
    /// Creates an empty part of the type that this field or entry holds; null if it doesn't hold parts.
    virtual std::shared_ptr<IStateNode> MakeNested(int index) const = 0;

    StatePath Path;
};

/// A list or a map.
class IStateCollection : public IStateNode {
public:
    virtual void Add(StateReader& reader, bool shouldNotify) = 0;
    virtual void Remove(StateReader& reader, bool shouldNotify) = 0;
};
