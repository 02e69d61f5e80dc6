#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// A picture in shades of grey, row by row from the top, a byte a pixel. It is what a Camera sees and
/// QrReader reads.
struct GreyPicture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    /// The picture in a file's content (PNG or JPEG); an empty one when it is none.
    static GreyPicture FromFile(std::string_view content);
};
