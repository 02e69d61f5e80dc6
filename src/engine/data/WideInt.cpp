/*
 * Does signed arithmetic on integers whose magnitude is an array of 64-bit words, lowest first,
 * with the sign in a separate flag. Most operators widen their operands with Get, let Boost
 * calculate, and return through Make, which cuts the result. Hex conversion, right shift and
 * comparison work on the words directly. Zero must not be marked negative, since comparison looks
 * at the signs first.
 */
#include "engine/data/WideInt.h"

#include "engine/data/Letters.h"

#include <boost/multiprecision/cpp_int.hpp>

/// Calculates with a type that is wide enough for every result, and then cuts the result to 512 bits.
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
        constexpr bool HighestFirst = false;
        boost::multiprecision::export_bits(Number(abs(number)), std::back_inserter(words), 64, HighestFirst);
        WideInt value;
        std::copy_n(words.begin(), std::min(words.size(), value.words.size()), value.words.begin());
        // Tested after the cut: -2^512 leaves only zero words, so it must lose its sign as well.
        value.negative = number < 0 && !value.IsZero();
        return value;
    }
};

namespace {

constexpr std::size_t HexDigitsInWord = 16;

// Returns 16 for anything that isn't a hex digit, so callers compare with their base. Setting the
// bit of ' ' turns 'A' to 'F' into lower case.
int DigitOf(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    const char lower = static_cast<char>(digit | ' ');
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : 16;
}

} // namespace

std::optional<WideInt> WideInt::FromDecimal(std::string_view text) {
    text = Letters::Trim(text);
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+')) text.remove_prefix(1);
    if (text.empty()) return {};
    WideIntMath::Number number;
    const WideIntMath::Number limit = WideIntMath::Number(1) << 512;
    for (const char digit : text) {
        if (DigitOf(digit) >= 10) return {};
        // Reducing at every digit keeps the number below 2^512, so the next step stays far within
        // Number however long the text is.
        number = (number * 10 + DigitOf(digit)) % limit; // drops the bits that don't fit
    }
    const WideInt value = WideIntMath::Make(number);
    return isNegative ? -value : value;
}

// Accepts neither a sign nor blanks, and returns nothing for a bare "0x".
std::optional<WideInt> WideInt::FromHex(std::string_view text) {
    if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
    if (text.empty()) return {};
    // Genes are parsed so often that their digits go straight into the words.
    // The lowest word comes first, so the digits are taken from the end of the text.
    WideInt value;
    for (std::size_t i = 0; !text.empty(); ++i) {
        // Takes up to 16 digits from the end: a text of 20 digits gives 16 for the first word,
        // then 4 for the second.
        const std::string_view digits = text.substr(text.size() - std::min(text.size(), HexDigitsInWord));
        text.remove_suffix(digits.size());
        std::uint64_t word = 0;
        for (const char digit : digits) {
            const int number = DigitOf(digit);
            if (number >= 16) return {};
            word = word << 4 | static_cast<std::uint64_t>(number);
        }
        // Digits beyond the highest word are dropped, but were still checked above.
        if (i < value.words.size()) value.words[i] = word;
    }
    return value;
}

std::string WideInt::ToDecimal() const {
    return WideIntMath::Get(*this).str();
}

// Writes the magnitude without its sign. `digits` is a minimum: 0x1f gives "001f" for 4 digits and
// "1f" for 1.
std::string WideInt::ToHex(std::size_t digits) const {
    std::string text; // begins with the lowest digit until it is reversed
    for (const std::uint64_t word : words) {
        for (std::size_t place = 0; place < HexDigitsInWord; ++place)
            text += "0123456789abcdef"[word >> (place * 4) & 15];
    }
    // If there are only zeros, npos + 1 is 0.
    const std::size_t needed = text.find_last_not_of('0') + 1;
    text.resize(std::max({needed, digits, std::size_t(1)}), '0');
    std::ranges::reverse(text);
    return text;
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
// Rounds towards zero, so -7 / 2 is -3 and -7 % 2 is -1. Dividing by zero gives 0 in both
// operators.
WideInt operator/(const WideInt& a, const WideInt& b) {
    return b.IsZero() ? WideInt() : WideIntMath::Make(WideIntMath::Get(a) / WideIntMath::Get(b));
}
WideInt operator%(const WideInt& a, const WideInt& b) {
    return b.IsZero() ? WideInt() : WideIntMath::Make(WideIntMath::Get(a) % WideIntMath::Get(b));
}

WideInt WideInt::operator<<(unsigned count) const {
    // A shift by at most 511 needs at most 1023 bits, which Number can hold. From 512 on, no bit
    // would survive the cut.
    return count < 512 ? WideIntMath::Make(WideIntMath::Get(*this) << count) : WideInt();
}
// Shifts the magnitude, so negative numbers round towards zero: -5 >> 1 is -2.
WideInt WideInt::operator>>(unsigned count) const {
    WideInt shifted;
    const std::size_t skipped = count / 64;
    const unsigned rest = count % 64;
    for (std::size_t i = skipped; i < words.size(); ++i) {
        // For a count of 68, word 0 gets words[1] >> 4, joined by the low 4 bits of words[2] at
        // its top.
        shifted.words[i - skipped] = words[i] >> rest;
        // Without a rest, this would shift by 64 bits, which is undefined.
        if (rest && i + 1 < words.size()) shifted.words[i - skipped] |= words[i + 1] << (64 - rest);
    }
    shifted.negative = negative && !shifted.IsZero();
    return shifted;
}

std::strong_ordering operator<=>(const WideInt& a, const WideInt& b) {
    if (a.negative != b.negative) return b.negative <=> a.negative;
    const auto order = std::lexicographical_compare_three_way(a.words.rbegin(), a.words.rend(),
                                                              b.words.rbegin(), b.words.rend());
    // Among negative numbers the larger magnitude is the smaller number, so the order is reversed:
    // -5 < -3.
    return a.negative ? 0 <=> order : order;
}
