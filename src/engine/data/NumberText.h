#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Writes numbers for players, and parses numbers from external text. The device's language has no effect.
namespace NumberText {

/// With thousands separators: 1234567 becomes "1,234,567".
std::string Group(std::int64_t number);
std::string Group(std::uint64_t number);
std::string Group(int number);
/// With a fixed number of decimals, rounding halves to even: 1234.5 with 2 decimals becomes "1,234.50".
std::string Group(double number, int decimals);

/// With leading zeros: for 2 digits, 7 becomes "07" and -7 becomes "-07".
std::string Pad(std::int64_t number, int digits);

/// The shortest text that reads back as the same number: "0.1", "12", "1e+20". Whole numbers below 1e15 never
/// have an exponent.
std::string Plain(double number);
std::string Plain(float number);

/// Parses a text that consists of a number. Blanks around it and a sign are allowed, thousands separators
/// aren't. Returns nothing if the text isn't a number, or doesn't fit into T.
template <class T>
std::optional<T> Parse(std::string_view text);
extern template std::optional<std::int32_t> Parse(std::string_view);
extern template std::optional<std::int64_t> Parse(std::string_view);
extern template std::optional<std::uint32_t> Parse(std::string_view);
extern template std::optional<std::uint64_t> Parse(std::string_view);
extern template std::optional<float> Parse(std::string_view);
extern template std::optional<double> Parse(std::string_view);

/// Rounds to the nearest integer, and halves to the even one. If that is out of range, returns the nearest
/// one that isn't. Returns 0 for NaN.
std::int64_t Round(double number);

} // namespace NumberText
