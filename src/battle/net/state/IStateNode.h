#pragma once

#include "battle/net/state/StatePath.h"

#include <memory>

class StateReader;

/// A part of the mirrored state to which the server can address changes.
///
/// Listeners hear of a change before it is made, in the order in which they were added. One that throws
/// prevents it: the others don't hear of it, and the error reaches the caller.
class IStateNode {
public:
    virtual ~IStateNode() = default;

    /// Reads one change, of a field or a place in a list, and makes it.
    virtual void ReplaceAt(StateReader& reader, bool shouldNotify) = 0;
    /// The part that lies in a field or place; none when there is none.
    virtual std::shared_ptr<IStateNode> Nested(int index) = 0;
    /// An empty part as it would lie there; none when that can't be known.
    virtual std::shared_ptr<IStateNode> MakeNested(int index) const = 0;

    StatePath Path;
};

/// One that can grow: a list or a map.
class IStateCollection : public IStateNode {
public:
    virtual void Add(StateReader& reader, bool shouldNotify) = 0;
    virtual void Remove(StateReader& reader, bool shouldNotify) = 0;
};
