#pragma once

#include <array>
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A whole number with a sign and up to 512 binary digits, such as genes and amounts on a chain. What would
/// be longer loses its highest digits.
class WideInt {
public:
    WideInt() = default;
    template <std::integral T>
    WideInt(T number)
        : words{number < T() ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number)}
        , negative(number < T()) {}

    /// Digits, with blanks around them and a sign allowed. None when the text is no number.
    static std::optional<WideInt> FromDecimal(std::string_view text);
    /// Digits in either letter case, after 0x or not. Never negative.
    static std::optional<WideInt> FromHex(std::string_view text);

    std::string ToDecimal() const;
    /// Lower-case digits without 0x, with zeros in front up to so many. The sign is not written.
    std::string ToHex(std::size_t digits = 1) const;
    /// The lowest 64 binary digits, without the sign.
    std::uint64_t Low() const { return words[0]; }
    double ToDouble() const;

    bool IsZero() const { return words == Words(); }
    bool IsNegative() const { return negative; }

    WideInt operator-() const;
    friend WideInt operator+(const WideInt& a, const WideInt& b);
    friend WideInt operator-(const WideInt& a, const WideInt& b);
    friend WideInt operator*(const WideInt& a, const WideInt& b);
    /// Cuts towards zero; the rest has the sign of `a`. Dividing by zero gives zero.
    friend WideInt operator/(const WideInt& a, const WideInt& b);
    friend WideInt operator%(const WideInt& a, const WideInt& b);
    /// Shifts the digits and keeps the sign.
    WideInt operator<<(unsigned count) const;
    WideInt operator>>(unsigned count) const;

    friend bool operator==(const WideInt& a, const WideInt& b) = default;
    friend std::strong_ordering operator<=>(const WideInt& a, const WideInt& b);

private:
    friend struct WideIntMath;
    /// The lowest first.
    using Words = std::array<std::uint64_t, 8>;
    Words words{};
    bool negative = false;
};
