/*
 * Builds a gzip file in memory from length-prefixed records. Add appends to one growing buffer in
 * call order, and Finish compresses the whole buffer without changing it, so more records can
 * follow.
 */
#include "Pack.h"

#include <zlib.h>

namespace {

void WriteNumber(std::string& to, size_t number) { // 32 bits, little-endian
    // The lowest byte goes first: 300 becomes 2C 01 00 00.
    for (int byte = 0; byte < 4; byte++) to += static_cast<char>(number >> (8 * byte));
}

} // namespace

void Pack::Add(std::string_view name, std::string_view data) {
    WriteNumber(records, name.size());
    // The length before the name counts letters, not bytes: "ab" is written as 2, then four bytes.
    for (const char letter : name) records.append({letter, '\0'}); // UTF-16
    WriteNumber(records, data.size());
    records += data;
}

std::string Pack::Finish() const {
    z_stream stream{};
    constexpr int gzip = 16; // selects the format if it is added to the window's size
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, MAX_WBITS + gzip, 8, Z_DEFAULT_STRATEGY);
    // The bound is the largest possible result, so a single call with Z_FINISH has enough room;
    // the unused rest is cut off afterwards.
    std::string file(deflateBound(&stream, records.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(records.data()));
    stream.avail_in = static_cast<uInt>(records.size());
    stream.next_out = reinterpret_cast<Bytef*>(file.data());
    stream.avail_out = static_cast<uInt>(file.size());
    deflate(&stream, Z_FINISH);
    file.resize(stream.total_out);
    deflateEnd(&stream);
    return file;
}

std::string Pack::Checksum(std::string_view file) {
    return std::to_string(
        crc32(0, reinterpret_cast<const Bytef*>(file.data()), static_cast<uInt>(file.size())));
}
