#pragma once

#include <boost/multiprecision/cpp_int.hpp>

#include <string>
#include <string_view>

/// The data of a contract's call in hexadecimal digits, a word of 64 after the other. Contracts write down
/// what they expect and compare: so a client's own way of writing is checked by another one.
namespace CallData {

using Number = boost::multiprecision::uint256_t;

/// Decimal digits, or hexadecimal ones after "0x", such as an address.
Number Parse(std::string_view text);

std::string Word(const Number& number);
std::string Word(std::string_view text);
/// How many bytes there are, then they themselves, filled up to whole words.
std::string Bytes(std::string_view digits);

/// The word at that place; refuses data that end before it.
Number WordAt(std::string_view data, std::size_t place);
/// The lower 20 bytes as a wallet is written.
std::string ToAddress(const Number& word);

} // namespace CallData
