#include "engine/data/Hash.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <openssl/evp.h>
#include <zlib.h>

namespace {

using Lanes = std::array<std::uint64_t, 25>;

/// The algorithm defines these constants by an 8-bit shift register.
constexpr auto RoundConstants = [] {
    std::array<std::uint64_t, 24> constants{};
    unsigned shiftRegister = 1;
    constexpr unsigned Feedback = 0x171; // x^8 + x^6 + x^5 + x^4 + 1
    for (std::uint64_t& constant : constants) {
        // Only the bits 0, 1, 3, 7, 15, 31 and 63 can be set. The lowest bit of the register decides on each.
        for (int power = 0; power < 7; ++power) {
            if (shiftRegister & 1) constant |= 1ull << ((1 << power) - 1);
            shiftRegister <<= 1;
            if (shiftRegister & 0x100) shiftRegister ^= Feedback;
        }
    }
    return constants;
}();

/// Keccak-f[1600], the permutation of 5 x 5 lanes that SHA-3 uses, too. The lane in column x and row y has
/// the index x + 5 y.
void PermuteKeccak(Lanes& lanes) {
    for (const std::uint64_t constant : RoundConstants) {
        // The standard's step theta: each lane is combined with the parities of the two neighbouring columns.
        std::array<std::uint64_t, 5> parity{};
        for (std::size_t i = 0; i < 25; ++i) parity[i % 5] ^= lanes[i];
        for (std::size_t i = 0; i < 25; ++i)
            lanes[i] ^= parity[(i + 4) % 5] ^ std::rotl(parity[(i + 1) % 5], 1);

        // Steps rho and pi: each lane is rotated and takes the place of the next one on a path through all
        // lanes but the first. The standard defines both the path and the rotations (1, 3, 6, 10...).
        std::size_t x = 1;
        std::size_t y = 0;
        std::uint64_t moved = lanes[1];
        for (int step = 1; step <= 24; ++step) {
            const std::size_t nextY = (2 * x + 3 * y) % 5;
            x = y;
            y = nextY;
            std::uint64_t& target = lanes[x + 5 * y];
            const std::uint64_t replaced = target;
            target = std::rotl(moved, step * (step + 1) / 2 % 64);
            moved = replaced;
        }

        // Step chi: each lane is combined with the next two in its row.
        for (std::size_t row = 0; row < 25; row += 5) {
            std::array<std::uint64_t, 5> old;
            std::copy_n(lanes.begin() + row, 5, old.begin());
            for (std::size_t i = 0; i < 5; ++i) lanes[row + i] ^= ~old[(i + 1) % 5] & old[(i + 2) % 5];
        }
        lanes[0] ^= constant; // step iota
    }
}

} // namespace

Hash::Digest Hash::Sha256(std::string_view bytes) {
    Digest digest;
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return digest;
}

Hash::Digest Hash::Keccak256(std::string_view bytes) {
    constexpr std::size_t BlockSize = 136;
    // Zeros fill the last block. The first byte after the text and the last byte of the block, which may be
    // the same one, are marked.
    std::string padded(bytes);
    padded += '\x01';
    padded.resize((padded.size() + BlockSize - 1) / BlockSize * BlockSize);
    padded.back() = static_cast<char>(padded.back() | '\x80');

    Lanes lanes{};
    for (std::size_t i = 0; i < padded.size(); i += BlockSize) {
        for (std::size_t lane = 0; lane < BlockSize / 8; ++lane) {
            std::uint64_t word;
            std::memcpy(&word, &padded[i + lane * 8], 8);
            lanes[lane] ^= word;
        }
        PermuteKeccak(lanes);
    }
    Digest digest;
    std::memcpy(digest.data(), lanes.data(), digest.size());
    return digest;
}

std::uint32_t Hash::Crc32(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string Hash::Hex(const Digest& digest) {
    constexpr std::string_view Digits = "0123456789abcdef";
    std::string text;
    for (const std::uint8_t byte : digest) text.append({Digits[byte >> 4], Digits[byte & 15]});
    return text;
}
