/*
 * Converts numbers to text and back. Group and Pad give a layout for display, while Plain keeps
 * the exact value in a short form. Parse accepts a text only if all of it, apart from blanks
 * around it and a leading plus, is one number that the type can hold.
 */
#include "engine/data/NumberText.h"

#include "engine/data/Letters.h"

#include <charconv>
#include <cmath>
#include <fmt/core.h>

namespace {

/// Inserts a comma before each group of three digits, starting from the decimal point or the end.
std::string Separate(std::string digits) {
    const std::size_t first = digits.starts_with('-') ? 1 : 0;
    std::size_t at = std::min(digits.find('.'), digits.size());
    // With "-1234567.5", `at` goes from 8 to 5 to 2, which gives "-1,234,567.5". Counting from
    // `first` keeps a comma from directly following the minus, as in "-123".
    while (at > first + 3) {
        at -= 3;
        digits.insert(at, 1, ',');
    }
    return digits;
}

template <class T>
std::string PlainText(T number) {
    // std::to_chars would choose 1e+05 for 100000, so whole numbers below 1e15 are written as
    // integers. Others get the shortest text that reads back as the same number.
    if (std::abs(number) < T(1e15) && number == std::trunc(number)) {
        return std::to_string(static_cast<std::int64_t>(number));
    }
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

} // namespace

std::string NumberText::Group(std::int64_t number) {
    return Separate(std::to_string(number));
}
std::string NumberText::Group(std::uint64_t number) {
    return Separate(std::to_string(number));
}
std::string NumberText::Group(int number) {
    return Group(std::int64_t{number});
}
std::string NumberText::Group(double number, int decimals) {
    return Separate(fmt::format("{:.{}f}", number, decimals));
}

std::string NumberText::Pad(std::int64_t number, int digits) {
    // The width includes the minus, so Pad(-5, 2) asks for 3 and gives "-05".
    return fmt::format("{:0{}}", number, number < 0 ? digits + 1 : digits);
}

std::string NumberText::Plain(double number) {
    return PlainText(number);
}
std::string NumberText::Plain(float number) {
    return PlainText(number);
}

template <class T>
std::optional<T> NumberText::Parse(std::string_view text) {
    text = Letters::Trim(text);
    // std::from_chars accepts a minus, but no plus.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T number{};
    const char* end = text.data() + text.size();
    const auto [stopped, error] = std::from_chars(text.data(), end, number);
    // Leftovers such as the px in "12px" make the whole text invalid.
    if (error != std::errc() || stopped != end) return {};
    // "nan" and "inf" aren't accepted, since nobody can calculate with them.
    if constexpr (std::floating_point<T>) {
        if (!std::isfinite(number)) return {};
    }
    return number;
}
// The template is defined in this file, so other files can link only with the types listed here.
template std::optional<std::int32_t> NumberText::Parse(std::string_view);
template std::optional<std::int64_t> NumberText::Parse(std::string_view);
template std::optional<std::uint32_t> NumberText::Parse(std::string_view);
template std::optional<std::uint64_t> NumberText::Parse(std::string_view);
template std::optional<float> NumberText::Parse(std::string_view);
template std::optional<double> NumberText::Parse(std::string_view);

std::int64_t NumberText::Round(double number) {
    if (std::isnan(number)) return 0;
    const double whole = std::nearbyint(number);
    // Casting a double that is out of range is undefined. 2^63 is the first value too large, while
    // -2^63 still fits, hence >= here but < below.
    if (whole >= 0x1p63) return INT64_MAX;
    if (whole < -0x1p63) return INT64_MIN;
    return static_cast<std::int64_t>(whole);
}
