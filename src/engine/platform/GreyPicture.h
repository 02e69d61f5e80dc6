#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// A greyscale picture, row by row from the top, with one byte per pixel. It comes from a Camera or a file;
/// QrReader reads it.
struct GreyPicture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    /// Decodes a PNG or JPEG file. Returns an empty picture if that fails.
    static GreyPicture FromFile(std::string_view content);
};
