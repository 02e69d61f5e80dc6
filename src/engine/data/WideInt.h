#pragma once

#include <array>
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// An integer with a sign and up to 512 bits, for genes and for amounts on a blockchain. A result that is too
/// long loses its highest bits.
class WideInt {
public:
    WideInt() = default;
    template <std::integral T>
    WideInt(T number)
        : words{number < T() ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number)}
        , negative(number < T()) {}

    /// Blanks around the number and a sign are allowed. Returns nothing if the text isn't a number.
    static std::optional<WideInt> FromDecimal(std::string_view text);
    /// Accepts digits in either letter case, with or without "0x". The result is never negative.
    static std::optional<WideInt> FromHex(std::string_view text);

    std::string ToDecimal() const;
    /// Returns lower-case digits without "0x" or a sign, with leading zeros if there are fewer than `digits`.
    std::string ToHex(std::size_t digits = 1) const;
    /// The low 64 bits, without the sign.
    std::uint64_t Low() const { return words[0]; }
    double ToDouble() const;

    bool IsZero() const { return words == Words(); }
    bool IsNegative() const { return negative; }

    WideInt operator-() const;
    friend WideInt operator+(const WideInt& a, const WideInt& b);
    friend WideInt operator-(const WideInt& a, const WideInt& b);
    friend WideInt operator*(const WideInt& a, const WideInt& b);
    /// Rounds towards zero, so the remainder has the sign of `a`. Dividing by zero gives zero.
    friend WideInt operator/(const WideInt& a, const WideInt& b);
    friend WideInt operator%(const WideInt& a, const WideInt& b);
    /// Shifts the absolute value and keeps the sign.
    WideInt operator<<(unsigned count) const;
    WideInt operator>>(unsigned count) const;

    friend bool operator==(const WideInt& a, const WideInt& b) = default;
    friend std::strong_ordering operator<=>(const WideInt& a, const WideInt& b);

private:
    friend struct WideIntMath;
    /// The least significant word comes first.
    using Words = std::array<std::uint64_t, 8>;
    Words words{};
    bool negative = false;
};
