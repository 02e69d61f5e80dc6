#include "app/chain/ABI.h"

#include "app/chain/AbiSignature.h"
#include "engine/data/Hash.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/data/WideInt.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <unordered_map>

namespace {

using Error = std::invalid_argument;

/// A value as hex digits. Values without a fixed length are dynamic: the slot of such a value only holds the
/// offset of its data.
struct Encoded {
    std::string digits;
    bool isDynamic = false;
};

constexpr std::size_t wordDigits = 64;

std::string Word(const WideInt& number) {
    return number.ToHex(wordDigits);
}

/// Joins encoded values: first the slots of all values, then the data of the dynamic ones.
Encoded Join(const std::vector<Encoded>& values) {
    std::size_t headDigits = 0;
    for (const Encoded& value : values) headDigits += value.isDynamic ? wordDigits : value.digits.size();
    std::string head, tail;
    for (const Encoded& value : values) {
        if (value.isDynamic) { // the head only holds the offset of the data
            const std::size_t offsetInBytes = (headDigits + tail.size()) / 2;
            head += Word(offsetInBytes);
            tail += value.digits;
        } else {
            head += value.digits;
        }
    }
    return {.digits = head + tail, .isDynamic = std::ranges::any_of(values, &Encoded::isDynamic)};
}

WideInt ReadNumber(const Json& value) {
    if (value.IsBool()) return value.Bool();
    if (value.GetKind() == Json::Kind::Unsigned) return value.Unsigned();
    if (value.IsInteger()) return value.Integer();

    const std::string& text = value.Text();
    const bool isHex = text.starts_with("0x");
    std::optional<WideInt> number;
    if (text.size() <= 130) { // longer numbers don't even fit into a WideInt
        number = isHex ? WideInt::FromHex(text) : WideInt::FromDecimal(text);
    }
    if (!number) throw Error("not a number");
    // Hex digits are in two's complement, whatever the type: "0xff" is -1. So callers write positive numbers
    // with a leading zero, as in "0x0ff".
    const bool isNegative = isHex && text[2] >= '8';
    if (!isNegative) return *number;
    const auto bits = static_cast<unsigned>(4 * (text.size() - 2));
    return *number - (WideInt(1) << bits);
}

/// Encodes an integer as a word. `min` is 0 for unsigned types.
Encoded EncodeInteger(const Json& value, int bits, const WideInt& min) {
    if (bits < 8 || bits > 256 || bits % 8 != 0) throw Error("invalid width of an integer type");
    const WideInt number = ReadNumber(value);
    // The width is only checked: even a "uint8" may use all 256 bits.
    const WideInt range = WideInt(1) << 256;
    const WideInt max = min + range - 1;
    if (number < min || number > max) {
        throw Error(fmt::format("Integer out of range: {} not in [{}, {}]", number.ToDecimal(),
                                min.ToDecimal(), max.ToDecimal()));
    }
    return {Word(number.IsNegative() ? number + range : number)}; // in two's complement
}

Encoded EncodeUnsigned(const Json& value, int bits) {
    return EncodeInteger(value, bits, 0);
}

Encoded EncodeSigned(const Json& value, int bits) {
    return EncodeInteger(value, bits, -(WideInt(1) << 255));
}

/// Returns the hex digits of a string that represents bytes.
std::string ReadBytes(const Json& value) {
    std::string digits = Letters::Lower(value.Text());
    if (digits.starts_with("0x")) digits.erase(0, 2);
    const bool isHex = digits.find_first_not_of("0123456789abcdef") == std::string::npos;
    if (!value.IsText() || !isHex || digits.size() % 2 != 0) throw Error("not a string of hexadecimal bytes");
    return digits;
}

/// Appends zeros until the last word is full.
std::string Pad(std::string digits) {
    digits.resize((digits.size() + wordDigits - 1) / wordDigits * wordDigits, '0');
    return digits;
}

Encoded EncodeAddress(const Json& value) {
    const std::string digits = ReadBytes(value);
    if (digits.size() != 40) throw Error("an address must have 40 digits");
    return {std::string(wordDigits - digits.size(), '0') + digits};
}

/// `size` is the fixed number of bytes. If it's 0, any number is allowed, and their count comes first.
Encoded EncodeBytes(const std::string& digits, int size = 0) {
    const int count = static_cast<int>(digits.size() / 2);
    if (size == 0) return {.digits = Word(count) + Pad(digits), .isDynamic = true};
    if (size > 32 || count != size) throw Error("Value size is not equal bytes size");
    return {Pad(digits)};
}

Encoded EncodeString(const Json& value) {
    if (!value.IsText()) throw Error("not a string");
    std::string digits;
    for (const unsigned char byte : value.Text()) digits += fmt::format("{:02x}", byte);
    return EncodeBytes(digits);
}

Encoded Encode(const AbiParameter& parameter, const Json& value);

Encoded EncodeMembers(const std::vector<AbiParameter>& parameters, const Json& values) {
    std::vector<Encoded> encoded;
    for (const AbiParameter& parameter : parameters) {
        const std::size_t index = encoded.size();
        const Json& value = values.IsList() ? values[index] : values[parameter.name];
        if (value.IsAbsent()) throw Error("no value for the parameter " + parameter.name);
        encoded.push_back(Encode(parameter, value));
    }
    return Join(encoded);
}

Encoded EncodeArray(const AbiParameter& array, const Json& value) {
    if (!value.IsList()) throw Error("not a list");
    AbiParameter element = array;
    element.type.erase(element.type.size() - 2); // removes the last "[]"
    std::vector<Encoded> encoded;
    for (const Json& item : value.Items()) encoded.push_back(Encode(element, item));
    return {.digits = Word(encoded.size()) + Join(encoded).digits, .isDynamic = true};
}

/// Encodes a value of a simple type, such as "uint256", which consists of a kind and an optional size.
Encoded EncodePlain(std::string_view type, const Json& value) {
    using Encoder = Encoded (*)(const Json& value, int size);
    static const std::unordered_map<std::string_view, Encoder> encoders{
        {"uint", &EncodeUnsigned},
        {"int", &EncodeSigned},
        {"bool", [](const Json& value, int) { return EncodeUnsigned(value, 256); }},
        {"address", [](const Json& value, int) { return EncodeAddress(value); }},
        {"string", [](const Json& value, int) { return EncodeString(value); }},
        {"bytes", [](const Json& value, int size) { return EncodeBytes(ReadBytes(value), size); }},
    };
    const std::string_view kind = type.substr(0, type.find_first_of("0123456789"));
    const auto found = encoders.find(kind);
    if (found == encoders.end()) throw Error(fmt::format("unknown type {}", type));
    return found->second(value, NumberText::Parse<int>(type.substr(kind.size())).value_or(0));
}

Encoded Encode(const AbiParameter& parameter, const Json& value) {
    if (parameter.type.ends_with("[]")) return EncodeArray(parameter, value);
    if (value.IsList()) return Encode(parameter, value[0]); // callers may wrap a single value in a list
    if (parameter.type == "tuple") return EncodeMembers(parameter.components, value);
    return EncodePlain(parameter.type, value);
}

} // namespace

namespace ABI {

std::string EncodeFunctionData(std::string_view signature, const Json& values) {
    const AbiSignature function = AbiSignature::Parse(signature);
    const std::string selector = Hash::Hex(Hash::Keccak256(function.GetCanonicalForm())).substr(0, 8);
    return "0x" + selector + EncodeMembers(function.inputs, values).digits;
}

std::string EncodeAbiParameters(std::string_view signature, const Json& values) {
    return "0x" + EncodeMembers(AbiSignature::Parse(signature).inputs, values).digits;
}

} // namespace ABI
