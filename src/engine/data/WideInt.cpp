#include "engine/data/WideInt.h"

#include "engine/data/Letters.h"

#include <boost/multiprecision/cpp_int.hpp>

/// Calculates in a number that is wide enough for every result, which is then cut to the words of a WideInt.
struct WideIntMath {
    using Number = boost::multiprecision::number<boost::multiprecision::cpp_int_backend<
        1152, 1152, boost::multiprecision::signed_magnitude, boost::multiprecision::unchecked, void>>;

    static Number Get(const WideInt& value) {
        Number number;
        boost::multiprecision::import_bits(number, value.words.begin(), value.words.end(), 64, false);
        return value.negative ? Number(-number) : number;
    }

    static WideInt Make(const Number& number) {
        std::vector<std::uint64_t> words;
        boost::multiprecision::export_bits(Number(abs(number)), std::back_inserter(words), 64, false);
        WideInt value;
        std::copy_n(words.begin(), std::min(words.size(), value.words.size()), value.words.begin());
        value.negative = number < 0 && !value.IsZero();
        return value;
    }
};

namespace {

int DigitOf(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    const char lower = static_cast<char>(digit | ' ');
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : 16;
}

std::optional<WideInt> FromDigits(std::string_view digits, int base) {
    if (digits.empty()) return {};
    WideIntMath::Number number;
    const WideIntMath::Number limit = WideIntMath::Number(1) << 512;
    for (const char digit : digits) {
        if (DigitOf(digit) >= base) return {};
        number = (number * base + DigitOf(digit)) % limit;
    }
    return WideIntMath::Make(number);
}

} // namespace

std::optional<WideInt> WideInt::FromDecimal(std::string_view text) {
    text = Letters::Trim(text);
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+')) text.remove_prefix(1);
    const auto number = FromDigits(text, 10);
    return number && isNegative ? -*number : number;
}

std::optional<WideInt> WideInt::FromHex(std::string_view text) {
    if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
    return FromDigits(text, 16);
}

std::string WideInt::ToDecimal() const {
    return WideIntMath::Get(*this).str();
}

std::string WideInt::ToHex(std::size_t digits) const {
    std::string text = WideIntMath::Get(negative ? -*this : *this).str(0, std::ios::hex);
    std::ranges::transform(text, text.begin(),
                           [](char c) { return c >= 'A' ? static_cast<char>(c | ' ') : c; });
    return text.size() < digits ? std::string(digits - text.size(), '0') + text : text;
}

double WideInt::ToDouble() const {
    return WideIntMath::Get(*this).convert_to<double>();
}

WideInt WideInt::operator-() const {
    WideInt opposite = *this;
    opposite.negative = !negative && !IsZero();
    return opposite;
}

WideInt operator+(const WideInt& a, const WideInt& b) {
    return WideIntMath::Make(WideIntMath::Get(a) + WideIntMath::Get(b));
}
WideInt operator-(const WideInt& a, const WideInt& b) {
    return a + -b;
}
WideInt operator*(const WideInt& a, const WideInt& b) {
    return WideIntMath::Make(WideIntMath::Get(a) * WideIntMath::Get(b));
}
WideInt operator/(const WideInt& a, const WideInt& b) {
    return b.IsZero() ? WideInt() : WideIntMath::Make(WideIntMath::Get(a) / WideIntMath::Get(b));
}
WideInt operator%(const WideInt& a, const WideInt& b) {
    return b.IsZero() ? WideInt() : WideIntMath::Make(WideIntMath::Get(a) % WideIntMath::Get(b));
}

WideInt WideInt::operator<<(unsigned count) const {
    return count < 512 ? WideIntMath::Make(WideIntMath::Get(*this) << count) : WideInt();
}
WideInt WideInt::operator>>(unsigned count) const {
    // The sign is put back afterwards, since a negative number would be shifted towards the lower one.
    const WideInt shifted =
        count < 512 ? WideIntMath::Make(WideIntMath::Get(negative ? -*this : *this) >> count) : WideInt();
    return negative ? -shifted : shifted;
}

std::strong_ordering operator<=>(const WideInt& a, const WideInt& b) {
    if (a.negative != b.negative) return b.negative <=> a.negative;
    const auto order = std::lexicographical_compare_three_way(a.words.rbegin(), a.words.rend(),
                                                              b.words.rbegin(), b.words.rend());
    return a.negative ? 0 <=> order : order;
}
