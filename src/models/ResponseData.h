#pragma once

#include <memory>
#include <string_view>

/// The base class for the values of the store's slices. Once a value is in the store, it is never modified,
/// only replaced by a new one. So a slice has changed if and only if the pointer to its value has. The same
/// applies to shared records in a value's lists.
class ResponseData {
public:
    virtual ~ResponseData() = default;

    /// The name of this kind of value, such as "LoginData".
    virtual std::string_view GetName() const = 0;
};

/// A slice's value.
using Slice = std::shared_ptr<const ResponseData>;
