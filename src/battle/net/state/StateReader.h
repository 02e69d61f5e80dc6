#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

/// Reads the numbers of which the battle server's messages are made. Each has seven bits a byte, the highest
/// first, and its last byte is marked by the top bit. Whatever can't be read throws, and the message is lost.
class StateReader {
public:
    explicit StateReader(std::string bytes, std::size_t index = 0)
        : index(index)
        , bytes(std::move(bytes)) {}

    bool IsAtEnd() const { return index >= bytes.size(); }

    // Of longer numbers the lowest 32 or 16 bits count.
    std::int32_t ReadVarInt();
    std::uint16_t ReadVarUShort() { return static_cast<std::uint16_t>(ReadVarInt()); }
    bool ReadVarBool() { return ReadVarInt() != 0; }

    /// How many bytes something has.
    std::size_t ReadLength();
    /// How many entries something has. All lists of a message together can't have more than a big battle
    /// needs.
    int ReadCount();
    /// Makes sure that there may be so many more entries.
    void ClaimEntries(int count);

    /// Skips the value of an unknown field. Its tag tells whether that is a number or begins with its length.
    void SkipValue(int tag);
    /// The next number, which stays there; 255 at the end.
    std::int32_t PeekVarInt();

    std::size_t index; ///< The next byte.

private:
    std::uint8_t ReadByte();

    std::string bytes;
    int entriesLeft = 1 << 20;
};
