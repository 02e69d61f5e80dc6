#include "battle/net/state/StateReader.h"

#include <stdexcept>

namespace {

constexpr int countLimit = 65535;

} // namespace

std::uint8_t StateReader::ReadByte() {
    const std::size_t at = index++;
    if (at >= bytes.size()) throw std::out_of_range("The battle's message ends too early");
    return static_cast<std::uint8_t>(bytes[at]);
}

std::int32_t StateReader::ReadVarInt() {
    for (std::uint32_t value = 0;;) {
        const std::uint8_t byte = ReadByte();
        value = value << 7 | (byte & 0x7F);
        if (byte & 0x80) return static_cast<std::int32_t>(value);
    }
}

std::size_t StateReader::ReadLength() {
    const std::int32_t length = ReadVarInt();
    if (length < 0) throw std::length_error("A part of the battle's state has a negative length");
    return static_cast<std::size_t>(length);
}

int StateReader::ReadCount() {
    const std::int32_t count = ReadVarInt();
    if (count < 0 || count > countLimit)
        throw std::length_error("A part of the battle's state has too many entries");
    Claim(count);
    return count;
}

void StateReader::Claim(int count) {
    if (count > room) throw std::length_error("The battle's message has too many entries");
    room -= count;
}

void StateReader::Skip(bool isLength) {
    if (isLength) {
        const std::size_t length = ReadLength();
        index += length;
    } else {
        ReadVarInt();
    }
}

std::int32_t StateReader::PeekVarInt() {
    if (IsAtEnd()) return 255;
    const std::size_t before = index;
    const std::int32_t value = ReadVarInt();
    index = before;
    return value;
}
