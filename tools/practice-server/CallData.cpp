/*
 * Turns numbers into fixed-width hexadecimal text and back. Hex writes and Parse reads; the other
 * functions add the widths and limits of words and addresses.
 */
#include "CallData.h"

#include <fmt/core.h>

#include <stdexcept>

namespace {

constexpr std::size_t wordDigits = 64;

std::string Hex(const CallData::Number& number, std::size_t digits) {
    const std::string text = number.str(0, std::ios::hex);
    // Text that is already longer stays uncut, since min keeps the subtraction from wrapping.
    // ToAddress relies on this to notice a word that is too big.
    return std::string(digits - std::min(digits, text.size()), '0') + text;
}

} // namespace

CallData::Number CallData::Parse(std::string_view text) {
    const bool isHex = text.starts_with("0x");
    if (isHex) text.remove_prefix(2);
    // Number would take leading zeros for the sign of an octal number.
    text.remove_prefix(std::min(text.find_first_not_of('0'), text.size()));
    const char* digits = isHex ? "0123456789abcdefABCDEF" : "0123456789";
    // Every number of 77 digits is below 2^256, which is about 1.16 * 10^77. One of 78 digits may
    // not be, so all of those are refused.
    constexpr std::size_t decimalDigits = 77;
    const std::size_t mostDigits = isHex ? wordDigits : decimalDigits;
    if (text.size() > mostDigits || text.find_first_not_of(digits) != text.npos)
        throw std::runtime_error(fmt::format("{} is no number", text));
    // Nothing is left of "0", "0x" or an empty text, so they all give zero.
    return text.empty() ? Number() : Number((isHex ? "0x" : "") + std::string(text));
}

std::string CallData::Word(const Number& number) {
    return Hex(number, wordDigits);
}
std::string CallData::Word(std::string_view text) {
    return Word(Parse(text));
}

std::string CallData::Bytes(std::string_view digits) {
    if (digits.starts_with("0x")) digits.remove_prefix(2);
    std::string filled(digits);
    // Rounds up to whole words: 40 digits become (40 + 63) / 64 * 64 = 64, while 64 stay 64.
    filled.resize((digits.size() + wordDigits - 1) / wordDigits * wordDigits, '0');
    return Word(Number(digits.size() / 2)) + filled;
}

CallData::Number CallData::WordAt(std::string_view data, std::size_t place) {
    if (data.size() < (place + 1) * wordDigits) throw std::runtime_error("The call ends too early");
    return Parse("0x" + std::string(data.substr(place * wordDigits, wordDigits)));
}

std::string CallData::ToAddress(const Number& word) {
    constexpr std::size_t digits = 40;
    const std::string text = Hex(word, digits);
    if (text.size() > digits) throw std::runtime_error("That's no address");
    return "0x" + text;
}
