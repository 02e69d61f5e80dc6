#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Numbers as players read them, and numbers out of foreign texts, the same in every language of the device.
namespace NumberText {

/// With thousands separators: 1234567 as "1,234,567".
std::string Group(std::int64_t number);
std::string Group(std::uint64_t number);
std::string Group(int number);
/// With exactly so many decimals, halves to the even neighbour: 1234.5 as "1,234.50".
std::string Group(double number, int decimals);

/// With zeros in front, up to so many digits: 7 as "07", -7 as "-07".
std::string Pad(std::int64_t number, int digits);

/// As short as it reads back to the same number, never with an exponent below 1e15: "0.1", "12", "1e+20".
std::string Plain(double number);
std::string Plain(float number);

/// The number that the whole text spells; blanks around it and a sign are allowed, separators are not. None
/// when it is no number or doesn't fit into the type.
template <class T>
std::optional<T> Parse(std::string_view text);
extern template std::optional<std::int32_t> Parse(std::string_view);
extern template std::optional<std::int64_t> Parse(std::string_view);
extern template std::optional<std::uint32_t> Parse(std::string_view);
extern template std::optional<std::uint64_t> Parse(std::string_view);
extern template std::optional<float> Parse(std::string_view);
extern template std::optional<double> Parse(std::string_view);

/// The nearest whole number, halves to the even neighbour; the nearest that fits when it is out of range.
std::int64_t Round(double number);

} // namespace NumberText
