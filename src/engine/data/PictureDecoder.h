#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// Reads PNG and JPEG files: the pictures that the client shows and those that its camera sees. Many come
/// from servers, so a file may be broken on purpose. May be called from any thread.
namespace PictureDecoder {

struct Result {
    int width = 0; ///< 0 for what can't be read
    int height = 0;
    std::vector<std::uint8_t> pixels; ///< row by row from the top
    std::string_view fault;           ///< why it can't be read
};

/// With 1 byte a pixel for a grey picture, or 4 for red, green, blue and alpha, not premultiplied.
Result Decode(std::string_view file, int bytesPerPixel);
/// The size alone, at little cost.
Result ReadSize(std::string_view file);

} // namespace PictureDecoder
