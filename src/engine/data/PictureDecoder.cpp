#include "engine/data/PictureDecoder.h"

#include <cstddef>
#include <cstdlib>
#include <cstring>
#include <memory>

namespace {

/// The largest block that may be allocated: a file of a few bytes can claim to unpack to gigabytes.
constexpr std::size_t MemoryLimit = 300'000'000;

// All memory is cleared, since the library sometimes reads what it hasn't written if a file is broken.
void* Allocate(std::size_t size) {
    return size <= MemoryLimit ? std::calloc(size, 1) : nullptr;
}
void* Reallocate(void* memory, std::size_t oldSize, std::size_t size) {
    void* moved = size <= MemoryLimit ? std::realloc(memory, size) : nullptr;
    if (moved && size > oldSize) std::memset(static_cast<char*>(moved) + oldSize, 0, size - oldSize);
    return moved;
}

/// The library passes null pointers if there is nothing to copy, but memcpy doesn't allow that.
void* Copy(void* to, const void* from, std::size_t size) {
    return size > 0 ? std::memcpy(to, from, size) : to;
}

} // namespace

#define memcpy Copy
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_MALLOC(size) Allocate(size)
#define STBI_REALLOC_SIZED(memory, oldSize, size) Reallocate(memory, oldSize, size)
#define STBI_FREE(memory) std::free(memory)
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#include <stb/stb_image.h>
#undef memcpy

namespace {

/// Returns the byte at a position; 0 after the end of the file.
unsigned ByteAt(std::string_view file, std::size_t at) {
    return at < file.size() ? static_cast<unsigned char>(file[at]) : 0u;
}

/// Checks the Huffman tables in one segment of a JPEG. The library has room for 256 codes per table.
bool AreTablesValid(std::string_view file, std::size_t begin, std::size_t end) {
    std::size_t table = begin;
    while (table < end) {
        // A table consists of its number, 16 counts of codes (one per code length) and a byte for each code.
        std::size_t codes = 0;
        for (std::size_t length = 1; length <= 16; ++length) codes += ByteAt(file, table + length);
        if (codes > 256) return false;
        table += 17 + codes;
    }
    return true;
}

/// Checks all Huffman tables of a JPEG. Goes from marker to marker, as the library does.
bool HasValidTables(std::string_view file) {
    enum Marker { Tables = 0xC4, FirstRestart = 0xD0, Start = 0xD8, End = 0xD9 };
    std::size_t next = 0;
    for (std::size_t at = file.find('\xFF'); at != std::string_view::npos; at = file.find('\xFF', next)) {
        next = at + 1;
        const unsigned marker = ByteAt(file, at + 1);
        // Skip what has no segment: 0xFF bytes among the pixels, restart markers and the start marker.
        if (marker == 0 || marker == 0xFF || (marker >= FirstRestart && marker <= Start)) continue;
        if (marker == End) return true;
        // After the marker comes the segment's length in two bytes, which includes these two.
        const std::size_t end = at + 2 + ByteAt(file, at + 2) * 256 + ByteAt(file, at + 3);
        if (marker == Tables && !AreTablesValid(file, at + 4, end)) return false;
        next = end;
    }
    return true;
}

/// Calls one of the library's functions with the file, and stores the picture's size in `result`.
template <class Function, class... More>
auto CallLibrary(Function function, std::string_view file, PictureDecoder::Result& result, More... more) {
    int channels = 0;
    return function(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()),
                    &result.width, &result.height, &channels, more...);
}

/// Returns the reason why the library couldn't read a file. The library doesn't always give one.
PictureDecoder::Result MakeFailure() {
    const char* reason = stbi_failure_reason();
    return {.fault = reason ? reason : "it is broken"};
}

/// Checks a file before the library gets it. Returns what is wrong; empty if nothing is.
std::string_view FindFault(std::string_view file) {
    if (file.size() > MemoryLimit) return "it is too large";
    const bool isJpeg = file.starts_with('\xFF');
    return isJpeg && !HasValidTables(file) ? "its tables are broken" : "";
}

} // namespace

PictureDecoder::Result PictureDecoder::ReadSize(std::string_view file) {
    Result result = {.fault = FindFault(file)};
    if (!result.fault.empty()) return result;
    const bool isRead = CallLibrary(&stbi_info_from_memory, file, result) != 0;
    return isRead ? result : MakeFailure();
}

PictureDecoder::Result PictureDecoder::Decode(std::string_view file, int bytesPerPixel) {
    Result result = {.fault = FindFault(file)};
    if (!result.fault.empty()) return result;
    stbi_uc* const decoded = CallLibrary(&stbi_load_from_memory, file, result, bytesPerPixel);
    const std::unique_ptr<stbi_uc, decltype(&std::free)> pixels(decoded, &std::free);
    if (!pixels) return MakeFailure();
    const auto size = static_cast<std::size_t>(result.width) * static_cast<std::size_t>(result.height);
    result.pixels.assign(pixels.get(), pixels.get() + size * static_cast<std::size_t>(bytesPerPixel));
    return result;
}
