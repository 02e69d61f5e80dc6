#pragma once

#include <boost/multiprecision/cpp_int.hpp>

#include <string>
#include <string_view>

/// The data of a contract call: hexadecimal digits, in words of 64 digits. Contracts encode the call that
/// they expect and compare it with the client's, so two independent encoders are checked against each other.
namespace CallData {

using Number = boost::multiprecision::uint256_t;

/// Parses decimal digits, or hexadecimal ones after "0x", such as an address.
Number Parse(std::string_view text);

std::string Word(const Number& number);
std::string Word(std::string_view text);
/// Encodes bytes: their count, then the bytes themselves, padded to whole words.
std::string Bytes(std::string_view digits);

/// Returns the word at index `place`. Throws if the data ends before it.
Number WordAt(std::string_view data, std::size_t place);
/// Formats a word as a wallet's address. Throws if it has more than 20 bytes.
std::string ToAddress(const Number& word);

} // namespace CallData
