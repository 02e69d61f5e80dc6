#pragma once

#include <memory>
#include <string_view>

/// The base of everything that the store keeps as the value of a slice. Whoever shows one keeps the pointer
/// and sees by it whether the slice has changed: a value is never written to once it is in the store, a new
/// one takes its place. The same goes for shared records in its lists.
class ResponseData {
public:
    virtual ~ResponseData() = default;

    /// The model's own name.
    virtual std::string_view GetName() const = 0;
};

/// A slice's value.
using Slice = std::shared_ptr<const ResponseData>;
