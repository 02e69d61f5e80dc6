#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

/// Reads the varints that battle messages consist of: seven bits per byte, most significant first, with the
/// top bit set on the last byte. Throws if a value can't be read; the message is then lost.
class StateReader {
public:
    explicit StateReader(std::string bytes, std::size_t index = 0)
        : index(index)
        , bytes(std::move(bytes)) {}

    bool IsAtEnd() const { return index >= bytes.size(); }

    // If a number is longer, only its lowest 32 or 16 bits are used.
    std::int32_t ReadVarInt();
    std::uint16_t ReadVarUShort() { return static_cast<std::uint16_t>(ReadVarInt()); }
    bool ReadVarBool() { return ReadVarInt() != 0; }

    /// Reads the size of a part in bytes.
    std::size_t ReadLength();
    /// Reads the number of entries in a part, and passes it to ClaimEntries.
    int ReadCount();
    /// Adds to the message's total number of entries. Throws if that is more than a big battle needs: a bogus
    /// count mustn't exhaust memory.
    void ClaimEntries(int count);

    /// Skips the value of an unknown field. `tag` says whether the value is a number or starts with its
    /// length in bytes.
    void SkipValue(int tag);
    /// Returns the next number without skipping it; 255 at the end.
    std::int32_t PeekVarInt();

    std::size_t index; ///< The position of the next byte

private:
    std::uint8_t ReadByte();

    std::string bytes;
    int entriesLeft = 1 << 20;
};
