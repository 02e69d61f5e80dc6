#pragma once

#include "engine/data/Json.h"

#include <string>
#include <string_view>

/// Encodes the data of calls to blockchain contracts, as "0x" and hex digits:
///
///     ABI::EncodeFunctionData("function transfer(address _to, uint256 _value) returns (bool)",
///                             Json{{"_to", receiver}, {"_value", amount.ToDecimal()}});
///
/// `values` is an object with a member for each parameter, or a list in the order of the parameters. Tuples
/// are objects, arrays are lists, and bytes and addresses are hex strings. Numbers may also be strings,
/// either decimal or as "0x" and hex digits in two's complement: a positive number whose first digit is 8 or
/// higher needs a leading 0.
///
/// Throws std::invalid_argument if a value doesn't fit its parameter.
namespace ABI {

/// Encodes a function call: the function's selector and the arguments.
std::string EncodeFunctionData(std::string_view signature, const Json& values);

/// Encodes only the arguments.
std::string EncodeAbiParameters(std::string_view signature, const Json& values);

} // namespace ABI
