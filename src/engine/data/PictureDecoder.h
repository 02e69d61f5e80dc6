#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// Decodes PNG and JPEG files, to draw them or to read QR codes. Many come from servers, so a file may be
/// malformed on purpose. May be called from any thread.
namespace PictureDecoder {

struct Result {
    int width = 0; ///< 0 if the file can't be read
    int height = 0;
    std::vector<std::uint8_t> pixels; ///< row by row from the top
    std::string_view fault;           ///< why the file can't be read
};

/// `bytesPerPixel` is 1 for a grey picture, or 4 for red, green, blue and alpha, not premultiplied.
Result Decode(std::string_view file, int bytesPerPixel);
/// Reads only the size, which is much cheaper.
Result ReadSize(std::string_view file);

} // namespace PictureDecoder
