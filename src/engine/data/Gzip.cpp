#include "engine/data/Gzip.h"

#include <algorithm>
#include <zlib.h>

namespace {

/// Makes zlib use gzip's header and checksum.
constexpr int GzipWindow = 15 + 16;

Bytef* Input(std::string_view bytes) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
}

} // namespace

std::string Gzip::Pack(std::string_view bytes) {
    constexpr int MemoryLevel = 8; // zlib's default
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, MemoryLevel, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = Input(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = Input(packed);
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> Gzip::Unpack(std::string_view bytes, std::size_t limit) {
    z_stream stream{};
    stream.next_in = Input(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    inflateInit2(&stream, GzipWindow);
    std::string unpacked;
    std::size_t size = 0;
    int state = Z_OK;
    while (state == Z_OK && size <= limit) {
        const std::size_t wanted = std::max(bytes.size() * 4, size * 2) + 64;
        // Leave room for one byte more than the limit. If it is filled, the content is too large.
        unpacked.resize(std::min(wanted, limit + 1));
        stream.next_out = Input(unpacked) + size;
        stream.avail_out = static_cast<uInt>(unpacked.size() - size);
        state = inflate(&stream, Z_NO_FLUSH);
        size = unpacked.size() - stream.avail_out;
        // A file may consist of several compressed parts in a row.
        if (state == Z_STREAM_END && stream.avail_in > 0) state = inflateReset(&stream);
    }
    inflateEnd(&stream);
    unpacked.resize(size);
    if (state != Z_STREAM_END || size > limit) return {};
    return unpacked;
}
