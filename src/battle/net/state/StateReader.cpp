/*
 * Decodes the numbers of a battle message by moving one index forward through its bytes. The
 * length, count and skip methods build on ReadVarInt, and a number that is cut short throws from
 * ReadByte.
 */
#include "battle/net/state/StateReader.h"

#include <stdexcept>

namespace {

constexpr int countLimit = 65535;

} // namespace

std::uint8_t StateReader::ReadByte() {
    if (IsAtEnd()) throw std::out_of_range("a battle message ends too early");
    const char byte = bytes[index];
    ++index;
    return static_cast<std::uint8_t>(byte);
}

std::int32_t StateReader::ReadVarInt() {
    // Unsigned, so that bits shifted out at the top are simply dropped. The bytes 0x02 0xAC give 2
    // * 128 + 44 = 300.
    std::uint32_t value = 0;
    while (true) {
        const std::uint8_t byte = ReadByte();
        // Each byte holds 7 bits of the number, the highest first. The last byte has its top bit set.
        value = value << 7 | (byte & 0x7F);
        if (byte & 0x80) return static_cast<std::int32_t>(value);
    }
}

std::size_t StateReader::ReadLength() {
    const std::int32_t length = ReadVarInt();
    if (length < 0) throw std::length_error("a part of the battle state has a negative length");
    return static_cast<std::size_t>(length);
}

int StateReader::ReadCount() {
    const std::int32_t count = ReadVarInt();
    if (count < 0 || count > countLimit)
        throw std::length_error("a part of the battle state has too many entries");
    ClaimEntries(count);
    return count;
}

// The budget is shared by all parts of the message and isn't refilled: 16 lists of 65535 entries
// leave 16 of its 1048576.
void StateReader::ClaimEntries(int count) {
    if (count > entriesLeft) throw std::length_error("a battle message has too many entries");
    entriesLeft -= count;
}

void StateReader::SkipValue(int tag) {
    const bool hasLength = (tag & 7) != 0; // otherwise the value is a plain number
    if (hasLength) {
        const std::size_t length = ReadLength();
        // May move past the end, where IsAtEnd is true and the next read throws.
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
