#pragma once

#include "engine/data/Json.h"

#include <string>
#include <string_view>

/// Writes the data of contract calls as the chain reads them, in hexadecimal digits after "0x":
///
///     ABI::EncodeFunctionData("function transfer(address _to, uint256 _value) returns (bool)",
///                             Json{{"_to", receiver}, {"_value", amount.ToDecimal()}});
///
/// The values are an object with a member for each parameter, or a list in the order of the parameters. A
/// tuple is an object, an array a list, bytes and addresses are hexadecimal texts. Numbers may be texts too:
/// decimal, or hexadecimal after "0x" in two's complement, so that a large positive one begins with "0x0".
///
/// Whatever doesn't fit throws std::invalid_argument.
namespace ABI {

/// The call of a function: its selector and the arguments.
std::string EncodeFunctionData(std::string_view signature, const Json& values);

/// The arguments alone.
std::string EncodeAbiParameters(std::string_view signature, const Json& values);

} // namespace ABI
